namespace Skelmoor;

/// <summary>
/// The pairs of colours that texts take by number, so that the look of all is changed in one place. What the pairs are stands in the
/// other half.
/// </summary>
public sealed partial class TextColorPalette
{
    readonly List<TextColorPair> textColors = [];
    readonly Dictionary<int, TextColorPair> indexToColorMap = [];

    public static TextColorPalette Instance { get; } = Default();

    public IReadOnlyList<TextColorPair> TextColorsPair => textColors;

    /// <summary>The last number that was given out.</summary>
    public int CurrentIndex { get; set; }

    /// <summary>None if no pair has that number.</summary>
    public TextColorPair? GetFromPalette(int index) => indexToColorMap.GetValueOrDefault(index);

    /// <summary>Two pairs with one number are an error.</summary>
    public TextColorPair Add(TextColorPair color)
    {
        indexToColorMap.Add(color.Index, color);
        textColors.Add(color);
        return color;
    }

    /// <summary>Gives the pair the next number.</summary>
    public TextColorPair Add(string colorName, Color textColor, Color outlineColor) =>
        Add(new TextColorPair(++CurrentIndex, colorName, textColor, outlineColor));

    /// <summary>False if there is no such pair, or if it is the default one, which stays.</summary>
    public bool Remove(int index)
    {
        if (index < 1 || !indexToColorMap.Remove(index))
            return false;
        textColors.RemoveAll(pair => pair.Index == index);
        return true;
    }

    public sealed class TextColorPair(int index, string name, Color textColor, Color outlineColor)
    {
        public TextColorPair(int index) : this(index, "", Color.White, Color.Black) { }

        public int Index { get; } = index;
        public bool IsDefault => Index == 0;
        public string Name { get; set; } = name;
        public Color TextColor { get; set; } = textColor;
        public Color OutlineColor { get; set; } = outlineColor;

        public override string ToString() => $"#{Index}: {Name} {Bytes(TextColor)} outline {Bytes(OutlineColor)}";

        static string Bytes(Color color)
        {
            uint bytes = color.Straight;
            return $"({bytes & 255}, {bytes >> 8 & 255}, {bytes >> 16 & 255}, {bytes >> 24})";
        }
    }
}
