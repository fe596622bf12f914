namespace Skelmoor;

/// <summary>
/// Determines where a line may break without a space: between Chinese and Japanese characters, but not before closing or after opening
/// punctuation. Korean breaks at spaces, like European languages.
/// </summary>
static class LineBreaks
{
    const string ForbiddenAtStart = "、。，．・：；！？」』）】〉》〕］｝’”…‥—～ーゝゞ々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,:;!?)]}%";
    const string ForbiddenAtEnd = "「『（【〈《〔［｛‘“([{";

    const string SentenceEnds = "。！？…";

    /// <summary>Commas, particles and endings. An ideograph or katakana after one of these starts a new phrase.</summary>
    const string PhraseEnds = "、，はがをにでとへもてばたるくよね";

    /// <summary>Hiragana that belong to the following word.</summary>
    const string Honorifics = "おご";

    /// <summary>Maximum number of characters by which a line may be shortened so that the next one starts with a phrase.</summary>
    public const int MaxShortening = 6;

    /// <summary>Whether a line may break between these characters.</summary>
    public static bool IsAllowed(char before, char after) =>
        (IsEastAsian(before) || IsEastAsian(after)) && before != ' '
        && !ForbiddenAtStart.Contains(after) && !ForbiddenAtEnd.Contains(before) && !IsLabelledNumber(before, after);

    /// <summary>
    /// Whether the second character begins a number that belongs to the label before the colon, as in "Wins: 3". At the start of a line, it
    /// would look like an item of a list.
    /// </summary>
    public static bool IsLabelledNumber(char before, char after) => (before is ':' or '：') && char.IsDigit(after);

    /// <summary>Whether a new phrase starts here, which makes a good line break. Without a dictionary, only some are detected.</summary>
    public static bool BeginsPhrase(char before, char after)
    {
        if (!IsAllowed(before, after))
            return false;

        bool isWithinHiragana = IsHiragana(before) && IsHiragana(after);
        return EndsSentence(before) || PhraseEnds.Contains(before) && !isWithinHiragana;
    }

    /// <summary>
    /// Whether a Japanese word may start here. Hiragana endings belong to the preceding word; a sequence of ideographs, katakana and
    /// numbers counts as one word.
    /// </summary>
    public static bool BeginsWord(char before, char after)
    {
        if (!IsAllowed(before, after))
            return false;
        if (!IsHiragana(before))
            return !char.IsLetterOrDigit(before);

        // This particle always ends a word.
        if (before == 'を')
            return true;

        return !IsHiragana(after) && !Honorifics.Contains(before);
    }

    /// <summary>Whether this is hiragana or katakana, which only occur in Japanese.</summary>
    public static bool IsKana(char letter) => letter is >= '\u3041' and <= '\u30FF' and not '・';

    /// <summary>Whether a line can't start with this character.</summary>
    public static bool IsForbiddenAtStart(char letter) => ForbiddenAtStart.Contains(letter);

    public static bool EndsSentence(char letter) => SentenceEnds.Contains(letter);

    static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';

    /// <summary>Ideographs, kana and their punctuation.</summary>
    static bool IsEastAsian(char letter) =>
        letter is >= '\u2E80' and <= '\u312F' or >= '\u31F0' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}
