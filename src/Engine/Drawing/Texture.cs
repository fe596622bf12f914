using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Texels that are loaded onto the graphics card when first drawn. Without a window, a texture only has a size.</summary>
public sealed class Texture(string name, int width, int height)
{
    /// <summary>Texels per unit of the world, in all baked pictures.</summary>
    public const int TexelsPerUnit = 4;

    /// <summary>
    /// A texture is released after this many consecutive scenes without it. Map and battle alternate, so a texture that neither used is
    /// unlikely to be needed next.
    /// </summary>
    const int MaxIdleScenes = 2;

    /// <summary>The graphics card's ID; 0 while the texture isn't loaded.</summary>
    uint id;

    /// <summary>Whether the graphics card may choose a mipmap; null if there is none.</summary>
    bool? usesMipmaps;

    /// <summary>How many scenes in a row have ended without drawing the texture.</summary>
    int idleScenes;

    /// <summary>Reads the texels in advance; null unless <see cref="Prepare"/> was called.</summary>
    Task<byte[]>? readTask;

    public string Name { get; } = name;

    /// <summary>The width in texels.</summary>
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>
    /// Reads the texels when they are first drawn, top row first: premultiplied, four bytes each, or two for a font page (the letter, and
    /// the letter with its outline).
    /// </summary>
    public Func<byte[]>? ReadTexels { get; init; }

    /// <summary>Whether the texture has no transparent texel.</summary>
    internal bool IsOpaque { get; set; }

    /// <summary>The graphics card's texture ID. Loads the texture if needed.</summary>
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

    /// <summary>Starts reading the texels on another thread, for a picture that will be drawn soon.</summary>
    public void Prepare()
    {
        if (!Window.IsOpen || id != 0 || ReadTexels == null)
            return;

        readTask ??= Task.Run(ReadTexels);
        idleScenes = 0;
    }

    void Load()
    {
        if (ReadTexels == null)
            throw new InvalidOperationException($"The texture \"{Name}\" has no texels.");

        byte[] texels = readTask?.GetAwaiter().GetResult() ?? ReadTexels();
        readTask = null;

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
            id = Rlgl.LoadTexture(first, Width, Height, format, mipmapCount: 1);

        int levels;
        Rlgl.GenTextureMipmaps(id, Width, Height, format, &levels);
        // Interpolating between mipmaps looks no different, and takes a fifth of every frame on a machine without a graphics card.
        SetFilter(id, Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST);
        usesMipmaps = true;
    }

    /// <summary>
    /// Sets whether the graphics card may choose a mipmap, if there are any. Without a graphics card, the choice takes a fifth of the time.
    /// </summary>
    internal void UseMipmaps(bool value)
    {
        if (usesMipmaps == null || usesMipmaps == value)
            return;

        usesMipmaps = value;
        int filter = value ? Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST : Rlgl.TEXTURE_FILTER_LINEAR;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, filter);
    }

    /// <summary>Loads the texture as an empty render target, without mipmaps.</summary>
    internal unsafe void LoadAsTarget()
    {
        id = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, mipmapCount: 1);
        SetFilter(id, Rlgl.TEXTURE_FILTER_LINEAR);
    }

    static void SetFilter(uint id, int minFilter)
    {
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, minFilter);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    /// <summary>Frees the graphics card's memory. The texels are loaded again when next drawn.</summary>
    public void Release()
    {
        if (id != 0)
            Rlgl.UnloadTexture(id);

        id = 0;
        readTask = null;
    }

    /// <summary>
    /// Called at the end of a scene. Releases the texture if several scenes in a row haven't drawn it, even if it was only preloaded.
    /// </summary>
    internal void ReleaseIfIdle()
    {
        if (id == 0 && readTask == null)
            return;

        if (idleScenes == MaxIdleScenes)
            Release();

        idleScenes++;
    }

    public override string ToString() => Name;
}
