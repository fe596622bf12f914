namespace Skelmoor;

/// <summary>
/// The colour pairs that texts refer to by index, so that a change applies to all of them. The other part lists the pairs.
/// </summary>
public sealed partial class TextColorPalette
{
    readonly List<TextColorPair> textColors = [];
    readonly Dictionary<int, TextColorPair> indexToColorMap = [];

    public static TextColorPalette Instance { get; } = Default();

    public IReadOnlyList<TextColorPair> TextColorsPair => textColors;

    /// <summary>The last assigned index.</summary>
    public int CurrentIndex { get; set; }

    public TextColorPair? GetFromPalette(int index) => indexToColorMap.GetValueOrDefault(index);

    /// <summary>Adds a pair. Throws if its index is taken.</summary>
    public TextColorPair Add(TextColorPair color)
    {
        indexToColorMap.Add(color.Index, color);
        textColors.Add(color);
        return color;
    }

    /// <summary>Creates and adds a pair with the next free index.</summary>
    public TextColorPair Add(string colorName, Color textColor, Color outlineColor) =>
        Add(new TextColorPair(++CurrentIndex, colorName, textColor, outlineColor));

    /// <summary>Removes a pair. Returns false if the index is unknown or belongs to the default pair, which can't be removed.</summary>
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

        public override string ToString() => $"#{Index}: {Name} {FormatColor(TextColor)} outline {FormatColor(OutlineColor)}";

        static string FormatColor(Color color)
        {
            uint bytes = color.Straight;
            return $"({bytes & 255}, {bytes >> 8 & 255}, {bytes >> 16 & 255}, {bytes >> 24})";
        }
    }
}
