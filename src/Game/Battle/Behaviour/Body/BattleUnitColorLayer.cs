namespace Skelmoor;

/// <summary>Tints a unit while an effect lasts. The tint pulses in battle time.</summary>
public abstract class BattleUnitColorLayer
{
    /// <summary>Highest opacity, at which the drawing is still visible.</summary>
    protected const float MaxAlpha = 0.7f;

    double turnOnTime;
    bool isOn;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (value == isOn)
                return;

            isOn = value;
            IsFadingOff = false;
            turnOnTime = Clock.Fixed;
        }
    }

    /// <summary>Whether the colour is fading out. The layer is still on then.</summary>
    public bool IsFadingOff { get; protected set; }

    /// <returns>the position in a pulse of that length, from 0 to 1</returns>
    protected float GetPulsePhase(float seconds) => (float)((Clock.Fixed - turnOnTime) / seconds % 1);

    /// <returns>false to use the next layer</returns>
    public abstract bool TryGetColor(out Color color);
}

/// <summary>Blinks over stunned units.</summary>
public sealed class BattleUnitColorLayerStunFreeze : BattleUnitColorLayer
{
    const float EffectPeriodSeconds = 0.2f;

    public static readonly Color EffectColor = Color.FromHex("7cc4ee").WithAlpha(MaxAlpha - 0.15f);

    public override bool TryGetColor(out Color color)
    {
        color = EffectColor;
        return IsOn && GetPulsePhase(EffectPeriodSeconds) < 0.5f;
    }
}

/// <summary>Pulses over slowed units, and fades out at the end.</summary>
public sealed class BattleUnitColorLayerSlowFreeze : BattleUnitColorLayer
{
    const float EffectPeriodSeconds = 0.4f, FadeOffDurationSeconds = 0.2f;

    double fadeOffStartTime;
    Color fadeOffStartColor;
    Color fadeOffEndColor;

    public void TurnOn()
    {
        // A unit that is slowed again while the colour fades gets a new pulse.
        if (IsFadingOff)
            IsOn = false;

        IsOn = true;
    }

    public void FadeOff(Color targetColor)
    {
        if (!IsOn || IsFadingOff)
            return;

        fadeOffStartTime = Clock.Fixed;
        fadeOffStartColor = GetPulseColor();
        fadeOffEndColor = targetColor;
        IsFadingOff = true;
    }

    public override bool TryGetColor(out Color color)
    {
        color = IsFadingOff ? ContinueFade() : GetPulseColor();
        // ContinueFade has turned the layer off if the colour is gone.
        return IsOn;
    }

    Color GetPulseColor()
    {
        // Rises from 0 to 1 in the first half of the pulse, and falls again in the second.
        float share = 1 - 2 * MathF.Abs(GetPulsePhase(EffectPeriodSeconds) - 0.5f);
        var color = Color.Lerp(Colors.SlowFreezeEffectColorMin, Colors.SlowFreezeEffectColorMax, share);
        return color.WithAlpha(color.A * MaxAlpha);
    }

    Color ContinueFade()
    {
        float progress = (float)(Clock.Fixed - fadeOffStartTime) / FadeOffDurationSeconds;
        if (progress >= 1)
            IsOn = false;

        return Color.Lerp(fadeOffStartColor, fadeOffEndColor, Math.Min(progress, 1));
    }
}
