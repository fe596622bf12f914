namespace Skelmoor;

/// <summary>Takes health from poisoned units every second until they die. Only people can be poisoned, and only once.</summary>
public sealed class PoisonManager : IDisposable
{
    const double PoisonInterval = 1;

    sealed class PoisonData
    {
        public required CommonUnitBehaviour Unit { get; init; }
        public required int PoisonDamage { get; init; }
        public double NextPoisonTime { get; set; }
    }

    readonly UnitRegister unitRegister;
    readonly List<PoisonData> victims = [];

    public PoisonManager(UnitRegister unitRegister)
    {
        this.unitRegister = unitRegister;
        unitRegister.UnitWasAttacked += OnUnitWasAttacked;
        GameController.Instance.FixedStepEvent += Poison;
    }

    public void Dispose()
    {
        unitRegister.UnitWasAttacked -= OnUnitWasAttacked;
        if (GameController.Instance.Exists())
            GameController.Instance.FixedStepEvent -= Poison;
    }

    void OnUnitWasAttacked(
        ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (options.Critical && dealer is CommonUnitBehaviour { Creature: { } poisoner })
            MakeRepeatDamage(attacked, poisoner.Template.PoisonDamage.Value);
    }

    /// <summary>Poisons a unit, if it can be poisoned.</summary>
    /// <param name="damage">per second, before the unit's resistance</param>
    public void MakeRepeatDamage(ICommonBehaviour attacked, int damage)
    {
        if (damage < 1 || attacked is not CommonUnitBehaviour unit || !UnitsManager.IsAnyHumanPerson(unit.CreatureType))
            return;

        bool isPoisoned = victims.Exists(it => it.Unit == unit);
        bool isImmune = unit.ApplyResistToDamage(dealer: null, DamageType.Poison, damage) == 0;
        if (isPoisoned || isImmune || HasWon(unit))
            return;

        unit.ApplyPoisonEffect();
        victims.Add(new PoisonData { Unit = unit, PoisonDamage = damage, NextPoisonTime = Clock.Fixed + PoisonInterval });
    }

    static bool HasWon(CommonUnitBehaviour unit) => GameController.Instance.IsTeamWon(unit.Team);

    /// <summary>Damages each poisoned unit whose next hit is due. Called in each fixed step.</summary>
    void Poison()
    {
        foreach (var victim in victims)
        {
            // Removes the poison effect, which dead units lose anyway.
            if (!victim.Unit.IsDead && HasWon(victim.Unit))
                victim.Unit.BattleUnit.SetShieldEffects(false);
        }

        victims.RemoveAll(it => it.Unit.IsDead || HasWon(it.Unit));

        // Indexed, because a hit may poison another unit.
        for (int i = 0; i < victims.Count; i++)
        {
            var victim = victims[i];
            if (victim.Unit.IsDead || !Clock.HasReached(victim.NextPoisonTime))
                continue;

            victim.NextPoisonTime += PoisonInterval;
            // Poison has no direction. The victim falls as if hit from the front.
            int direction = -victim.Unit.SpawnInfo.Options.SpawnLookDirectionX;
            AttackManager.DoAttack(dealer: null, victim.Unit, victim.PoisonDamage, DamageType.Poison, direction);
        }
    }
}
