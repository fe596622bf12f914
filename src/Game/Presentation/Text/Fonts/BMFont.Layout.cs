using Skelmoor.Fonts;

namespace Skelmoor;

/// <summary>Breaks a text into lines and positions its letters. All sizes are whole units.</summary>
public sealed partial class BMFont
{
    /// <summary>Texture coordinates are shifted by this share of the page, so that none is exactly between two texels.</summary>
    const float TexelShift = 0.0001f;

    const char Space = ' ';
    const char Unknown = '?';

    // Reused lists, so that repeated layouts don't allocate memory.
    readonly List<FontChar?> fontChars = [];
    readonly List<int> newLineIndexes = [];
    readonly List<ColorRun> colorInfo = [];

    int LineHeight => FontFile?.Common.LineHeight ?? 0;

    /// <summary>Lays out the text in one colour.</summary>
    /// <param name="verts">cleared, then filled with four corners per letter, including spaces</param>
    /// <returns>left end and baseline of the first line</returns>
    public Vector2 FillVerts(string text, in TextGenerationSettings settings, List<Vertex> verts)
    {
        colorInfo.Clear();
        return FillVertsPrivate(text, settings, verts);
    }

    /// <summary>Lays out a text with colour tags.</summary>
    public Vector2 FillVertsColored(string text, in TextGenerationSettings settings, List<Vertex> verts)
    {
        colorInfo.Clear();
        ParseTextWithColorMarkup(text, out string finalText, settings.Color, colorInfo);
        return FillVertsPrivate(finalText, settings, verts);
    }

    Vector2 FillVertsPrivate(string text, in TextGenerationSettings settings, List<Vertex> verts)
    {
        verts.Clear();
        FillFontCharList(text, fontChars, colorInfo);

        if (fontChars.Count == 0)
            return default;

        int width = (int)settings.GenerationExtents.X;
        if (settings is { Wraps: true, HasBalancedLines: true })
            width = GetBalancedWidth(fontChars, width, settings.TextAnchor);

        var size = GetRenderSize(fontChars, newLineIndexes, (int)settings.LineSpacing, settings.Wraps, width, settings.TextAnchor);
        var corner = GetAlignmentOffset(settings, size);
        AddCharacters(settings, corner, size.Width, verts);
        fontChars.Clear();
        newLineIndexes.Clear();
        colorInfo.Clear();

        float left = verts.Count > 0 ? verts[0].X : corner.X;
        return new Vector2(left, corner.Y - fontFile!.Common.Base);
    }

    void AddCharacters(in TextGenerationSettings settings, Vector2 corner, int textWidth, List<Vertex> verts)
    {
        float penX = corner.X;
        float top = corner.Y;
        int lineIndex = 0;
        int lineStart = 0;
        int colorRunIndex = 0;
        uint tint = settings.Color.Premultiplied;
        if (colorInfo.Count > 0)
            tint = colorInfo[0].Color.Premultiplied;

        for (int i = 0; i < fontChars.Count; i++)
        {
            if (lineIndex < newLineIndexes.Count && newLineIndexes[lineIndex] == i)
            {
                lineIndex++;
                lineStart = i;
                top -= LineHeight + (int)settings.LineSpacing;
            }

            if (fontChars[i] is not { } letter)
                continue;

            if (i == lineStart)
            {
                int lineEnd = lineIndex < newLineIndexes.Count ? newLineIndexes[lineIndex] : fontChars.Count;
                int indent = GetXToAddToOffsetXForNewLine(fontChars, lineStart, lineEnd, textWidth, settings.TextAnchor);
                penX = corner.X + indent - letter.XOffset;
            }
            else if (fontChars[i - 1] is { } last)
            {
                penX += fontFile!.GetKerning(last, letter);
            }

            while (colorRunIndex + 1 < colorInfo.Count && colorInfo[colorRunIndex + 1].Start <= i)
            {
                colorRunIndex++;
                tint = colorInfo[colorRunIndex].Color.Premultiplied;
            }

            // Including spaces, so that a text typed letter by letter pauses there.
            AddQuad(letter, penX, top, tint, verts);
            penX += letter.XAdvance;
        }
    }

    /// <summary>
    /// Fills the list with the text's letters, and null for each line break. Missing characters become question marks. Colour runs are
    /// shifted when a character is skipped.
    /// </summary>
    void FillFontCharList(string text, List<FontChar?> letters, List<ColorRun> runs)
    {
        letters.Clear();
        if (FontFile == null)
            return;

        letters.EnsureCapacity(text.Length);

        foreach (char character in text)
        {
            if (character == '\n')
                letters.Add(null);
            else if (FindLetter(character) is { } letter)
                letters.Add(letter);
            else
                ShiftRuns(letters.Count, runs);
        }
    }

    /// <summary>Returns null for a character that isn't drawn.</summary>
    FontChar? FindLetter(char character)
    {
        if (character == '\r')
            return null;

        return GetFontChar(character) ?? GetFontChar(Unknown);
    }

    static void ShiftRuns(int droppedIndex, List<ColorRun> runs)
    {
        for (int i = 0; i < runs.Count; i++)
        {
            if (runs[i].Start > droppedIndex)
                runs[i] = runs[i] with { Start = runs[i].Start - 1 };
        }
    }

    /// <summary>Breaks lines and measures the text. The space at which a line wraps is replaced with a line break.</summary>
    /// <param name="outNewLineIndexes">receives the index of the first letter in each line after the first</param>
    /// <param name="extentsWidthForWrapMode">0 is no limit</param>
    public (int Width, int Height) GetRenderSize(
        List<FontChar?> letters, List<int>? outNewLineIndexes, int lineSpacing, bool isWrapMode, int extentsWidthForWrapMode,
        TextAnchor anchor)
    {
        bool isCentred = GetHorizontalAlignment(anchor) == HorizontalTextAligment.Center;
        int limit = isWrapMode ? extentsWidthForWrapMode : 0;
        // The width of a centred text is rounded up to an even number below.
        if (isCentred)
            limit -= limit % 2;

        outNewLineIndexes?.Clear();

        int widest = 0;
        int height = LineHeight;
        int width = 0;
        int lineStart = 0;
        for (int i = 0; i < letters.Count; i++)
        {
            if (letters[i] is { } letter)
            {
                if (i == lineStart)
                {
                    width = letter.Width - 2 * OutlinePadding;
                }
                else if (letters[i - 1] is { } last)
                {
                    int fromLastToPen = last.XAdvance - last.XOffset - last.Width;
                    width += fromLastToPen + fontFile!.GetKerning(last, letter) + letter.XOffset + letter.Width;
                }

                widest = Math.Max(widest, width);

                bool fits = limit == 0 || width <= limit;
                // Even a letter that is too wide gets a line.
                if (fits || i == lineStart)
                    continue;

                lineStart = FindPhraseStart(letters, lineStart, i) ?? BreakLine(letters, lineStart, i);

                // Go back to the next line's first letter.
                i = lineStart - 1;
            }
            else
            {
                // The text itself has a line break here.
                lineStart = i + 1;
            }

            width = 0;
            height += lineSpacing + LineHeight;
            outNewLineIndexes?.Add(lineStart);
        }

        // The middle of a centred text must be a whole unit.
        if (isCentred)
            widest += widest % 2;
        if (GetVerticalAlignment(anchor) == VerticalTextAligment.Middle)
            height += height & 1;

        return (widest, height);
    }

    /// <summary>
    /// Returns the start of a sentence or phrase shortly before the overflow, in a Chinese or Japanese text; null if there is none.
    /// </summary>
    static int? FindPhraseStart(List<FontChar?> letters, int lineStart, int overflowIndex)
    {
        int? phraseStart = null;
        for (int i = overflowIndex; i > lineStart && i >= overflowIndex - LineBreaks.MaxShortening; i--)
        {
            if (letters[i] is not { } after || letters[i - 1] is not { } before
                || !LineBreaks.BeginsPhrase((char)before.ID, (char)after.ID))
                continue;

            if (LineBreaks.EndsSentence((char)before.ID))
                return i;

            phraseStart ??= i;
        }

        return phraseStart;
    }

    /// <summary>
    /// Breaks the line at or before the overflow, and returns the index of the next line's first letter. A Japanese word isn't split if it
    /// fits in a line; in Chinese, where words can't be detected, the last line never has a single character.
    /// </summary>
    static int BreakLine(List<FontChar?> letters, int lineStart, int overflowIndex)
    {
        bool isJapanese = letters.Exists(it => it != null && LineBreaks.IsKana((char)it.ID));
        int? fallback = null;
        for (int i = overflowIndex; i >= lineStart; i--)
        {
            if (IsSpaceForBreak(letters, i))
                return BreakAtSpace(letters, i);
            if (i == lineStart || letters[i] is not { } after || letters[i - 1] is not { } before)
                continue;

            char last = (char)before.ID;
            char first = (char)after.ID;
            if (!LineBreaks.IsAllowed(last, first))
                continue;

            bool breaksWell = isJapanese ? LineBreaks.BeginsWord(last, first) : !IsLastCharacter(letters, i);
            if (breaksWell)
                return i;

            fallback ??= i;
        }

        // A label and its number may be too long for one line.
        int lastSpaceIndex = letters.FindLastIndex(overflowIndex, overflowIndex - lineStart + 1, it => it?.ID == Space);
        if (fallback == null && lastSpaceIndex >= 0)
            return BreakAtSpace(letters, lastSpaceIndex);

        return fallback ?? overflowIndex;
    }

    /// <summary>Whether this is a space at which a line may break: not the one between a label and its number.</summary>
    static bool IsSpaceForBreak(List<FontChar?> letters, int index)
    {
        if (letters[index]?.ID != Space)
            return false;

        bool isBetweenLetters = index > 0 && index + 1 < letters.Count;
        if (!isBetweenLetters || letters[index - 1] is not { } before || letters[index + 1] is not { } after)
            return true;

        return !LineBreaks.IsLabelledNumber((char)before.ID, (char)after.ID);
    }

    /// <summary>Replaces the space with a line break, and returns the index of the next line's first letter.</summary>
    static int BreakAtSpace(List<FontChar?> letters, int spaceIndex)
    {
        letters[spaceIndex] = null;
        return spaceIndex + 1;
    }

    /// <summary>Whether only closing punctuation follows this character in its line.</summary>
    static bool IsLastCharacter(List<FontChar?> letters, int index)
    {
        do
            index++;
        while (index < letters.Count && letters[index] is { } next && LineBreaks.IsForbiddenAtStart((char)next.ID));

        return index == letters.Count || letters[index] == null;
    }

    /// <summary>Returns the upper left corner of the text relative to the rectangle's pivot.</summary>
    public static Vector2 GetAlignmentOffset(in TextGenerationSettings settings, (int Width, int Height) renderSize)
    {
        var low = -settings.GenerationExtents * settings.Pivot;
        var high = low + settings.GenerationExtents;
        float x = GetHorizontalAlignment(settings.TextAnchor) switch
        {
            HorizontalTextAligment.Center => (low.X + high.X - renderSize.Width) / 2,
            HorizontalTextAligment.Right => high.X - renderSize.Width,
            _ => low.X,
        };

        float y = GetVerticalAlignment(settings.TextAnchor) switch
        {
            VerticalTextAligment.Bottom => low.Y + renderSize.Height,
            VerticalTextAligment.Middle => renderSize.Height / 2 + (low.Y + high.Y) / 2,
            _ => high.Y,
        };
        return new Vector2(x - OutlinePadding, y);
    }

    /// <summary>Returns the distance from the left edge of the text to the start of a line.</summary>
    int GetXToAddToOffsetXForNewLine(List<FontChar?> letters, int start, int end, int renderWidth, TextAnchor anchor)
    {
        var alignment = GetHorizontalAlignment(anchor);
        if (alignment == HorizontalTextAligment.Left)
            return 0;

        int width = GetLineWidth(letters, start, end);
        if (alignment == HorizontalTextAligment.Right)
            return renderWidth - width;

        int evenWidth = width + width % 2;
        return (renderWidth - evenWidth) / 2;
    }

    int GetLineWidth(List<FontChar?> letters, int start, int end)
    {
        while (end > start && letters[end - 1] == null)
            end--;

        if (start == end)
            return 0;

        var first = letters[start]!;
        if (end - start == 1)
            return first.Width - 2 * OutlinePadding;

        int width = first.XAdvance - first.XOffset - OutlinePadding;
        for (int i = start + 1; i < end; i++)
        {
            var letter = letters[i]!;
            width += fontFile!.GetKerning(letters[i - 1]!, letter);
            // The last letter counts up to its visible edge.
            bool isLast = i == end - 1;
            width += isLast ? letter.XOffset + letter.Width - OutlinePadding : letter.XAdvance;
        }

        return width;
    }

    void AddQuad(FontChar letter, float penX, float lineTop, uint tint, List<Vertex> verts)
    {
        float left = penX + letter.XOffset;
        float right = left + letter.Width;
        float top = lineTop - letter.YOffset;
        float bottom = top - letter.Height;

        float pageWidth = fontFile!.Common.ScaleW;
        float pageHeight = fontFile.Common.ScaleH;
        float leftU = letter.X / pageWidth + TexelShift;
        float rightU = (letter.X + letter.Width) / pageWidth + TexelShift;
        float topV = letter.Y / pageHeight + TexelShift;
        float bottomV = (letter.Y + letter.Height) / pageHeight + TexelShift;

        verts.Add(new Vertex { X = left, Y = top, U = leftU, V = topV, Tint = tint });
        verts.Add(new Vertex { X = right, Y = top, U = rightU, V = topV, Tint = tint });
        verts.Add(new Vertex { X = right, Y = bottom, U = rightU, V = bottomV, Tint = tint });
        verts.Add(new Vertex { X = left, Y = bottom, U = leftU, V = bottomV, Tint = tint });
    }

    /// <summary>Returns the width of the text without line wrapping.</summary>
    public float GetPreferredWidth(string text, TextAnchor anchor) =>
        Measure(text, anchor, lineSpacing: 0, wraps: false, width: 0).Width;

    public float GetPreferredHeight(string text, TextAnchor anchor, int lineSpacing, bool isWrapMode, float extentsWidthForWrapMode) =>
        Measure(text, anchor, lineSpacing, isWrapMode, (int)extentsWidthForWrapMode).Height;

    (int Width, int Height) Measure(string text, TextAnchor anchor, int lineSpacing, bool wraps, int width)
    {
        colorInfo.Clear();
        FillFontCharList(text, fontChars, colorInfo);

        var size = GetRenderSize(fontChars, outNewLineIndexes: null, lineSpacing, wraps, width, anchor);
        fontChars.Clear();
        return size;
    }
}
