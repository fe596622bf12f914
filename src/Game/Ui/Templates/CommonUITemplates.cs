namespace Skelmoor;

/// <summary>Templates of the plainest elements, for things that screens make while they run.</summary>
public static class CommonUITemplates
{
    public static readonly Template Empty = new("Empty", it => it.Add<Rect>());

    public static readonly Template Image = new("Image", it => it.Add<Image>());
}
