using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Heals himself when the player taps the button, once he has lost as much health as he would regain.</summary>
[BehaviourOf(CreatureType.h_chopper)]
public sealed class HumanChopperBehaviour : HumanBehaviour, IHasManualSpecial
{
    /// <summary>Number of gulps in the drinking clip. Each one heals.</summary>
    const int HealEvents = 4;

    const float DustOffsetX = 38;

    int healPerEvent;

    public ManualSpecial Special { get; private set; } = null!;

    bool CanHealByHP => Creature.HealthPoints.Current <= Creature.HealthPoints.Max - HealEvents * healPerEvent;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        float heal = BattleParams.Instance.ChopperPercentForHeal * Creature.HealthPoints.Max;
        // If a gulp healed nothing, the button would stay useful at full health.
        healPerEvent = Math.Max(1, (int)MathF.Round(heal / HealEvents));

        Special = Object.Add(new ManualSpecial
        {
            ButtonType = BattleUnitButton.Type.Chopper,
            Action = CoHeal,
            IsUseful = () => CanHealByHP,
        });
        Special.Init(this);
    }

    IEnumerator<float> CoHeal()
    {
        yield return Timing.WaitFor(CoPlayClipOnce(ClipSpecial, Gulp));
        Special.StartActionCooldown(BattleParams.Instance.ChopperHealCooldown);
    }

    void Gulp()
    {
        Heal(healPerEvent);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayGulp(BattleUnit.AudioSource));
    }

    protected override void OnMeleeAttackTriggered()
    {
        base.OnMeleeAttackTriggered();
        if (IsNextMeleeAttackCritical)
            GameController.Instance.BattleEffects.SpawnDust(XYZ + new Vector3(DustOffsetX * MoveDirectionX, 0, 0));
    }
}
