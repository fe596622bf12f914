namespace Skelmoor;

/// <summary>An amount that never jumps: the text beside it counts to the new one, swells, and shrinks back.</summary>
public sealed class CountingText : Component
{
    const float Seconds = 0.6f;
    const float Swollen = 1.2f;

    Sequence? counting;
    Vector2 usualScale;
    int amount;
    int shown;

    /// <summary>How the amount is written; in groups of three unless told otherwise.</summary>
    public Func<int, string> Format { get; init; } = value => FxMoneyFormatter.FormatMoney(value, showPlusSign: false);

    /// <summary>The amount to which the text counts.</summary>
    public int Amount
    {
        get => amount;
        set
        {
            if (amount == value)
                return;
            amount = value;
            Count();
        }
    }

    /// <summary>Shows an amount at once, as for a screen that opens.</summary>
    public void Set(int value)
    {
        TweenUtils.KillAndNull(ref counting);
        amount = value;
        Write(value);
    }

    protected override void OnCreate()
    {
        usualScale = Object.Scale;
        Write(amount);
    }

    protected override void OnDisable() => Set(amount);

    void Count()
    {
        if (!Running)
        {
            shown = amount;
            return;
        }
        TweenUtils.KillAndNull(ref counting);
        counting = new Sequence()
            .Append(Motion.To(() => shown, value => Write((int)value), amount, Seconds))
            .Join(Object.TweenScale(usualScale * Swollen, Seconds / 2).BackAndForth(2))
            .On(TweenClock.Unscaled).TiedTo(Object);
        counting.OnKill(() => Object.Scale = usualScale);
    }

    void Write(int value)
    {
        shown = value;
        if (Object?.Get<TextV2>() is { } text)
            text.Text = Format(value);
    }
}
