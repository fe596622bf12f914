namespace Skelmoor.Bake;

/// <summary>Checks the sources and turns them into what the game loads.</summary>
public sealed class Baker
{
    /// <summary>Parts of figures are cut out with clear edges; pictures of screens may lie side by side, at a quarter of their size too.</summary>
    const int FigureGap = 2, KitGap = 8;

    readonly string target;
    readonly Sources sources;
    readonly PictureStore store;

    public Faults Faults { get; } = new();

    /// <summary>How many drawings were really drawn; the others were as before.</summary>
    public int Drawn => store.Drawn;

    /// <param name="target">takes the finished files</param>
    /// <param name="cache">takes what makes the next bake quick</param>
    public Baker(string content, string target, string cache)
    {
        this.target = target;
        sources = new Sources(content, Faults);
        Directory.CreateDirectory(target);
        store = new PictureStore(cache);
    }

    /// <summary>False if there are faults; then the target keeps the files of the last good bake.</summary>
    public bool Bake()
    {
        var bodies = new Bodies(sources);
        var figures = ReadFigures(bodies);
        var baker = new FigureBaker(sources, bodies);
        var baked = figures.Select(it => baker.Bake(it.Source, it.Name)).ToArray();
        var groups = new List<(string Name, Drawing[] Drawings, int Gap)>
        {
            ("creatures", [.. figures.Select(it => it.Source.Drawing(it.Name))], FigureGap),
        };
        groups.AddRange(sources.Folders(KitFolder.Folder).Select(folder => (folder, KitFolder.Read(sources, folder), KitGap)));
        if (!Faults.IsEmpty)
            return false;

        var pages = new PageBaker(target, store, Faults);
        var pictures = Joined(groups.AsParallel().AsOrdered().Select(group => pages.Bake(group.Name, group.Drawings, group.Gap)));
        if (!Faults.IsEmpty)
            return false;
        Write(BakedFiles.Pictures, BakedFiles.Write(pictures));
        var sprites = SpriteSheet.Read(pictures, _ => []).ToDictionary(sprite => sprite.Name);
        var measure = new FigureMeasure(baker.Clips, sprites);
        Write(BakedFiles.Figures, BakedFiles.Write(new BakedFigures([.. baked.Select(measure.Measured)], baker.Clips)));
        store.ForgetUnused();
        return true;
    }

    /// <summary>All drawn figures, and those types that borrow one.</summary>
    (string Name, FigureSource Source)[] ReadFigures(Bodies bodies)
    {
        var reader = new FigureReader(sources, new Palette(sources));
        var drawn = sources.Files(FigureSource.Folder, "*.svg").AsParallel().AsOrdered()
            .Select(file => Path.GetFileNameWithoutExtension(file)).Select(name => (Name: name, Source: reader.Read(name))).ToArray();
        var figures = drawn.Where(it => it.Source != null).ToDictionary(it => it.Name, it => it.Source!);
        var borrowed = new List<(string, FigureSource)>();
        foreach (string type in bodies.StandIns.Keys.Where(type => !sources.Has(FigureSource.FileOf(type))))
        {
            string lender = bodies.Lender(type, name => sources.Has(FigureSource.FileOf(name)));
            if (figures.TryGetValue(lender, out var source))
                borrowed.Add((type, source));
            else if (!sources.Has(FigureSource.FileOf(lender)))
                Faults.Add(Bodies.StandInFile, $"{type} borrows {lender}, which isn't drawn");
        }
        foreach (string type in bodies.Types.Where(type => !sources.Has(FigureSource.FileOf(type)) && !bodies.StandIns.ContainsKey(type)))
            Faults.Add(Bodies.File, $"{type} has neither a figure nor a row in {Bodies.StandInFile}");
        return [.. figures.Select(it => (it.Key, it.Value)).Concat(borrowed).OrderBy(it => it.Item1, StringComparer.Ordinal)];
    }

    static BakedPictures Joined(IEnumerable<BakedPictures> groups)
    {
        var pages = new List<BakedPage>();
        var pictures = new List<BakedPicture>();
        foreach (var group in groups)
        {
            pictures.AddRange(group.Pictures.Select(picture => picture with { Page = picture.Page + pages.Count }));
            pages.AddRange(group.Pages);
        }
        return new BakedPictures([.. pages], [.. pictures]);
    }

    /// <summary>An unchanged file keeps its time, so that nothing is copied again.</summary>
    void Write(string name, byte[] content)
    {
        string file = Path.Combine(target, name);
        if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(content))
            File.WriteAllBytes(file, content);
    }
}
