namespace Skelmoor;

/// <summary>Shows an amount in the text on the same object. Changes are counted up or down while the text swells.</summary>
public sealed class CountingText : Component
{
    const float Seconds = 0.5f;

    /// <summary>How much larger the text is halfway, as a share of its size.</summary>
    const float Swell = 0.2f;

    Tweener? countTween;
    Vector2 defaultScale;
    int amount;
    int shownNumber;

    /// <summary>Raised for each number shown while counting.</summary>
    public event Action<int> NumberShown = delegate { };

    /// <summary>Formats the amount; by default in groups of three digits.</summary>
    public Func<int, string> Format { get; init; } = value => FxMoneyFormatter.FormatMoney(value, showPlusSign: false);

    /// <summary>The shown amount, or the one being counted to.</summary>
    public int Amount
    {
        get => amount;
        set
        {
            if (amount == value)
                return;

            amount = value;
            if (!IsActiveInScene)
                return;

            if (Math.Abs((long)amount - shownNumber) <= 1)
                Set(amount);
            else
                Count();
        }
    }

    /// <summary>Shows an amount without counting, for example when a screen opens.</summary>
    public void Set(int value)
    {
        TweenUtils.KillAndNull(ref countTween);
        amount = value;
        if (IsActiveInScene)
            ShowNumber(value, swell: 0);
    }

    protected override void OnCreate() => defaultScale = Object.Scale;

    protected override void OnEnable() => Set(amount);

    void Count()
    {
        TweenUtils.KillAndNull(ref countTween);

        int start = shownNumber;
        countTween = Tweener.FromTo(0, 1, Show, Seconds).WithEase(Ease.OutCubic).On(TweenClock.Unscaled).LinkedTo(Object);

        void Show(float share)
        {
            int value = start + (int)(((double)amount - start) * share);
            ShowNumber(value, Swell * MathF.Sin(share * MathF.PI));
        }
    }

    void ShowNumber(int value, float swell)
    {
        shownNumber = value;
        NumberShown(value);

        if (Object.Get<TextV2>() is not { } text)
            return;

        Object.Scale = defaultScale;
        // The value is negative while icons are still bringing what the player has already spent.
        string number = Format(Math.Max(0, value));
        // Setting the text also shrinks a caption that has become too long.
        text.Text = number;
        Object.Scale *= 1 + swell;
    }
}
