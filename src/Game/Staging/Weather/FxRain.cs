using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The lightning of a rainy battle. In one of a hundred battles it strikes a unit, so it uses the battle's random numbers and fixed steps.
/// The other part of this class shows drops, puddles and flashes.
/// </summary>
public sealed partial class FxRain : Component
{
    public enum LightningTypes { None, Strong, Weak, StrongThenWeak }

    const int NoStrike = -1;
    const float MinPauseSeconds = 15, MaxPauseSeconds = 25;

    /// <summary>Seconds from the start of a strong flash to its brightest moment.</summary>
    const float StrikeDelaySeconds = 0.23f;

    static readonly LightningTypes[] kinds = [LightningTypes.Strong, LightningTypes.Weak, LightningTypes.StrongThenWeak];

    /// <summary>
    /// How many strong flashes come before the one that strikes a unit; <see cref="NoStrike"/> if none will, or after it has.
    /// </summary>
    int lightningsBeforeStrike = NoStrike;

    LightningTypes prevLightning;

    /// <summary>When the next flash comes, in fixed-step time.</summary>
    double nextLightningTime;

    public event Action<LightningTypes> Lightning = delegate { };

    static Dice Dice => GameController.Instance.Dice;

    protected override void OnEnable() => this.RunRoutineOnSceneObject(CoLightnings(), Segment.FixedStep);

    IEnumerator<float> CoLightnings()
    {
        // One battle in a hundred, or every one with a developer's setting.
        if (Dice.Percent() == 0 || Settings.Instance.LocalSave.DebugTestRareRandom)
            lightningsBeforeStrike = Dice.Next(1, 3);

        SetNextLightingTime();
        while (true)
        {
            while (!Clock.HasReached(nextLightningTime))
                yield return Timing.WaitForSeconds((float)(nextLightningTime - Clock.Fixed));

            PerformLighting();
        }
    }

    void SetNextLightingTime() => nextLightningTime = Clock.Fixed + Dice.Range(MinPauseSeconds, MaxPauseSeconds);

    /// <summary>Starts a flash of a different kind than the last one, and puts off the next.</summary>
    public void PerformLighting()
    {
        LightningTypes[] otherKinds = [.. kinds.Where(it => it != prevLightning)];
        prevLightning = Dice.Pick(otherKinds);
        if (prevLightning != LightningTypes.Weak)
            Timing.CallDelayed(StrikeDelaySeconds, TryMakeLightningStrike, Object, Segment.FixedStep);

        Lightning(prevLightning);
        SetNextLightingTime();
    }

    /// <summary>Strikes a unit if this flash is meant to. If nobody is on the road, the next strong one tries again.</summary>
    void TryMakeLightningStrike()
    {
        if (lightningsBeforeStrike == NoStrike)
            return;

        if (lightningsBeforeStrike > 0)
        {
            lightningsBeforeStrike--;
            return;
        }

        var battle = GameController.Instance;
        CommonUnitBehaviour[] fighters = [.. battle.UnitRegister.Units.OfType<CommonUnitBehaviour>()];
        if (fighters.Length == 0)
            return;

        var victim = Dice.Pick(fighters);
        battle.BattleEffects.fxLightingSpawner.DoLightStikeByXYZ(victim.XYZ, victim.BattleUnit.AudioSource);
        lightningsBeforeStrike = NoStrike;
    }
}
