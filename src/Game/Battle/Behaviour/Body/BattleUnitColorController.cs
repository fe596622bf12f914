namespace Skelmoor;

/// <summary>
/// Decides in each fixed step in which single colour somebody is tinted: stunned, slowed, burnt. The first layer that has one wins.
/// </summary>
public sealed class BattleUnitColorController : Component, IFixedStep
{
    const float FireTweenSeconds = 0.7f, HideSeconds = 3;

    /// <summary>Somebody has begun to burn.</summary>
    public static readonly Color BurningInitialColor = Color.FromHex("25201880");

    /// <summary>Nothing is left to burn. A little of the picture still shows.</summary>
    public static readonly Color BurntColor = BurningInitialColor.WithAlpha(0.85f);

    const float HitSeconds = 0.07f;

    static readonly Color hitColor = Color.White.WithAlpha(0.7f);
    static readonly Color untinted = Color.White.WithAlpha(0);

    readonly BattleUnitColorLayerStunFreeze stunFreezeLayer = new();
    readonly BattleUnitColorLayerSlowFreeze slowFreezeLayer = new();
    Color currentMainColor = untinted;
    Tween? tweenFire;
    double hitUntil;

    public BattleUnit Unit { get; private set; } = null!;

    public void Init(BattleUnit unit) => Unit = unit;

    public void SetInitialMainColor(Color color) => SetMainColor(color);

    public Color GetMainColor() => currentMainColor;

    public void SetMainColor(Color color)
    {
        currentMainColor = color;
        UpdateColor();
    }

    public void OnFixedStep() => UpdateColor();

    /// <summary>Something has struck him: he flashes white.</summary>
    public void BlinkOnHit() => hitUntil = Clock.Fixed + HitSeconds;

    public void UpdateColor()
    {
        if (!stunFreezeLayer.TryGetColor(out var color) && !slowFreezeLayer.TryGetColor(out color))
            color = currentMainColor;
        Unit.Sprite.Mix = Clock.Fixed < hitUntil ? hitColor : color;
    }

    /// <summary>The less health he has left, the darker he is.</summary>
    public void UpdateFireColor(bool instant)
    {
        if (Unit.Behaviour is not CommonUnitBehaviour { Creature.HealthPoints: var health })
            return;
        tweenFire?.Kill();
        var burnt = Color.Lerp(BurningInitialColor, BurntColor, 1 - health.CurrentInFraction);
        if (instant)
            SetMainColor(burnt);
        else
            tweenFire = Motion.To(GetMainColor, SetMainColor, burnt, FireTweenSeconds).TiedTo(Object);
    }

    public void SetFreezeEffect(FreezeInfo.State state)
    {
        bool isAlive = Unit.Behaviour is { IsDead: false };
        slowFreezeLayer.Follow(isAlive && state.IsNonPushSlow, currentMainColor);
        stunFreezeLayer.IsOn = isAlive && state.IsNonPushStun;
    }

    /// <summary>He burns to ashes.</summary>
    public void SetFireDisintegrationColor()
    {
        TurnOffAllLayers();
        tweenFire?.Kill();
        SetMainColor(BurntColor);
    }

    public void TurnOffAllLayers()
    {
        stunFreezeLayer.IsOn = false;
        slowFreezeLayer.IsOn = false;
    }

    /// <summary>Nothing of him is seen any more.</summary>
    public void InstantHide() => Unit.Sprite.Visible = false;

    /// <summary>He fades as a whole.</summary>
    /// <returns>the seconds that it takes</returns>
    public float Hide()
    {
        TurnOffAllLayers();
        UpdateColor();
        Unit.Sprite.Freeze();
        Unit.Sprite.TweenAlpha(0, HideSeconds);
        return HideSeconds;
    }
}
