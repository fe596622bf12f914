namespace Skelmoor.Engine;

/// <summary>
/// Shows a sequence of pictures on the <see cref="SpriteRenderer"/> of the same object, for doors, hatches and crows. Cut-out figures use
/// an <see cref="Animator"/> instead.
/// </summary>
public class FrameAnimation : Component, IFrameHandler, IFixedStepHandler
{
    IReadOnlyList<Sprite> sprites = [];
    float frameSeconds = 1;

    /// <summary>Seconds since the current picture appeared.</summary>
    float elapsed;

    /// <summary>Whether the last picture has been reached since the last start.</summary>
    bool hasReachedEnd;

    /// <summary>Raised when one of the <see cref="EventFrames"/> is reached.</summary>
    public event Action? Event;

    /// <summary>Raised when the last picture is first reached after a start.</summary>
    public event Action? LastFrameReached;

    public UpdateMode UpdateMode { get; set; } = UpdateMode.FixedStep;

    /// <summary>Whether the animation loops; otherwise the last picture stays.</summary>
    public bool Loop { get; set; }

    /// <summary>
    /// Indices of the pictures that raise <see cref="Event"/>. The index after the last one means the return to the first.
    /// </summary>
    public IReadOnlyList<int> EventFrames { get; set; } = [];

    public bool Playing { get; set; }

    /// <summary>Index of the current picture.</summary>
    public int FrameIndex { get; private set; }

    public bool Ended => !Loop && sprites.Count > 0 && FrameIndex == sprites.Count - 1;

    /// <summary>The pictures in order. Setting them stops the animation at the first.</summary>
    public IReadOnlyList<Sprite> Sprites
    {
        get => sprites;
        set
        {
            sprites = value;
            Reset();
        }
    }

    public float FrameSeconds
    {
        get => frameSeconds;
        set => frameSeconds = value > 0
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), "Incorrect frame seconds! " + value);
    }

    /// <summary>Stops and shows the first picture.</summary>
    public void Reset()
    {
        Rewind();
        Playing = false;
        Show();
    }

    /// <summary>Plays from the first picture.</summary>
    public void Restart()
    {
        Rewind();
        Playing = true;
    }

    void Rewind()
    {
        FrameIndex = 0;
        elapsed = 0;
        hasReachedEnd = false;
    }

    public void OnFrame()
    {
        if (UpdateMode == UpdateMode.Frame)
            Advance(Clock.DeltaTime);
    }

    public void OnFixedStep()
    {
        if (UpdateMode == UpdateMode.FixedStep)
            Advance(Clock.Step);
    }

    public void Advance(float seconds)
    {
        if (!Playing || sprites.Count == 0)
            return;

        elapsed += seconds;
        while (Playing && elapsed >= frameSeconds)
        {
            elapsed -= frameSeconds;
            Next();
        }

        Show();
    }

    void Next()
    {
        if (Ended && hasReachedEnd)
            return;

        int last = sprites.Count - 1;
        int reachedFrame = FrameIndex + 1;
        // Set this before raising events, because a handler may restart the animation.
        FrameIndex = Loop ? reachedFrame % sprites.Count : Math.Min(reachedFrame, last);

        if (!hasReachedEnd && reachedFrame >= last)
        {
            hasReachedEnd = true;
            Raise(LastFrameReached);
        }

        for (int i = 0; i < EventFrames.Count; i++)
        {
            if (EventFrames[i] == reachedFrame)
                Raise(Event);
        }
    }

    static void Raise(Action? handler)
    {
        if (handler != null)
            Log.SafeInvoke(handler);
    }

    void Show()
    {
        if (sprites.Count > 0 && Object?.Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = sprites[FrameIndex];
    }

    protected override void OnCreate() => Show();
}
