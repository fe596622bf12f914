namespace Skelmoor;

/// <summary>Calculates how fast a unit walks and how fast its clips play.</summary>
public sealed class CreatureSpeed
{
    /// <summary>Units per second for each point of speed that a card shows.</summary>
    const int UnitsPerVisualPoint = 5;
    const int MinSpeed = 10;
    const float StormSlowdown = 0.3f;
    const float StormSpeedUp = 0.7f;

    readonly List<float> customSpeedMultipliers = [];
    Tween? speedUpByStormTween;

    // Added to the base speed: a random variation, and what a special power gives.
    float randomSpeedDelta;
    float customMoverDelta;

    // Factors on the walking speed. Frost also slows the clips.
    float customMoverMult = 1;
    float freezeMult = 1;

    public event Action ValueChanged = delegate { };

    /// <summary>In units per second along the road.</summary>
    public float MoverSpeed { get; private set; }

    /// <summary>The walking speed without frost, in units per second.</summary>
    public float AnimatorMovePPS { get; private set; }

    /// <summary>
    /// The speed for the steps of the move clip. As <see cref="AnimatorSpeed"/> also applies to them, it excludes the factor on all clips:
    /// otherwise a furious unit's feet would slide.
    /// </summary>
    public float StepSpeed { get; private set; }

    /// <summary>Speed factor of all clips.</summary>
    public float AnimatorSpeed { get; private set; }

    /// <summary>Speed factor of the storm: below 1 against it, above 1 with it.</summary>
    public float SpdMultByStorm { get; private set; } = 1;
    public float DefaultSpeed { get; private set; }

    /// <summary>A factor on the walking speed that doesn't affect the clip.</summary>
    public float CustomMoverMult => customMoverMult;

    /// <summary>Replaces the default speed, unless null.</summary>
    public float? CustomSpeed { get; private set; }

    /// <summary>Converts the speed that a card shows to units per second.</summary>
    public static float MoveSpeedVisualToBattle(int moveSpeedVisual) => UnitsPerVisualPoint * moveSpeedVisual;

    public void SetDefaultSpeed(CreatureTemplate template, UnitUpgradeManager.BonusBattle bonus)
    {
        int visualSpeed = template.MoveSpeedVisual + bonus.MoveSpeedVisual;
        DefaultSpeed = MoveSpeedVisualToBattle(visualSpeed);

        bool walks = template.MoveSpeedVisual != 0 || bonus.MoveSpeedVisual != 0;
        if (walks && DefaultSpeed < MinSpeed)
        {
            Log.Warning(
                $"Min speed for {template.UnitId}; {template.MoveSpeedVisual}+{bonus.MoveSpeedVisual} is invalid. Min value is {MinSpeed}");
            DefaultSpeed = MinSpeed;
        }

        CalculateValue();
    }

    public void SetRandomSpeedDelta(float delta)
    {
        randomSpeedDelta = delta;
        CalculateValue();
    }

    /// <summary>Sets what a special power adds to the default speed.</summary>
    public void SetCustomMoverDelta(float delta)
    {
        customMoverDelta = delta;
        CalculateValue();
    }

    /// <summary>Sets a factor on the walking speed that doesn't affect the clip.</summary>
    public void SetCustomMoverMult(float mult)
    {
        customMoverMult = mult;
        CalculateValue();
    }

    public void SetFreezeMult(float mult)
    {
        freezeMult = mult;
        CalculateValue();
    }

    public void SetCustomSpeed(float? speed)
    {
        CustomSpeed = speed;
        CalculateValue();
    }

    /// <summary>Adds a factor on the speed of all clips. The walking speed stays the same.</summary>
    public void AddCustomSpeedMultiplier(float multiplier)
    {
        customSpeedMultipliers.Add(multiplier);
        CalculateValue();
    }

    public void RemoveCustomSpeedMultiplier(float multiplier)
    {
        customSpeedMultipliers.Remove(multiplier);
        CalculateValue();
    }

    /// <summary>Slows down a unit that walks against the storm, which comes from the right.</summary>
    public void TrySlowdownByStorm(int moveDirectionX, PushInfo pushInfo)
    {
        if (moveDirectionX <= 0)
            return;

        KillStormTween();
        SetStormMult(1 - pushInfo.ApplyResistTo(StormSlowdown, GameController.Instance.Dice));
    }

    public void SpeedUpByStorm(PushInfo pushInfo)
    {
        KillStormTween();

        float gain = pushInfo.ApplyResistTo(StormSpeedUp, GameController.Instance.Dice);
        if (gain <= 0)
            return;

        // The more the unit gains, the longer this takes: the gain is also the number of seconds.
        float seconds = gain;
        speedUpByStormTween = Tweener.To(() => SpdMultByStorm, SetStormMult, 1 + gain, seconds).On(TweenClock.Fixed)
            .OnKill(() => speedUpByStormTween = null);
    }

    public void KillStormTween() => speedUpByStormTween?.Kill();

    public void ResetStormMult()
    {
        KillStormTween();
        SetStormMult(1);
    }

    void SetStormMult(float mult)
    {
        SpdMultByStorm = mult;
        CalculateValue();
    }

    /// <summary>Updates all speeds. A unit whose base speed is 0 never moves.</summary>
    public void CalculateValue()
    {
        float speed = CustomSpeed ?? DefaultSpeed;
        if (speed != 0)
            speed += randomSpeedDelta + customMoverDelta;

        float clipFactor = 1;
        foreach (float multiplier in customSpeedMultipliers)
            clipFactor *= multiplier;

        AnimatorMovePPS = speed * SpdMultByStorm;
        MoverSpeed = AnimatorMovePPS * freezeMult * customMoverMult;
        AnimatorSpeed = clipFactor * freezeMult;
        StepSpeed = clipFactor > 0 ? AnimatorMovePPS / clipFactor : 0;
        ValueChanged();
    }
}
