namespace Skelmoor;

/// <summary>
/// Where a line may break without a blank: between the signs of Chinese and Japanese, but never so that a line begins with what
/// closes or ends with what opens. Korean breaks at its blanks, as European languages do.
/// </summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；！？」』）】〉》〕］｝’”…‥—～ーゝゞ々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,:;!?)]}%";
    const string NeverLast = "「『（【〈《〔［｛‘“([{";

    public static bool IsAllowed(char before, char after) =>
        (IsEastern(before) || IsEastern(after)) && before != ' ' && !NeverFirst.Contains(after) && !NeverLast.Contains(before);

    /// <summary>Ideographs, kana and their punctuation.</summary>
    static bool IsEastern(char letter) =>
        letter is >= '\u2E80' and <= '\u312F' or >= '\u31F0' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';
}
