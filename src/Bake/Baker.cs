using System.Collections.Concurrent;

namespace Skelmoor.Bake;

/// <summary>Checks the sources and turns them into what the game loads.</summary>
public sealed class Baker
{
    /// <summary>
    /// Texels between the pictures of a texture. Screens need more, because their pictures may be scaled down and placed side by side.
    /// </summary>
    const int FigureGap = 2, ScreenGap = 8;

    /// <summary>Folders whose text files are copied unchanged.</summary>
    static readonly string[] copiedFolders = ["version", "migration", "services"];

    sealed record Texture(string Name, Drawing[] Drawings, int Gap);

    readonly BakedFolder target;
    readonly BakeCache cache;
    readonly Sources sources;
    readonly PictureCache pictureCache;

    public Faults Faults { get; } = new();

    /// <summary>How many drawings weren't cached.</summary>
    public int DrawnCount => pictureCache.DrawnCount;

    /// <summary>Languages that are shown in English, because no typeface on this machine has their letters.</summary>
    internal IReadOnlyCollection<TextLanguage> Unsupported { get; private set; } = [];

    /// <param name="target">folder for the finished files</param>
    /// <param name="cache">folder for intermediate results, which speed up the next bake</param>
    public Baker(string content, string target, string cache)
    {
        this.target = new BakedFolder(target);
        this.cache = new BakeCache(cache);
        sources = new Sources(content, Faults);
        pictureCache = new PictureCache(this.cache, Faults);
    }

    /// <summary>Bakes what has changed. If there are faults, returns false and leaves the target unchanged.</summary>
    public bool Bake()
    {
        var roster = new Roster(sources);
        var baker = new FigureBaker(sources, roster.Bodies, new BehaviourStates(sources, roster.Bodies));
        var figures = roster.Figures.Select(baker.Bake).ToArray();

        var textures = ReadTextures(roster);
        var texts = new TextTable(sources);
        var config = new ConfigFolder(sources);
        var news = new NewsFolder(sources);
        var sounds = new SoundFolder(sources);
        var tunes = MusicFolder.Read(sources);
        if (!Faults.IsEmpty)
            return false;

        var fonts = Task.Run(() => FontFolder.Bake(target, cache, texts));
        var soundsAndMusic = Task.WhenAll(
            Task.Run(() => sounds.Bake(target, cache)),
            Task.Run(() => MusicFolder.Bake(tunes, target, cache)));
        var pictures = BakePictures(textures);

        Unsupported = fonts.GetAwaiter().GetResult();
        soundsAndMusic.GetAwaiter().GetResult();
        SoundCache.DeleteUnused();

        // some faults only show when something is drawn or played
        if (!Faults.IsEmpty)
            return false;

        // measuring needs no texels
        var sprites = SpriteSheet.Read(pictures, _ => []).ToDictionary(sprite => sprite.Name);
        var measurer = new FigureMeasurer(baker.Clips, sprites);
        var measuredFigures = figures.Select(measurer.Measure);
        var bakedFigures = new BakedFigures([.. measuredFigures], baker.Clips);

        target.Write(BakedFiles.Pictures, BakedFiles.Write(pictures));
        target.Write(BakedFiles.Figures, BakedFiles.Write(bakedFigures));
        target.Write(TextTable.File, texts.ToJson(Unsupported));
        target.Write(ConfigFolder.File, config.ToJson());
        news.Bake(target);
        ProgramIcon.Bake(sources, target);

        foreach (var mapFile in MapFile.ReadAll(sources))
            WriteSet(mapFile);

        foreach (string file in copiedFolders.SelectMany(folder => sources.GetFiles(folder, "*.txt")))
            target.WriteText(file, sources.ReadText(file));

        // the copied texts were read after the last check
        if (!Faults.IsEmpty)
            return false;

        // writes everything that was queued until now
        target.Finish();
        cache.DeleteUnused();
        return true;
    }

    /// <summary>Reads all drawings, grouped by texture.</summary>
    List<Texture> ReadTextures(Roster roster)
    {
        var figuresByTexture = roster.Figures.GroupBy(figure => figure.TextureName);
        var textures = figuresByTexture.AsParallel().AsOrdered().Select(CreateFigureTexture).ToList();

        foreach (string folder in sources.GetFolders(KitFolder.Folder))
        {
            foreach (var (name, drawings) in KitFolder.ReadByTexture(sources, folder))
                textures.Add(new Texture(name, drawings, ScreenGap));
        }

        // the drawings from which the other paints are made
        var bus = textures.Find(texture => texture.Name == BusPaints.Folder)?.Drawings ?? [];
        var paintIcon = textures.SelectMany(texture => texture.Drawings).FirstOrDefault(drawing => drawing.File == BusPaints.IconFile);
        foreach (var (name, drawings) in BusPaints.Read(sources, bus, paintIcon))
            textures.Add(new Texture(name, drawings, ScreenGap));

        return textures;

        static Texture CreateFigureTexture(IGrouping<string, FigureSource> figures) =>
            new(figures.Key, [.. figures.Select(figure => figure.CreateDrawing())], FigureGap);
    }

    BakedPictures BakePictures(List<Texture> textures)
    {
        var baker = new PageBaker(target, cache, pictureCache);
        // unbuffered, because a few textures take a hundred times as long as the others
        var queue = Partitioner.Create(textures, EnumerablePartitionerOptions.NoBuffering);
        var groups = queue.AsParallel().AsOrdered().Select(texture => baker.Bake(texture.Name, texture.Drawings, texture.Gap));

        var pages = new List<BakedPage>();
        var pictures = new List<BakedPicture>();
        foreach (var group in groups)
        {
            // each group counts its pages from 0
            int pagesBefore = pages.Count;
            pictures.AddRange(group.Pictures.Select(picture => picture with { Page = picture.Page + pagesBefore }));
            pages.AddRange(group.Pages);
        }

        return new BakedPictures([.. pages], [.. pictures]);
    }

    void WriteSet(MapFile mapFile)
    {
        string folder = $"{MapFile.Folder}/{mapFile.Set}";
        target.WriteText($"{folder}/map.txt", mapFile.Map);
        target.WriteText($"{folder}/missions.txt", mapFile.Missions);
        target.WriteText($"{folder}/blocked_groups.txt", mapFile.BlockedGroups);
    }
}
