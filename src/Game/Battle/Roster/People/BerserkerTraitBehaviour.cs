using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Makes a badly hurt unit furious: it runs and strikes faster, and says so, until it is healed or dead.</summary>
public sealed class BerserkerTraitBehaviour : Component
{
    const float FuryThreshold = 0.5f;
    const float ShoutIntervalSeconds = 3;

    CommonHumanBehaviour human = null!;
    RoutineHandle? shoutRoutine;
    bool isFurious;

    /// <summary>Speed factor of a furious unit. A missing number counts as 1, because at 0 the unit would never move again.</summary>
    static float SpeedFactor
    {
        get
        {
            float boost = BattleParams.Instance.BerserkerAnimationBoost;
            return boost > 0 ? boost : 1;
        }
    }

    public void Init(CommonHumanBehaviour human)
    {
        this.human = human;
        human.Creature.HealthPoints.Changed += OnHealthChanged;
        human.Died += (_, _) => SetFurious(false);
    }

    protected override void OnDestroy()
    {
        human.Creature.HealthPoints.Changed -= OnHealthChanged;
        SetFurious(false);
    }

    void OnHealthChanged()
    {
        float health = human.Creature.HealthPoints.CurrentInFraction;
        if (health > 0)
            SetFurious(health < FuryThreshold);
    }

    void SetFurious(bool isFurious)
    {
        if (this.isFurious == isFurious)
            return;

        this.isFurious = isFurious;

        var speed = human.Creature.Speed;
        Timing.KillAndNull(ref shoutRoutine);

        if (isFurious)
        {
            speed.SetCustomSpeed(speed.DefaultSpeed * SpeedFactor);
            speed.AddCustomSpeedMultiplier(SpeedFactor);
            shoutRoutine = this.RunRoutineOnSceneObject(CoShout(), Segment.FixedStep);
        }
        else
        {
            speed.SetCustomSpeed(null);
            speed.RemoveCustomSpeedMultiplier(SpeedFactor);
        }
    }

    IEnumerator<float> CoShout()
    {
        while (true)
        {
            human.SpawnBalloon(UnitReplics.ReplicType.Berserker);
            yield return Timing.WaitForSeconds(ShoutIntervalSeconds);
        }
    }
}
