namespace Skelmoor.Workbench;

/// <summary>Watches the game frame by frame, and remembers the second with the most flashes.</summary>
sealed class FlashRecorder
{
    /// <summary>The size of the pictures. Flashes that fill a quarter of the view can be seen at any size.</summary>
    public const int Width = 432, Height = 240;

    /// <summary>One of so many frames is drawn, to save time.</summary>
    const int FramesPerPicture = 2;

    /// <summary>Number of pictures that show the second with the most flashes, and how they are arranged.</summary>
    const int KeptPictures = SwingCounter.ValuesPerSecond / 2, Columns = 5, Gap = 2;

    readonly FlashMeter meter = new();
    readonly Random random = new(Seed: 0);
    readonly Queue<Pixels> lastSecond = [];
    Pixels[] worstSecond = [];
    int frames, pictures;

    /// <summary>How many frames to wait until the next one is drawn.</summary>
    int framesToPicture;

    /// <summary>The most flashes within a second.</summary>
    public double MostFlashes { get; private set; }

    /// <summary>When that second ended, in seconds after the first frame.</summary>
    public double MostFlashesTime { get; private set; }

    public void AddFrame()
    {
        // A random one, because something that changes with every frame would otherwise look the same in all pictures.
        if (frames % FramesPerPicture == 0)
            framesToPicture = random.Next(FramesPerPicture);

        frames++;
        if (framesToPicture-- == 0)
            AddPicture();
    }

    void AddPicture()
    {
        // the player may have resized the window
        Screen.Fit(Width, Height);

        var picture = SceneRenderer.TakeScreenshot();
        pictures++;
        if (pictures % (SwingCounter.ValuesPerSecond / KeptPictures) == 0)
            lastSecond.Enqueue(picture);
        if (lastSecond.Count > KeptPictures)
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
