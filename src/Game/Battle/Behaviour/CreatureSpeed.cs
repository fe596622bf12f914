namespace Skelmoor;

/// <summary>Works out how fast somebody walks and how fast his clips play from all that drives and hinders him.</summary>
public sealed class CreatureSpeed
{
    const int UnitsPerVisualPoint = 5;
    const int LeastSpeed = 10;
    const float StormSlowdown = 0.3f;
    const float StormSpeedUp = 0.7f;

    readonly List<float> customSpeedMultipliers = [];
    Tween? speedUpByStormTween;
    float randomSpeedDelta;
    float customMoverDelta;
    float customMoverMult = 1;
    float freezeMult = 1;

    public event Action ValueChanged = delegate { };

    /// <summary>Units a second along the road.</summary>
    public float MoverSpeed { get; private set; }

    /// <summary>To which his steps keep pace.</summary>
    public float AnimatorMovePPS { get; private set; }

    /// <summary>A factor on all clips.</summary>
    public float AnimatorSpeed { get; private set; }
    public float SpdMultByStorm { get; private set; } = 1;
    public float DefaultSpeed { get; private set; }

    /// <summary>See <see cref="SetCustomMoverMult"/>.</summary>
    public float CustomMoverMult => customMoverMult;

    /// <summary>Stands in for the default while there is one.</summary>
    public float? CustomSpeed { get; private set; }

    public static float MoveSpeedVisualToBattle(int moveSpeedVisual) => UnitsPerVisualPoint * moveSpeedVisual;

    public void SetDefaultSpeed(CreatureTemplate template, UnitUpgradeManager.BonusBattle bonus)
    {
        int visual = template.MoveSpeedVisual + bonus.MoveSpeedVisual;
        DefaultSpeed = MoveSpeedVisualToBattle(visual);
        bool walks = template.MoveSpeedVisual != 0 || bonus.MoveSpeedVisual != 0;
        if (walks && DefaultSpeed < LeastSpeed)
        {
            Log.Warning($"Min speed for {template.UnitId}; {template.MoveSpeedVisual}+{bonus.MoveSpeedVisual} is invalid. Min value is {LeastSpeed}");
            DefaultSpeed = LeastSpeed;
        }
        CalculateValue();
    }

    public void SetRandomSpeedDelta(float delta)
    {
        randomSpeedDelta = delta;
        CalculateValue();
    }

    public void SetCustomMoverDelta(float delta)
    {
        customMoverDelta = delta;
        CalculateValue();
    }

    /// <summary>Only the way gets shorter or longer, the steps stay.</summary>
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

    /// <summary>Only the clips play faster.</summary>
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

    /// <summary>The storm comes from the right.</summary>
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
        speedUpByStormTween = Motion.To(() => SpdMultByStorm, SetStormMult, 1 + gain, gain).On(TweenClock.Fixed)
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

    /// <summary>Who never moves stays where he is, whatever drives him.</summary>
    public void CalculateValue()
    {
        float speed = CustomSpeed ?? DefaultSpeed;
        if (speed != 0)
            speed += randomSpeedDelta + customMoverDelta;
        float clips = 1;
        foreach (float multiplier in customSpeedMultipliers)
            clips *= multiplier;
        AnimatorMovePPS = speed * SpdMultByStorm;
        MoverSpeed = AnimatorMovePPS * freezeMult * customMoverMult;
        AnimatorSpeed = clips * freezeMult;
        ValueChanged();
    }
}
