using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Texels that the graphics card holds from the first time they are drawn. Without a window a texture is only its size.</summary>
public sealed class Texture(string name, int width, int height)
{
    /// <summary>Texels for one unit of the world, in all baked pictures.</summary>
    public const int TexelsPerUnit = 4;

    /// <summary>
    /// A texture is released after this many scenes in a row without it. Map and battle alternate, so what neither used is hardly needed
    /// next.
    /// </summary>
    const int MostIdleScenes = 2;

    uint id;
    int idleScenes;
    Task<byte[]>? reading;

    public string Name { get; } = name;

    /// <summary>The width in texels.</summary>
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>
    /// Reads the texels when they are first drawn, rows from the top: premultiplied, four bytes each, or two for a page of letters
    /// (the fill, and the fill with its outline).
    /// </summary>
    public Func<byte[]>? Texels { get; init; }

    /// <summary>Whether nothing shows through any part of the texture.</summary>
    internal bool IsOpaque { get; set; }

    /// <summary>The graphics card's number for the texture, which is loaded first if need be.</summary>
    internal uint Id
    {
        get
        {
            if (id == 0)
                Load();
            idleScenes = 0;
            return id;
        }
    }

    /// <summary>Lets another thread read the texels, for a picture that is drawn soon.</summary>
    public void Prepare()
    {
        if (!Window.IsOpen || id != 0 || Texels == null)
            return;
        reading ??= Task.Run(Texels);
        idleScenes = 0;
    }

    void Load()
    {
        if (Texels == null)
            throw new InvalidOperationException($"The texture \"{Name}\" has no texels.");
        byte[] texels = reading?.GetAwaiter().GetResult() ?? Texels();
        reading = null;
        var format = PixelFormat.UncompressedR8G8B8A8;
        if (texels.Length == Width * Height * 2)
            format = PixelFormat.UncompressedGrayAlpha;
        else if (texels.Length != Width * Height * 4)
            throw new InvalidDataException($"\"{Name}\" has {texels.Length} bytes, which don't fill {Width} x {Height} texels.");
        Upload(texels, format);
    }

    unsafe void Upload(byte[] texels, PixelFormat format)
    {
        fixed (byte* first = texels)
            id = Rlgl.LoadTexture(first, Width, Height, format, 1);
        int levels;
        Rlgl.GenTextureMipmaps(id, Width, Height, format, &levels);
        // Mixing two copies looks no different, and costs a machine without a graphics card a fifth of every frame.
        Filter(id, Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST);
    }

    /// <summary>Loads the texture as one to draw into: empty, and without smaller copies of itself.</summary>
    internal unsafe void LoadAsTarget()
    {
        id = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Filter(id, Rlgl.TEXTURE_FILTER_LINEAR);
    }

    static void Filter(uint id, int whenSmaller)
    {
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, whenSmaller);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    /// <summary>Gives the graphics card's memory back; the next drawing loads the texels again.</summary>
    public void Release()
    {
        if (id != 0)
            Rlgl.UnloadTexture(id);
        id = 0;
        reading = null;
    }

    /// <summary>
    /// Called when a scene ends. Releases the texture if several in a row haven't drawn it, even if it was only read ahead.
    /// </summary>
    internal void EndScene()
    {
        if (id == 0 && reading == null)
            return;
        if (idleScenes == MostIdleScenes)
            Release();
        idleScenes++;
    }

    public override string ToString() => Name;
}
