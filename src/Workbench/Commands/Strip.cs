using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Puts frames of a gallery page side by side, to judge how it moves.</summary>
static class Strip
{
    /// <summary>Makes a battle the same each time.</summary>
    const int Seed = 1;

    const int Gap = 4;
    const int MaxFrames = 60;

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args.Length is not (5 or 6))
            return null;
        if (Screenshot.ReadSize(args.ElementAtOrDefault(5) ?? "640x360") is not { } size)
            return null;
        if (Screenshot.ReadSeconds(args[2]) is not { } from || Screenshot.ReadSeconds(args[3]) is not { } to)
            return null;
        if (Screenshot.ReadSeconds(args[4]) is not { } step)
            return null;

        int count = CountFrames(from, to, step);
        if (count is 0 or > MaxFrames)
        {
            Console.Error.WriteLine($"FROM, TO and STEP (in seconds) must give 1 to {MaxFrames} frames.");
            return 2;
        }

        string file = OutputPath.GetFile(args[1]);
        if (!Screenshot.StartInWindow(size.Width, size.Height))
            return 1;

        if (!Gallery.PageNames.Contains(args[0]))
        {
            Console.Error.WriteLine($"The gallery has no page \"{args[0]}\"; \"./workbench shot\" lists them.");
            return 2;
        }

        GameController.Seed = Seed;
        Gallery.Start(args[0], isBarHidden: true);

        int[] frames = [.. Enumerable.Range(0, count).Select(it => GetFrame(from + it * step))];
        int columns = (int)Math.Ceiling(Math.Sqrt(count));
        Pixels.Combine(Take(frames), columns, Gap).Save(file);

        return 0;
    }

    /// <summary>Returns 0 if these times are invalid.</summary>
    static int CountFrames(double from, double to, double step)
    {
        if (step <= 0 || to < from || from < 0)
            return 0;

        // FROM and TO are both included, and any number above the maximum is too many
        return (int)Math.Min((to - from) / step + 1 + Clock.Tolerance, MaxFrames + 1);
    }

    /// <summary>Returns the number of the frame at this time. The first frame is number 1.</summary>
    static int GetFrame(double seconds) => 1 + (int)Math.Round(seconds / Clock.StepLength);

    /// <summary>Returns screenshots of these frames, which may repeat.</summary>
    static List<Pixels> Take(int[] frames)
    {
        var pictures = new List<Pixels>();
        for (int frame = 1; pictures.Count < frames.Length; frame++)
        {
            Frame.Run(Clock.StepLength);
            if (frame < frames[0] - Screenshot.DrawnFrames)
                continue;

            bool isWanted = frame == frames[pictures.Count];
            if (!isWanted && frame % Screenshot.FramesBetweenDraws != 0)
                continue;

            var picture = SceneRenderer.TakeScreenshot();
            while (pictures.Count < frames.Length && frame == frames[pictures.Count])
                pictures.Add(picture);
        }

        return pictures;
    }
}
