using System.Text;

namespace Skelmoor.Bake;

/// <summary>The characters in everyday use in East Asia: those of each country's own character set.</summary>
static class CharacterSet
{
    /// <summary>Japanese syllables, the first of the wanted characters. Signs, Greek and Cyrillic letters come before them.</summary>
    const char First = '\u3040';

    public static string SimplifiedChinese { get; } = Read("gb2312", firstRow: 0xB0, lastRow: 0xF7);

    /// <summary>Only the first of the set's two levels. The second has twice as many, which are rare.</summary>
    public static string TraditionalChinese { get; } = Read("big5", firstRow: 0xA4, lastRow: 0xC6);

    /// <summary>Including the wide Latin letters and digits that are typed between Japanese ones.</summary>
    public static string Japanese { get; } = Read("euc-jp", firstRow: 0xA3, lastRow: 0xF4);

    public static string Korean { get; } = Read("euc-kr", firstRow: 0xB0, lastRow: 0xC8);

    /// <summary>Returns the characters of these rows. The first byte of a character is its row, the second its position there.</summary>
    static string Read(string name, int firstRow, int lastRow)
    {
        var encoding = CodePagesEncodingProvider.Instance.GetEncoding(name)!;
        var characters = new StringBuilder();
        for (int row = firstRow; row <= lastRow; row++)
        {
            // Only in Big5, rows begin below A1.
            for (int position = name == "big5" ? 0x40 : 0xA1; position <= 0xFE; position++)
            {
                string decoded = encoding.GetString([(byte)row, (byte)position]);
                if (decoded is [>= First] && char.IsLetterOrDigit(decoded[0]))
                    characters.Append(decoded);
            }
        }

        return $"{characters}";
    }
}
