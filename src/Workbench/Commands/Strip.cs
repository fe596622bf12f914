using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Puts frames of a gallery page side by side, to judge how it moves.</summary>
static class Strip
{
    /// <summary>Makes a battle the same each time.</summary>
    const int Seed = 1;

    const int Gap = 4;
    const int MostFrames = 60;

    /// <returns>null if the arguments are invalid</returns>
    public static int? Run(string[] words)
    {
        if (words.Length is not (5 or 6) || Shot.SizeFrom(words.ElementAtOrDefault(5) ?? "640x360") is not { } size)
            return null;
        if ((Shot.SecondsFrom(words[2]), Shot.SecondsFrom(words[3]), Shot.SecondsFrom(words[4])) is not ({ } from, { } to, { } step))
            return null;
        int count = CountFrames(from, to, step);
        if (count is 0 or > MostFrames)
        {
            Console.Error.WriteLine($"A strip has 1 to {MostFrames} frames: FROM, TO and STEP are seconds.");
            return 2;
        }
        if (!Shot.Begin(size.Width, size.Height))
            return 1;
        if (!Gallery.PageNames.Contains(words[0]))
        {
            Console.Error.WriteLine($"The gallery has no page \"{words[0]}\"; \"./workbench shot\" lists them.");
            return 2;
        }
        GameController.Seed = Seed;
        Gallery.Start(words[0], isBare: true);
        int[] frames = [.. Enumerable.Range(0, count).Select(it => FrameAt(from + it * step))];
        int columns = (int)Math.Ceiling(Math.Sqrt(count));
        Pixels.Join(Take(frames), columns, Gap).Save(Path.GetFullPath(words[1]));
        return 0;
    }

    /// <summary>Returns 0 if these times are invalid.</summary>
    static int CountFrames(double from, double to, double step)
    {
        if (step <= 0 || to < from || from < 0)
            return 0;
        return (int)Math.Min((to - from) / step + 1 + Clock.Rounding, MostFrames + 1);
    }

    static int FrameAt(double seconds) => 1 + (int)Math.Round(seconds / Clock.StepLength);

    /// <summary>Returns screenshots of these frames, which may repeat.</summary>
    static List<Pixels> Take(int[] frames)
    {
        var taken = new List<Pixels>();
        for (int frame = 1; taken.Count < frames.Length; frame++)
        {
            Frame.Run(Clock.StepLength);
            if (frame < frames[0] - Shot.WatchedFrames)
                continue;
            bool isWanted = frame == frames[taken.Count];
            if (!isWanted && frame % Shot.FramesBetweenLooks != 0)
                continue;
            var picture = Pictures.Take();
            while (taken.Count < frames.Length && frame == frames[taken.Count])
                taken.Add(picture);
        }
        return taken;
    }
}
