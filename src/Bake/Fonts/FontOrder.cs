namespace Skelmoor.Bake;

/// <summary>A font that the game uses: a variable typeface set to one weight and width, in one size.</summary>
/// <param name="Size">in units</param>
/// <param name="Outline">width of the rim round each letter, in units</param>
/// <param name="Weight">from 100 to 1000</param>
/// <param name="Width">per cent of the usual one</param>
/// <param name="Detail">the size for which the letters' details are cut</param>
public sealed record FontOrder(string Name, float Size, float Outline, float Weight, float Width, float Detail)
{
    public static readonly FontOrder[] All =
    [
        new("title", 20, 1.5f, 900, 40, 30),
        new("text", 10, 1, 600, 95, 10),
    ];

    /// <summary>Everything that English needs.</summary>
    public static string Letters { get; } =
        string.Concat(Enumerable.Range(' ', '~' - ' ' + 1).Select(code => (char)code)) + "£·×–‘’“”…";

    public (string Axis, float Value)[] Axes => [("wght", Weight), ("wdth", Width), ("opsz", Detail)];
}
