namespace Skelmoor.Engine;

/// <summary>
/// Shows a sequence of pictures on the <see cref="SpriteRenderer"/> of the same object, for doors, hatches and crows. Cut-out figures use
/// an <see cref="Animator"/> instead.
/// </summary>
public class FrameAnimation : Component, IFrame, IFixedStep
{
    IReadOnlyList<Sprite> pictures = [];
    float secondsEach = 1;
    float unspent;
    bool lastReached;

    /// <summary>Raised when one of the <see cref="EventPictures"/> is reached.</summary>
    public event Action? Event;

    /// <summary>Raised when the last picture is first reached after a start.</summary>
    public event Action? LastReached;

    public Updating Updating { get; set; } = Updating.FixedStep;

    /// <summary>Whether the animation loops; otherwise the last picture stays.</summary>
    public bool Loops { get; set; }

    /// <summary>
    /// Indices of the pictures that raise <see cref="Event"/>. The index after the last one means the return to the first.
    /// </summary>
    public IReadOnlyList<int> EventPictures { get; set; } = [];

    public bool Playing { get; set; }

    /// <summary>Index of the current picture.</summary>
    public int Shown { get; private set; }

    public bool Ended => !Loops && pictures.Count > 0 && Shown == pictures.Count - 1;

    /// <summary>The pictures in order. Setting them stops the animation at the first.</summary>
    public IReadOnlyList<Sprite> Pictures
    {
        get => pictures;
        set
        {
            pictures = value;
            Reset();
        }
    }

    public float SecondsEach
    {
        get => secondsEach;
        set => secondsEach = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A picture needs its time.");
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
        Shown = 0;
        unspent = 0;
        lastReached = false;
    }

    public void OnFrame()
    {
        if (Updating == Updating.Frame)
            Advance(Clock.Delta);
    }

    public void OnFixedStep()
    {
        if (Updating == Updating.FixedStep)
            Advance(Clock.Step);
    }

    public void Advance(float seconds)
    {
        if (!Playing || pictures.Count == 0)
            return;
        unspent += seconds;
        while (Playing && unspent >= secondsEach)
        {
            unspent -= secondsEach;
            Next();
        }
        Show();
    }

    void Next()
    {
        if (Ended && lastReached)
            return;
        int last = pictures.Count - 1;
        int reached = Shown + 1;
        // Set this before raising events, because a handler may restart the animation.
        Shown = Loops ? reached % pictures.Count : Math.Min(reached, last);
        if (!lastReached && reached >= last)
        {
            lastReached = true;
            Raise(LastReached);
        }
        for (int i = 0; i < EventPictures.Count; i++)
        {
            if (EventPictures[i] == reached)
                Raise(Event);
        }
    }

    static void Raise(Action? handler)
    {
        if (handler != null)
            Log.Guard(handler);
    }

    void Show()
    {
        if (pictures.Count > 0 && Object?.Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = pictures[Shown];
    }

    protected override void OnCreate() => Show();
}
