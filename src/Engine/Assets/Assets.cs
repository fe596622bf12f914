using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.Text;

namespace Skelmoor.Engine;

/// <summary>
/// Reads the baked content from a folder beside the program. Sprites are identified by folder and name, such as "ui/button-green"; their
/// texels are read when they are first drawn.
/// </summary>
public static class Assets
{
    static readonly Dictionary<string, Sprite> sprites = [];
    static readonly Dictionary<string, List<Sprite>> spritesByFolder = [];
    static readonly HashSet<string> missingNames = [];

    /// <summary>Sizes and checksums of the files; null before <see cref="Load"/>, so that nothing is checked.</summary>
    static ContentManifest? manifest;

    public static string Folder { get; private set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>All sprites, sorted by name within each folder.</summary>
    public static IReadOnlyCollection<Sprite> Sprites => sprites.Values;

    /// <summary>Reads the lists of all sprites and figures, replacing the previous ones.</summary>
    /// <param name="folder">the content's folder; null to keep the current one</param>
    public static void Load(string? folder = null)
    {
        Folder = folder ?? Folder;
        manifest = new ContentManifest(Folder);
        ReleaseTextures();
        sprites.Clear();
        spritesByFolder.Clear();
        missingNames.Clear();

        var pictures = BakedFiles.ReadPictures(ReadBytes(BakedFiles.Pictures));
        foreach (var sprite in SpriteSheet.Read(pictures, ReadTexels))
            sprites[sprite.Name] = sprite;

        foreach (var group in sprites.Values.GroupBy(sprite => sprite.Name.Split('/')[0]))
            spritesByFolder[group.Key] = [.. group];

        var figures = BakedFiles.ReadFigures(ReadBytes(BakedFiles.Figures));
        Figures.Add(figures, sprites.GetValueOrDefault);
    }

    static byte[] ReadTexels(BakedPage page)
    {
        const int bytesPerTexel = 4;
        return ReadCompressed(page.Name + ".page", page.Width * page.Height * bytesPerTexel);
    }

    /// <summary>Returns the sprites of one folder, sorted by name.</summary>
    public static IReadOnlyList<Sprite> GetSprites(string folder) => spritesByFolder.GetValueOrDefault(folder) ?? [];

    /// <summary>Returns a sprite by name. If there is none, returns null and logs that once.</summary>
    public static Sprite? GetSprite(string name)
    {
        if (sprites.TryGetValue(name, out var sprite))
            return sprite;

        if (missingNames.Add(name))
            Log.Warning("Sprite not found: " + name);

        return null;
    }

    /// <summary>Returns a sprite that must exist. Throws if it doesn't.</summary>
    public static Sprite RequireSprite(string name) => GetSprite(name) ?? throw new InvalidOperationException("Sprite not found: " + name);

    public static bool TryGetSprite(string name, [NotNullWhen(true)] out Sprite? sprite) => sprites.TryGetValue(name, out sprite);

    /// <summary>Releases the textures that weren't drawn in the last few scenes. Called between scenes.</summary>
    public static void ReleaseIdleTextures()
    {
        foreach (var texture in Textures)
            texture.ReleaseIfIdle();
    }

    /// <summary>Releases all textures. They are read again when next drawn.</summary>
    public static void ReleaseTextures()
    {
        foreach (var texture in Textures)
            texture.Release();
    }

    static IEnumerable<Texture> Textures => sprites.Values.Select(sprite => sprite.Texture).Distinct();

    /// <summary>Whether this version has the file. An older one may have left others in the same folder.</summary>
    /// <param name="file">path relative to the content folder, with "/"</param>
    public static bool HasFile(string file) => manifest?.Has(file) ?? File.Exists(Path.Combine(Folder, file));

    public static string ReadAllText(string file) => Encoding.UTF8.GetString(ReadBytes(file));

    /// <exception cref="DamagedFileException">the file is missing or damaged</exception>
    public static byte[] ReadBytes(string file)
    {
        byte[] bytes;
        try
        {
            bytes = BusyFile.Retry(() => File.ReadAllBytes(Path.Combine(Folder, file)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new DamagedFileException(file, error);
        }

        if (manifest != null && !manifest.IsIntact(file, bytes))
            throw new DamagedFileException(file);

        return bytes;
    }

    /// <param name="size">uncompressed size in bytes</param>
    public static byte[] ReadCompressed(string file, int size)
    {
        byte[] bytes = new byte[size];
        var packed = new MemoryStream(ReadBytes(file));
        using var stream = new DeflateStream(packed, CompressionMode.Decompress);
        stream.ReadExactly(bytes);
        return bytes;
    }
}
