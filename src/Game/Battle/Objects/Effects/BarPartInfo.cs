namespace Skelmoor;

/// <summary>One segment of a bar, filled in proportion to its points. It flashes white and shrinks or grows when they change.</summary>
/// <param name="logicalType">which of the points it shows: the health or the shield</param>
sealed class BarPartInfo(HealthPoints hp, HealthPoints.ValueType logicalType, float maxSize, Color color)
{
    const float ResizeSeconds = 0.1f, FadeSeconds = 0.1f;

    Sequence? tween;

    public HealthPoints HP => hp;
    public float MaxSize => maxSize;
    public bool IsEmpty => hp.GetCurrentValue(logicalType) == 0;
    public bool IsMax => hp.GetCurrentValue(logicalType) == hp.GetMaxValue(logicalType);

    /// <summary>The filled width, in units.</summary>
    public float Width { get; private set; }

    /// <summary>How white the segment is: 1 at the start of a flash.</summary>
    public float Flash { get; private set; }

    /// <summary>How many units taller than normal the segment is.</summary>
    public float ExtraHeight { get; private set; }
    public Color DefaultColor { get; set; } = color;

    public void RefreshBarPart(bool animate)
    {
        float width = hp.GetCurrentInFraction(logicalType) * maxSize;
        StopFlash();

        if (!animate || width == Width)
        {
            Width = width;
            return;
        }

        Flash = 1;
        ExtraHeight = 1;
        tween = new Sequence()
            .Append(Tweener.To(() => Width, value => Width = value, width, ResizeSeconds).WithEase(Ease.Linear))
            .Join(Tweener.To(() => ExtraHeight, value => ExtraHeight = value, 0, ResizeSeconds).WithEase(Ease.Linear))
            .Append(Tweener.To(() => Flash, value => Flash = value, 0, FadeSeconds))
            .OnKill(() => tween = null);
    }

    public void StopFlash()
    {
        tween?.Kill();
        Flash = 0;
        ExtraHeight = 0;
    }
}
