namespace Skelmoor.Bake;

/// <summary>
/// A font that the game uses: a variable typeface set to one weight and width, in one size. The heights are chosen so that letters end on
/// whole pixels at the usual two pixels per unit.
/// </summary>
/// <param name="Family">the fixed name by which texts ask for it, which says nothing about the typeface</param>
/// <param name="Size">in units</param>
/// <param name="OutlineWidth">in units</param>
/// <param name="Weight">from 100 to 1000</param>
/// <param name="Width">in percent of the normal width</param>
/// <param name="OpticalSize">larger ones have tighter spacing and finer joints</param>
/// <param name="CapHeight">height of capitals and digits, in thousandths of the size</param>
/// <param name="XHeight">height of small letters, in thousandths of the size</param>
public sealed record FontSpec(
    string Family, float Size, float OutlineWidth, float Weight, float Width, float OpticalSize, float CapHeight, float XHeight)
{
    public static readonly FontSpec[] All =
    [
        // family, size, outline, weight, width, optical size, height of capitals, height of small letters
        new("Arial10", 10, 1, 600, 62, 14, 700, 550),
        new("Impact15", 15, 1.5f, 850, 25, 34, 700, 533),
        new("Impact30", 30, 3, 900, 28, 30, 700, 533),
        new("PSK8", 8, 0.75f, 800, 55, 14, 750, 562),
    ];

    /// <summary>Returns the settings of the variable typeface. The width may differ from letter to letter.</summary>
    public (string Axis, float Value)[] GetAxes(float width) =>
        [("wght", Weight), ("wdth", width), ("opsz", OpticalSize), ("YTUC", CapHeight), ("YTFI", CapHeight), ("YTLC", XHeight)];
}
