namespace Skelmoor.Engine;

/// <summary>Texels that the graphics card holds from the first time they are drawn. Without a window a texture is only its size.</summary>
public sealed class Texture(string name, int width, int height)
{
    public string Name { get; } = name;

    /// <summary>In texels.</summary>
    public int Width { get; } = width;
    public int Height { get; } = height;
}
