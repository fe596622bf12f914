namespace Skelmoor;

/// <summary>The plainest elements, from which screens make things while they run.</summary>
public static class CommonUITemplates
{
    public static readonly Template Empty = new("Empty", it => it.Add<Rect>());

    public static readonly Template Image = new("Image", it => it.Add<Image>());
}
