namespace Skelmoor;

/// <summary>
/// Says where a line may break without a space: between the signs of Chinese and Japanese, but not before a closing or after an opening
/// sign. Korean breaks at its spaces, as European languages do.
/// </summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；！？」』）】〉》〕］｝’”…‥—～ーゝゞ々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,:;!?)]}%";
    const string NeverLast = "「『（【〈《〔［｛‘“([{";

    const string SentenceEnds = "。！？…";

    /// <summary>Commas, particles and endings. An ideograph or katakana after one of them begins a new phrase.</summary>
    const string PhraseEnds = "、，はがをにでとへもてばたるくよね";

    /// <summary>Hiragana that belong to the word that follows.</summary>
    const string Honorifics = "おご";

    /// <summary>How many signs earlier than necessary a line may end, so that a phrase begins the next one.</summary>
    public const int MostLeftOut = 6;

    /// <summary>Whether a line may break between these signs.</summary>
    public static bool IsAllowed(char before, char after) =>
        (IsEastern(before) || IsEastern(after)) && before != ' ' && !NeverFirst.Contains(after) && !NeverLast.Contains(before);

    /// <summary>
    /// Whether a new phrase begins here, so that a line breaks well. Without a dictionary only some of these places are found.
    /// </summary>
    public static bool BeginsPhrase(char before, char after)
    {
        if (!IsAllowed(before, after))
            return false;
        bool isWithinHiragana = IsHiragana(before) && IsHiragana(after);
        return EndsSentence(before) || PhraseEnds.Contains(before) && !isWithinHiragana;
    }

    /// <summary>
    /// Whether a Japanese word may begin here. Endings are in hiragana and belong to what is before them; strings of ideographs, katakana
    /// and numbers count as one word.
    /// </summary>
    public static bool BeginsWord(char before, char after)
    {
        if (!IsAllowed(before, after))
            return false;
        if (!IsHiragana(before))
            return !char.IsLetterOrDigit(before);
        return before == 'を' || !IsHiragana(after) && !Honorifics.Contains(before);
    }

    /// <summary>Whether this is hiragana or katakana, which only Japanese has.</summary>
    public static bool IsKana(char letter) => letter is >= '\u3041' and <= '\u30FF' and not '・';

    /// <summary>Whether no line may begin with this sign.</summary>
    public static bool IsNeverFirst(char letter) => NeverFirst.Contains(letter);

    public static bool EndsSentence(char letter) => SentenceEnds.Contains(letter);

    static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';

    /// <summary>Ideographs, kana and their punctuation.</summary>
    static bool IsEastern(char letter) =>
        letter is >= '\u2E80' and <= '\u312F' or >= '\u31F0' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}
