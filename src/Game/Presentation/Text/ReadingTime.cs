namespace Skelmoor;

/// <summary>Estimates how long players need to read a text, for texts that disappear by themselves.</summary>
static class ReadingTime
{
    const float SecondsToNotice = 0.5f, LettersPerSecond = 15, EastAsianLettersPerSecond = 6;

    /// <summary>Ideographs, kana and Hangul syllables come after all other letters.</summary>
    const char FirstEastAsianLetter = '\u2E80';

    public static float GetSeconds(string text)
    {
        int eastAsianCount = CountEastAsianLetters(text);
        int otherCount = text.Length - eastAsianCount;
        return SecondsToNotice + eastAsianCount / EastAsianLettersPerSecond + otherCount / LettersPerSecond;
    }

    /// <summary>Returns by about how many letters a text is too long to be read in this time; 0 if it can be read.</summary>
    public static int CountExcessLetters(string text, double seconds)
    {
        float speed = CountEastAsianLetters(text) > 0 ? EastAsianLettersPerSecond : LettersPerSecond;
        double missingSeconds = Math.Max(0, GetSeconds(text) - seconds);
        return (int)Math.Round(missingSeconds * speed);
    }

    static int CountEastAsianLetters(string text) => text.Count(letter => letter >= FirstEastAsianLetter);
}
