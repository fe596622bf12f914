using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A stripe of light that repeatedly crosses a button or bar, at the same speed on all widths.</summary>
public sealed class GreenGlow : Component
{
    Tween? tweenerGlow;
    RoutineHandle? coBeginMoving;
    float velocity;

    /// <summary>Clips the stripe to the glow's rectangle.</summary>
    public ClipRect? MaskGlow { get; init; }

    public required Image ImageGlow { get; init; }

    /// <summary>Minimum distance that the stripe travels, even on narrower elements.</summary>
    public float BaseDistance { get; init; } = 32;

    /// <summary>Seconds in which it travels that distance.</summary>
    public float BaseDistanceSeconds { get; init; } = 0.8f;

    float StripeWidth => ImageGlow.Rect.Size.X;

    string FpsKey => $"{nameof(GreenGlow)}_{nameof(CoBeginMoving)}_{GetHashCode()}";

    public Colors.CommonEnum Color
    {
        set => ImageGlow.Sprite = value switch
        {
            Colors.CommonEnum.Green => GreenButtonResources.SpriteGlowGreen,
            Colors.CommonEnum.Yellow => GreenButtonResources.SpriteGlowYellow,
            _ => throw new ArgumentException("Unexpected color: " + value),
        };
    }

    protected override void OnCreate()
    {
        SetStripeVisible(false);
        velocity = (BaseDistance + StripeWidth) / BaseDistanceSeconds;
    }

    protected override void OnEnable() => coBeginMoving = this.RunRoutineOnSceneObject(CoBeginMoving());

    protected override void OnDisable() => StopGlow();

    /// <summary>Restarts a moving stripe after the width has changed.</summary>
    public void RefreshWidth()
    {
        if (tweenerGlow == null)
            return;

        StopGlow();
        coBeginMoving = this.RunRoutineOnSceneObject(CoBeginMoving());
    }

    public void StopGlow()
    {
        SetStripeVisible(false);
        TweenUtils.KillAndNull(ref tweenerGlow);
        Timing.KillAndNull(ref coBeginMoving);
    }

    void SetStripeVisible(bool isVisible)
    {
        if (MaskGlow != null)
            MaskGlow.Enabled = isVisible;

        ImageGlow.Object.Active = isVisible;
    }

    IEnumerator<float> CoBeginMoving()
    {
        // The width is 0 until the first layout.
        while (Object.Rect.Size.X <= 0)
            yield return Timing.WaitForFrame;

        SetStripeVisible(true);

        var stripe = ImageGlow.Object;
        stripe.Position = stripe.Position with { X = 0 };

        if (tweenerGlow != null)
            throw new InvalidOperationException("The stripe is already moving.");

        float distance = Math.Max(Object.Rect.Size.X, BaseDistance) + StripeWidth;
        string key = FpsKey;
        FpsManager.Instance.PushHighFps(key);
        tweenerGlow = stripe.TweenX(distance, distance / velocity).WithEase(Ease.Linear).WithLoops()
            .OnKill(() => FpsManager.Instance.PopFps(key));
        coBeginMoving = null;
    }
}
