namespace Skelmoor.Engine;

/// <summary>Easing of a movement: "in" starts slowly, "out" ends slowly.</summary>
public enum Ease
{
    /// <summary>The default, <see cref="OutQuad"/>.</summary>
    Unset,
    Linear,

    // In groups of three: Easing.Evaluate derives shape and direction from the number.
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    /// <summary>With this strength, "back" overshoots the target by a tenth of the distance.</summary>
    public const float DefaultOvershoot = 1.70158f;

    /// <summary>Returns the progress of the movement, which is exactly 0 and 1 at the ends.</summary>
    /// <param name="progress">elapsed share of the time, from 0 to 1</param>
    /// <param name="overshoot">how strongly "back" overshoots the target; 0 is not at all</param>
    public static float Evaluate(this Ease ease, float progress, float overshoot = DefaultOvershoot)
    {
        if (progress is <= 0 or >= 1 || ease == Ease.Linear)
            return Math.Clamp(progress, 0, 1);

        if (ease == Ease.Unset)
            ease = Ease.OutQuad;

        var (shape, direction) = Math.DivRem(ease - Ease.InSine, 3);
        var easeIn = Ease.InSine + shape * 3;
        return direction switch
        {
            0 => In(easeIn, progress, overshoot),
            1 => 1 - In(easeIn, 1 - progress, overshoot),
            _ when progress < 0.5f => In(easeIn, progress * 2, overshoot) / 2,
            _ => 1 - In(easeIn, 2 - progress * 2, overshoot) / 2,
        };
    }

    static float In(Ease shape, float t, float overshoot) => shape switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => MathF.Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
        Ease.InBack => t * t * ((overshoot + 1) * t - overshoot),
        Ease.InBounce => 1 - OutBounce(1 - t),
        // Elastic: three and a third oscillations, which double in size with every tenth of the time.
        _ => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * (2 * MathF.PI / 0.3f)),
    };

    /// <summary>Falls to 1 and bounces three times, each bounce half as long as the last.</summary>
    static float OutBounce(float t)
    {
        // Scaled so that the fall takes 1, and the bounces take 1, 0.5 and 0.25.
        t *= 2.75f;
        var (center, halfLength) = t switch
        {
            < 1 => (0, 1),
            < 2 => (1.5f, 0.5f),
            < 2.5f => (2.25f, 0.25f),
            _ => (2.625f, 0.125f),
        };
        return 1 - halfLength * halfLength + (t - center) * (t - center);
    }
}
