namespace Skelmoor;

/// <summary>Shows an amount in the text beside it. The text counts to each new one, and swells on the way.</summary>
public sealed class CountingText : Component
{
    const float Seconds = 0.5f;

    /// <summary>Half-way the text is larger by this share.</summary>
    const float Swell = 0.2f;

    Motion? counting;
    Vector2 usualScale;
    int amount;
    int shown;

    /// <summary>Raised for every number on the way.</summary>
    public event Action<int> Written = delegate { };

    /// <summary>How the amount is written; in groups of three unless told otherwise.</summary>
    public Func<int, string> Format { get; init; } = static value => FxMoneyFormatter.FormatMoney(value, showPlusSign: false);

    /// <summary>The amount that the text shows, or to which it counts.</summary>
    public int Amount
    {
        get => amount;
        set
        {
            if (amount == value)
                return;
            amount = value;
            if (!Running)
                return;
            if (Math.Abs((long)amount - shown) <= 1)
                Set(amount);
            else
                Count();
        }
    }

    /// <summary>Shows an amount at once, as when a screen opens.</summary>
    public void Set(int value)
    {
        TweenUtils.KillAndNull(ref counting);
        amount = value;
        if (Running)
            Write(value, swell: 0);
    }

    protected override void OnCreate() => usualScale = Object.Scale;

    protected override void OnEnable() => Set(amount);

    void Count()
    {
        TweenUtils.KillAndNull(ref counting);
        float done = 0;
        int start = shown;
        counting = Motion.To(() => done, Show, 1, Seconds).Eased(Ease.OutCubic).On(TweenClock.Unscaled).TiedTo(Object);

        void Show(float share)
        {
            done = share;
            int value = start + (int)(((double)amount - start) * share);
            Write(value, Swell * MathF.Sin(share * MathF.PI));
        }
    }

    void Write(int value, float swell)
    {
        shown = value;
        Written(value);
        if (Object.Get<TextV2>() is not { } text)
            return;
        Object.Scale = usualScale;
        // A caption that has become too long for its room shrinks here.
        text.Text = Format(value);
        Object.Scale *= 1 + swell;
    }
}
