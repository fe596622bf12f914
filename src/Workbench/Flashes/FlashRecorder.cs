namespace Skelmoor.Workbench;

/// <summary>Watches the game frame by frame, and remembers the second with the most flashes.</summary>
sealed class FlashRecorder
{
    /// <summary>The size of the pictures. Flashes that fill a quarter of the view can be seen at any size.</summary>
    public const int Width = 432, Height = 240;

    /// <summary>Of the frames in a second, every fourth is kept, which shows flashes that are slow enough to be seen.</summary>
    const int KeptFrames = 15, FramesPerKeptFrame = SwingCounter.FramesPerSecond / KeptFrames;

    const int Columns = 5, Gap = 2;

    readonly FlashMeter meter = new();
    readonly Queue<Pixels> lastSecond = [];
    Pixels[] worstSecond = [];
    int frames;

    /// <summary>The most flashes within a second.</summary>
    public double MostFlashes { get; private set; }

    /// <summary>When that second ended, in seconds after the first frame.</summary>
    public double MostFlashesTime { get; private set; }

    public void AddFrame()
    {
        // the player may have resized the window
        Screen.Fit(Width, Height);

        var picture = SceneRenderer.TakeScreenshot();
        frames++;
        if (frames % FramesPerKeptFrame == 0)
            lastSecond.Enqueue(picture);
        if (lastSecond.Count > KeptFrames)
            lastSecond.Dequeue();

        double flashes = meter.Add(picture);
        if (flashes <= MostFlashes)
            return;

        MostFlashes = flashes;
        MostFlashesTime = frames * Clock.StepLength;
        worstSecond = [.. lastSecond];
    }

    /// <summary>Saves pictures of the second with the most flashes, side by side.</summary>
    public void Save(string file)
    {
        if (worstSecond.Length > 0)
            Pixels.Combine(worstSecond, Columns, Gap).Save(file);
    }
}
