namespace Skelmoor.Bake;

/// <summary>A font that the game uses: a variable typeface set to one weight and width, in one size.</summary>
/// <param name="Size">in units</param>
/// <param name="Outline">width of the rim round each letter, in units</param>
/// <param name="Weight">from 100 to 1000</param>
/// <param name="Width">per cent of the usual one</param>
/// <param name="Detail">the size for which the letters' details are cut</param>
/// <param name="Slack">units that lines stand farther apart than they should; texts take them back</param>
public sealed record FontOrder(string Name, float Size, float Outline, float Weight, float Width, float Detail, int Slack = 0)
{
    public static readonly FontOrder[] All =
    [
        new("Arial10", 10, 1, 600, 95, 10, Slack: 3),
        new("Impact15", 15, 1.5f, 900, 40, 30),
        new("Impact30", 30, 3, 900, 40, 30),
        new("PSK8", 8, 0.75f, 800, 70, 10),
        new("title", 20, 1.5f, 900, 40, 30),
        new("text", 10, 1, 600, 95, 10),
    ];

    /// <summary>All letters of the languages that are written in Latin or Cyrillic.</summary>
    public static string Letters { get; } = string.Concat(
        Range(' ', '~'), Range('\u00A1', '\u017F'), Range('\u0400', '\u045F'), "ҐґȘșȚțẞ–—‘’‚“”„•…‰‹›€№™−×");

    static string Range(char first, char last) => string.Concat(Enumerable.Range(first, last - first + 1).Select(code => (char)code));

    public (string Axis, float Value)[] Axes => [("wght", Weight), ("wdth", Width), ("opsz", Detail)];
}
