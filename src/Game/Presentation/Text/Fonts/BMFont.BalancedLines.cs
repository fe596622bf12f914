using Skelmoor.Fonts;

namespace Skelmoor;

/// <summary>Finds the minimum width at which a text needs no additional line, so that its lines are about equally long.</summary>
public sealed partial class BMFont
{
    readonly List<FontChar?> measuredChars = [];

    /// <summary>
    /// Returns the minimum width at which a wrapped text needs no additional line. A text that fits in one line gets the full width.
    /// </summary>
    public float GetBalancedWidth(string text, float maxWidth, TextAnchor anchor)
    {
        colorInfo.Clear();
        FillFontCharList(text, fontChars, colorInfo);

        int balancedWidth = GetBalancedWidth(fontChars, (int)maxWidth, anchor);
        fontChars.Clear();
        return balancedWidth;
    }

    int GetBalancedWidth(List<FontChar?> letters, int maxWidth, TextAnchor anchor)
    {
        int height = GetHeight(maxWidth);
        // A width of 0 is no limit.
        int unwrappedHeight = GetHeight(0);
        if (maxWidth <= 0 || height == unwrappedHeight)
            return maxWidth;

        // A binary search between a width that is too small and one that is sufficient.
        int tooSmallWidth = Math.Min(GetMaxWordWidth(letters), maxWidth) - 1;
        int sufficientWidth = maxWidth;
        while (sufficientWidth - tooSmallWidth > 1)
        {
            int center = (tooSmallWidth + sufficientWidth) / 2;
            if (GetHeight(center) > height)
                tooSmallWidth = center;
            else
                sufficientWidth = center;
        }

        return sufficientWidth;

        int GetHeight(int width)
        {
            // Breaking lines changes the list.
            measuredChars.Clear();
            measuredChars.AddRange(letters);
            return GetRenderSize(measuredChars, outNewLineIndexes: null, lineSpacing: 0, isWrapMode: true, width, anchor).Height;
        }
    }

    /// <summary>Returns the width of the widest word plus two units, because centred lines are rounded up to an even width.</summary>
    int GetMaxWordWidth(List<FontChar?> letters)
    {
        int widest = 0, start = 0;
        for (int i = 0; i <= letters.Count; i++)
        {
            bool isGap = i == letters.Count || letters[i] == null || IsSpaceForBreak(letters, i);
            bool isWordEnd = isGap || i > start && LineBreaks.BeginsPhrase((char)letters[i - 1]!.ID, (char)letters[i]!.ID);
            if (!isWordEnd)
                continue;

            widest = Math.Max(widest, GetLineWidth(letters, start, i));
            start = isGap ? i + 1 : i;
        }

        return widest + 2;
    }
}
