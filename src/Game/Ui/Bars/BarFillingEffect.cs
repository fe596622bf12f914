namespace Skelmoor;

/// <summary>
/// Animates a <see cref="FillBar"/> to a new value, with a blink. A bar that may only rise fills up and restarts from empty, as XP do at a
/// new rank.
/// </summary>
public sealed class BarFillingEffect : Component
{
    /// <summary>Units by which the fill grows during the blink.</summary>
    const float AnimateHeight = 1;

    /// <summary>Tolerance for rounding errors, which mustn't send a bar around once more.</summary>
    const float Tolerance = 1e-5f;

    Sequence? currentSequence;
    Color defaultColor;
    float defaultSize;
    bool inited;

    /// <summary>Whether no value has been set yet, so that the next one is shown without animation.</summary>
    bool firstTimeSet = true;

    bool canIncrease = true, canDecrease = true;
    float lastValue;

    /// <summary>Number of full bars that the running animation has passed.</summary>
    int overflow;

    public required FillBar Target { get; init; }

    /// <summary>Colour blended over the fill by its opacity.</summary>
    public Color BlinkColor { get; init; } = Color.FromHex("fffbe6b0");

    /// <summary>Duration of the movement, and then of the fading blink, in seconds.</summary>
    public float AnimationDuration { get; init; } = 0.1f;

    /// <summary>The filled share, plus the full bars before it. At a whole number the bar is full.</summary>
    public float Value
    {
        get => Target.Value + overflow;
        set
        {
            overflow = (int)value;
            bool isExactlyFull = overflow > 0 && value == overflow;
            if (isExactlyFull)
                overflow--;

            Target.Value = value - overflow;
        }
    }

    float Height
    {
        get => Target.Fill.Rect.SizeDelta.Y;
        set => Target.Fill.Rect.SizeDelta = Target.Fill.Rect.SizeDelta with { Y = value };
    }

    protected override void OnCreate() => Init();

    protected override void OnDestroy() => TweenUtils.KillAndNull(ref currentSequence);

    /// <summary>Saves the fill's normal look.</summary>
    public void Init()
    {
        if (inited)
            return;

        inited = true;
        defaultColor = Target.Fill.Mix;
        defaultSize = Height;
    }

    /// <summary>Sets in which directions the bar can move. It reaches other values by wrapping round.</summary>
    public void RestrictMovement(bool canDecrease, bool canIncrease)
    {
        this.canDecrease = canDecrease;
        this.canIncrease = canIncrease;
    }

    /// <summary>Animates to this value. The first value is shown immediately.</summary>
    public void SetValue(float value)
    {
        Init();
        lastValue = value;

        if (firstTimeSet)
        {
            firstTimeSet = false;
            Value = value;
            return;
        }

        TweenUtils.KillAndNull(ref currentSequence);

        float target = value + overflow + GetOverflowChange(value);
        Target.Fill.Mix = BlinkColor;
        Height = defaultSize + AnimateHeight;

        // In unscaled time, because fuel is also spent during a pause.
        currentSequence = new Sequence()
            .Append(Tweener.To(() => Height, height => Height = height, defaultSize, AnimationDuration).WithEase(Ease.Linear))
            .Join(Tweener.To(() => Value, share => Value = share, target, AnimationDuration))
            .Append(Tweener.To(() => Target.Fill.Mix, mix => Target.Fill.Mix = mix, defaultColor, AnimationDuration))
            .On(TweenClock.Unscaled).OnComplete(ApplyDefaultValues);
    }

    /// <summary>
    /// Returns 1 if the bar may only rise but the value is lower, so that the bar first has to fill up and restart from empty; -1 in the
    /// opposite case.
    /// </summary>
    int GetOverflowChange(float value)
    {
        bool isLower = value + Tolerance < Target.Value;
        bool isHigher = value - Tolerance > Target.Value;
        if (isLower && !canDecrease)
            return 1;
        if (isHigher && !canIncrease)
            return -1;

        return 0;
    }

    /// <summary>Shows this value immediately.</summary>
    public void SetDirectValue(float value)
    {
        Init();
        TweenUtils.KillAndNull(ref currentSequence);
        lastValue = value;
        ApplyDefaultValues();
    }

    /// <summary>Shows the last value and the fill's normal look. Doesn't stop a running animation.</summary>
    public void ApplyDefaultValues()
    {
        overflow = 0;
        Target.Value = lastValue;
        Target.Fill.Mix = defaultColor;
        Height = defaultSize;
    }
}
