using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Makes a badly hurt unit furious: it runs and strikes faster, and says so, until it is healed or dead.</summary>
public sealed class BerserkerTraitBehaviour : Component
{
    const float FuryThreshold = 0.5f;

    CommonHumanBehaviour human = null!;

    /// <summary>Null unless the unit is furious.</summary>
    RoutineHandle? shoutRoutine;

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
        human.Died += (_, _) => StopBerserker();
    }

    protected override void OnDestroy()
    {
        human.Creature.HealthPoints.Changed -= OnHealthChanged;
        StopBerserker();
    }

    void OnHealthChanged()
    {
        float health = human.Creature.HealthPoints.CurrentInFraction;
        if (health <= 0)
            return;

        if (health < FuryThreshold)
            StartBerserker();
        else
            StopBerserker();
    }

    void StartBerserker()
    {
        if (shoutRoutine != null)
            return;

        var speed = human.Creature.Speed;
        speed.SetCustomSpeed(speed.DefaultSpeed * SpeedFactor);
        speed.AddCustomSpeedMultiplier(SpeedFactor);
        shoutRoutine = this.RunRoutineOnSceneObject(CoShout(), Segment.FixedStep);
    }

    void StopBerserker()
    {
        if (shoutRoutine == null)
            return;

        Timing.KillAndNull(ref shoutRoutine);
        var speed = human.Creature.Speed;
        speed.SetCustomSpeed(null);
        speed.RemoveCustomSpeedMultiplier(SpeedFactor);
    }

    IEnumerator<float> CoShout()
    {
        while (true)
        {
            human.SpawnBalloon(UnitReplics.ReplicType.Berserker);
            yield return Timing.WaitForSeconds(FxBalloon.BalloonSpawnInterval);
        }
    }
}
