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

    /// <summary>By so many signs a line may end early.</summary>
    public const int MostLeftOut = 6;

    public static bool IsAllowed(char before, char after) =>
        (IsEastern(before) || IsEastern(after)) && before != ' ' && !NeverFirst.Contains(after) && !NeverLast.Contains(before);

    /// <summary>Where a line breaks best. Only some of these places can be told without a dictionary.</summary>
    public static bool BeginsPhrase(char before, char after) =>
        IsAllowed(before, after) && (EndsSentence(before) || PhraseEnds.Contains(before) && (!IsHiragana(before) || !IsHiragana(after)));

    public static bool EndsSentence(char letter) => SentenceEnds.Contains(letter);

    static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';

    /// <summary>Ideographs, kana and their punctuation.</summary>
    static bool IsEastern(char letter) =>
        letter is >= '\u2E80' and <= '\u312F' or >= '\u31F0' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}
