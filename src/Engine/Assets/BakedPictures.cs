namespace Skelmoor.Engine;

/// <summary>
/// The baked pages (textures) and the position of each picture on them. A page's texels are stored in "NAME.page": premultiplied, four
/// bytes each, top row first, deflated.
/// </summary>
public sealed record BakedPictures(BakedPage[] Pages, BakedPicture[] Pictures);

/// <param name="Width">in texels</param>
public sealed record BakedPage(string Name, int Width, int Height);

/// <summary>
/// One picture; X, Y, Width and Height are in texels. A figure's part includes a transparent border of one texel, which keeps rotated
/// edges smooth; all others have exactly the size that the artist drew, so that strips join.
/// </summary>
/// <param name="Name">folder and file, such as "ui/button-green"; for a part of a figure "figure/bone"</param>
/// <param name="Page">index into the pages</param>
/// <param name="PivotX">in units from the left edge</param>
/// <param name="PivotY">in units from the lower edge</param>
/// <param name="Metadata">
/// the artist's "data-" attributes without the pivot, in units: "slice" and "pad" have left, top, right, bottom; "at" is a place on the
/// bus, counted from its pivot
/// </param>
/// <param name="Columns">the parts that aren't fully transparent, from left to right</param>
public sealed record BakedPicture(
    string Name, int Page, int X, int Y, int Width, int Height, float PivotX, float PivotY, Dictionary<string, float[]>? Metadata,
    BakedColumn[] Columns);

/// <summary>A rectangle in a picture, in texels from its upper left corner.</summary>
public readonly record struct BakedColumn(int Left, int Top, int Right, int Bottom);
