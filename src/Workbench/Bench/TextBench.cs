/*
 * Builds one canvas of texts, then times only its repeated Draw calls into a shared sprite batch
 * and returns the fastest.
 */
using System.Diagnostics;

namespace Skelmoor.Workbench;

public static class TextBench
{
    const int Texts = 40;
    const int Rounds = 200;
    /// <summary>
    /// Must stay 50 characters long, spaces included: 40 texts × 50 = 2,000.
    /// </summary>
    const string FiftyCharacters = "Three stars want a bus without a scratch, as ever.";

    /// <summary>Milliseconds to collect 2,000 letters for a frame, without drawing them. Every other text has an outline.</summary>
    public static double Draw2000Characters()
    {
        Frame.Reset();

        var canvas = new SceneObject("canvas").Add<Canvas>();
        for (int i = 0; i < Texts; i++)
        {
            int palette = i % 2 == 0 ? TextColorPalette.Sentence : TextColorPalette.Title;
            canvas.Object.AddText(
                FiftyCharacters, anchor: default, x: 0, y: -12 * i, width: 300, height: 12, BMFont.FontFamily.Arial10, size: 10, palette);
        }

        var batch = new SpriteBatch();
        double best = double.MaxValue;
        for (int round = 0; round < Rounds; round++)
        {
            long start = Stopwatch.GetTimestamp();
            canvas.Draw(batch);
            // The minimum leaves out rounds slowed by first-time compilation or other work on the
            // machine.
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Comes after the time is taken, so clearing doesn't count towards the result.
            batch.Clear();
        }

        Frame.Reset();
        return best;
    }
}
