using System.Globalization;
using System.Text;

namespace Skelmoor;

/// <summary>The colour of all letters from Start to the next run.</summary>
public readonly record struct ColorRun(int Start, Color Color);

/// <summary>Parses colour tags in a text: "two &lt;c=ff0000&gt;red&lt;/c&gt; words".</summary>
public sealed partial class BMFont
{
    const string OpeningTag = "<c=";
    const string ClosingTag = "</c>";
    const int ColorDigits = 6;

    /// <summary>The length of a whole tag, such as "&lt;c=ff0000&gt;".</summary>
    const int OpeningTagLength = 10;

    /// <summary>Separates a text from its colour tags. An incomplete or unclosed tag ends the text.</summary>
    /// <param name="defaultColor">the colour of text outside tags</param>
    /// <param name="outColorInfo">receives the runs, with positions in the final text</param>
    public static void ParseTextWithColorMarkup(string text, out string finalText, Color defaultColor, List<ColorRun> outColorInfo)
    {
        var result = new StringBuilder(text.Length);
        int index = 0;
        while (index < text.Length)
        {
            int tag = text.IndexOf(OpeningTag, index, StringComparison.Ordinal);
            int end = tag < 0 ? text.Length : tag;
            if (end > index)
                outColorInfo.Add(new ColorRun(result.Length, defaultColor));

            result.Append(text, index, end - index);
            if (tag < 0 || text.Length - tag < OpeningTagLength)
                break;

            outColorInfo.Add(new ColorRun(result.Length, ParseStringToColor(text, tag + OpeningTag.Length)));

            int start = tag + OpeningTagLength;
            int close = text.IndexOf(ClosingTag, start, StringComparison.Ordinal);
            if (close < 0)
                break;

            result.Append(text, start, close - start);
            index = close + ClosingTag.Length;
        }

        finalText = result.ToString();
    }

    /// <summary>Parses six hexadecimal digits; returns white if they are invalid.</summary>
    public static Color ParseStringToColor(string text, int startIndex)
    {
        var digits = text.AsSpan(startIndex, ColorDigits);
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return Color.White;

        return new Color((value >> 16) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }
}
