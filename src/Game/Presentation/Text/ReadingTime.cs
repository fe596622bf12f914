namespace Skelmoor;

/// <summary>Estimates how long players need to read a text, for texts that disappear by themselves.</summary>
static class ReadingTime
{
    const float SecondsToNotice = 0.5f, LettersPerSecond = 15, EastAsianLettersPerSecond = 6;

    /// <summary>Ideographs, kana and Hangul syllables come after all other letters.</summary>
    const char FirstEastAsianLetter = '\u2E80';

    public static float GetSeconds(string text)
    {
        int eastAsianCount = text.Count(letter => letter >= FirstEastAsianLetter);
        int otherCount = text.Length - eastAsianCount;
        return SecondsToNotice + eastAsianCount / EastAsianLettersPerSecond + otherCount / LettersPerSecond;
    }
}
