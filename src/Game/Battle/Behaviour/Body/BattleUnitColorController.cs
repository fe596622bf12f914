namespace Skelmoor;

/// <summary>Chooses a unit's tint in each fixed step: stunned, slowed or burnt. The first layer with a colour wins.</summary>
public sealed class BattleUnitColorController : Component, IFixedStepHandler
{
    const float FireTweenSeconds = 0.7f, HideSeconds = 3;

    /// <summary>The tint of a unit that has just begun to burn.</summary>
    public static readonly Color BurningInitialColor = Color.FromHex("25201848");

    /// <summary>The tint of a burning unit without health, transparent enough to recognise the unit.</summary>
    public static readonly Color BurningFullColor = BurningInitialColor.WithAlpha(0.6f);

    /// <summary>
    /// The tint of a unit that burns to ashes. The drawing shows through a little, or it would be lost against the road.
    /// </summary>
    public static readonly Color CharredColor = BurningInitialColor.WithAlpha(0.8f);

    const float BlinkSeconds = 0.13f;

    /// <summary>Minimum pause after a blink, so that the unit's own colours show most of the time.</summary>
    const float BlinkPauseSeconds = 0.4f;

    static readonly Color blinkColor = Color.FromHex("fff0c8").WithAlpha(0.7f);

    readonly BattleUnitColorLayerStunFreeze stunFreezeLayer = new();
    readonly BattleUnitColorLayerSlowFreeze slowFreezeLayer = new();
    Color currentMainColor = Colors.TransparentWhite;
    Tween? tweenFire;

    /// <summary>The fixed time at which the last blink ends.</summary>
    double blinkEndTime = double.MinValue;
    float blinkStrength;

    public BattleUnit Unit { get; private set; } = null!;

    /// <summary>The tint of a unit far back in a crowd. Any other tint replaces it.</summary>
    public Color CrowdTint { get; set; } = Color.Clear;

    /// <summary>The figure's material while it doesn't blink; null for the default.</summary>
    public Material? BaseMaterial { get; set; }

    /// <summary>The ashes of a burnt unit, which fade in place of the figure.</summary>
    public FigureRenderer? Ashes { get; set; }

    public void Init(BattleUnit unit) => Unit = unit;

    public void SetInitialMainColor(Color color) => SetMainColor(color);

    public Color GetMainColor() => currentMainColor;

    public void SetMainColor(Color color)
    {
        currentMainColor = color;
        UpdateColor();
    }

    public void OnFixedStep() => UpdateColor();

    /// <summary>Makes the unit blink after a hit, unless it has just blinked.</summary>
    /// <param name="strength">below 1 for a boss, which would make half the screen flicker</param>
    public void BlinkOnHit(float strength)
    {
        if (Clock.Fixed <= blinkEndTime + BlinkPauseSeconds)
            return;

        blinkEndTime = Clock.Fixed + BlinkSeconds;
        blinkStrength = strength;
    }

    public void UpdateColor()
    {
        if (!stunFreezeLayer.TryGetColor(out var color) && !slowFreezeLayer.TryGetColor(out color))
            color = currentMainColor;

        bool isTinted = color.A > 0;
        float light = (float)Math.Clamp((blinkEndTime - Clock.Fixed) / BlinkSeconds, 0, 1);
        if (light > 0 && !isTinted)
        {
            Unit.AnimatorSprite.Material = Material.Flash;
            Unit.AnimatorSprite.Mix = blinkColor.WithAlpha(blinkColor.A * blinkStrength * light);
            return;
        }

        Unit.AnimatorSprite.Material = BaseMaterial;
        Unit.AnimatorSprite.Mix = isTinted ? color : CrowdTint;
    }

    /// <summary>Darkens a burning unit as it loses health.</summary>
    public void UpdateFireColor(bool instant)
    {
        if (Unit.Behaviour is not CommonUnitBehaviour unit)
            return;

        tweenFire?.Kill();

        float lostHealth = 1 - unit.Creature.HealthPoints.CurrentInFraction;
        var burntColor = Color.Lerp(BurningInitialColor, BurningFullColor, lostHealth);
        if (instant)
            SetMainColor(burntColor);
        else
            tweenFire = Tweener.To(GetMainColor, SetMainColor, burntColor, FireTweenSeconds).LinkedTo(Object);
    }

    public void SetFreezeEffect(FreezeInfo.State state)
    {
        bool isAlive = Unit.Behaviour is { IsDead: false };
        if (isAlive && state.IsNonPushSlow)
            slowFreezeLayer.TurnOn();
        else
            slowFreezeLayer.FadeOff(currentMainColor);

        stunFreezeLayer.IsOn = isAlive && state.IsNonPushStun;
    }

    public void SetFireDisintegrationColor()
    {
        TurnOffAllLayers();
        tweenFire?.Kill();
        SetMainColor(CharredColor);
    }

    public void TurnOffAllLayers()
    {
        stunFreezeLayer.IsOn = false;
        slowFreezeLayer.IsOn = false;
    }

    /// <summary>Hides the unit's picture at once.</summary>
    public void InstantHide()
    {
        TurnOffAllLayers();
        Unit.AnimatorSprite.Visible = false;
    }

    /// <summary>Fades the whole unit out, or its ashes.</summary>
    public void Hide(Action complete)
    {
        TurnOffAllLayers();
        UpdateColor();
        // Fades as a single picture, so that the parts of the figure don't show through each other.
        Unit.AnimatorSprite.Freeze();

        var picture = Ashes ?? Unit.AnimatorSprite;
        picture.TweenAlpha(0, HideSeconds).On(TweenClock.Fixed).OnComplete(complete);
    }
}
