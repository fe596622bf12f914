namespace Skelmoor;

/// <summary>Templates of basic elements, for screens that create them at runtime.</summary>
public static class CommonUITemplates
{
    public static readonly Template Empty = new("Empty", it => it.Add<Rect>());

    public static readonly Template Image = new("Image", it => it.Add<Image>());
}
