namespace Skelmoor;

/// <summary>
/// Where a line may break without a blank: between the signs of Chinese and Japanese, but never so that a line begins with what
/// closes or ends with what opens. Korean breaks at its blanks, as European languages do.
/// </summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；！？」』）】〉》〕］｝’”…‥—～ーゝゞ々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,:;!?)]}%";
    const string NeverLast = "「『（【〈《〔［｛‘“([{";

    const string SentenceEnds = "。！？…";

    /// <summary>Commas, and the particles and endings that an ideograph or katakana follows only with a new phrase.</summary>
    const string PhraseEnds = "、，はがをにでとへもてばたるくよね";

    /// <summary>They belong to the word that follows.</summary>
    const string Honorifics = "おご";

    /// <summary>By so many signs a line may end early.</summary>
    public const int MostLeftOut = 6;

    public static bool IsAllowed(char before, char after) =>
        (IsEastern(before) || IsEastern(after)) && before != ' ' && !NeverFirst.Contains(after) && !NeverLast.Contains(before);

    /// <summary>Where a line breaks best. Only some of these places can be told without a dictionary.</summary>
    public static bool BeginsPhrase(char before, char after) =>
        IsAllowed(before, after) && (EndsSentence(before) || PhraseEnds.Contains(before) && (!IsHiragana(before) || !IsHiragana(after)));

    /// <summary>
    /// Whether a Japanese word may begin there. Endings are in hiragana and belong to what is before them; strings of ideographs, katakana
    /// and numbers are taken for one word.
    /// </summary>
    public static bool BeginsWord(char before, char after) =>
        IsAllowed(before, after)
        && (IsHiragana(before) ? before == 'を' || !IsHiragana(after) && !Honorifics.Contains(before) : !char.IsLetterOrDigit(before));

    /// <summary>Only Japanese has these letters.</summary>
    public static bool IsKana(char letter) => letter is >= '\u3041' and <= '\u30FF' and not '・';

    /// <summary>It can't stand at the head of a line, so it doesn't keep another sign company there.</summary>
    public static bool IsNeverFirst(char letter) => NeverFirst.Contains(letter);

    public static bool EndsSentence(char letter) => SentenceEnds.Contains(letter);

    static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';

    /// <summary>Ideographs, kana and their punctuation.</summary>
    static bool IsEastern(char letter) =>
        letter is >= '\u2E80' and <= '\u312F' or >= '\u31F0' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}
