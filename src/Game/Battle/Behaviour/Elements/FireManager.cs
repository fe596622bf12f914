namespace Skelmoor;

/// <summary>
/// Damages burning units at intervals, until they die or are put out. Each attacker who ignited a unit counts as a separate fire.
/// </summary>
public sealed partial class FireManager
{
    /// <summary>How long the road burns, in seconds.</summary>
    public const float DefaultZoneBurningTime = 8;

    /// <summary>Seconds from one hit to the next.</summary>
    public const float DefaultInterval = 1;

    /// <summary>Random variation of each hit, as a share of its damage.</summary>
    const float DamageVariation = 0.2f;

    /// <summary>A fire on a unit.</summary>
    sealed class TimedDamageInfo
    {
        public required ICommonBehaviour Target { get; init; }
        public required ICommonBehaviour? Dealer { get; init; }
        public required CreatureType DealerType { get; init; }
        public required UnitTeam DealerTeam { get; init; }
        public required int Damage { get; init; }

        /// <summary>Seconds from one hit to the next.</summary>
        public required float IntervalOriginal { get; init; }

        /// <summary>Seconds until the next hit.</summary>
        public float IntervalCurrent { get; set; }
    }

    readonly List<TimedDamageInfo> fires = [];

    // Queued, because a hit can ignite or extinguish a unit while Burn iterates over the fires.
    readonly List<TimedDamageInfo> firesToAdd = [];
    readonly List<ICommonBehaviour> targetsToRemove = [];

    readonly List<ICommonBehaviour> burningTargets = [];

    /// <summary>Whether a fire's target is in <see cref="targetsToRemove"/>. Cached, so that no step allocates it.</summary>
    readonly Predicate<TimedDamageInfo> isRemoved;

    public FireManager()
    {
        isRemoved = fire => targetsToRemove.Contains(fire.Target);
        GameController.Instance.FixedStepEvent += Burn;
    }

    public static bool CanBurnTarget(ICommonBehaviour target)
    {
        if (target.IsDead || target.IsFrozen || target.Unbreakable || GameController.Instance.IsTeamWon(target.Team))
            return false;

        if (UnitTargeter.IsStationaryUnit(target) && target is not BarrelBehaviour)
            return false;

        return target.Creature == null || target.Creature.Template.DamageResistConfig.GetResist(DamageType.Fire) < 1;
    }

    /// <summary>Sets a target on fire, if it can burn.</summary>
    /// <param name="interval">seconds from one hit to the next; the first comes at once</param>
    public void MakeRepeatDamage(ICommonBehaviour target, float interval, int damageValue, ICommonBehaviour dealer) =>
        MakeRepeatDamage(target, interval, damageValue, dealer, dealer.CreatureType, dealer.Team);

    /// <summary>Sets a target on fire, if it can burn, for an attacker who may be gone by now.</summary>
    public void MakeRepeatDamage(ICommonBehaviour target, float interval, int damageValue, CreatureType dealerType, UnitTeam dealerTeam) =>
        MakeRepeatDamage(target, interval, damageValue, dealer: null, dealerType, dealerTeam);

    void MakeRepeatDamage(
        ICommonBehaviour target, float interval, int damageValue, ICommonBehaviour? dealer, CreatureType dealerType, UnitTeam dealerTeam)
    {
        if (RainEffect.Active || !CanBurnTarget(target))
            return;

        // A unit that was put out in this step can't be lit again until the next.
        if (targetsToRemove.Contains(target))
        {
            Log.Warning("Unit waiting to delete, but trying to add timed damage");
            return;
        }

        if (!IsTargetBurning(target))
        {
            burningTargets.Add(target);
            target.Died += OnTargetDied;
        }

        firesToAdd.Add(new TimedDamageInfo
        {
            Target = target,
            Dealer = dealer,
            DealerType = dealerType,
            DealerTeam = dealerTeam,
            Damage = damageValue,
            IntervalOriginal = interval,
        });
    }

    public bool IsTargetBurning(ICommonBehaviour target) => burningTargets.Contains(target);

    public bool IsAnyTargetBurning(Predicate<ICommonBehaviour> condition) => burningTargets.Exists(condition);

    /// <summary>Whether this attacker has already set the target on fire. More hits don't add another fire.</summary>
    public bool IsTargetIgnitedByDealer(ICommonBehaviour target, ICommonBehaviour dealer)
    {
        bool IsMatch(TimedDamageInfo fire) => fire.Target == target && fire.Dealer == dealer;

        return fires.Exists(IsMatch) || firesToAdd.Exists(IsMatch);
    }

    /// <summary>Deals the damage of burning ground once, if it can hurt the target.</summary>
    /// <returns>true if that killed the target</returns>
    public bool MakeDamageOnce(ICommonBehaviour target, int damageValue, CreatureType dealerType, UnitTeam dealerTeam) =>
        CanMakeZoneFireDamage(target) && MakeFireDamage(target, damageValue, dealerType, dealerTeam);

    /// <summary>Whether burning ground hurts the target. It also hurts the bandits' truck, which can't catch fire.</summary>
    public static bool CanMakeZoneFireDamage(ICommonBehaviour target) => target is BanditTruckBehaviour || CanBurnTarget(target);

    public void Extinguish(ICommonBehaviour target)
    {
        if (!RemoveTarget(target))
            return;

        if (target is CommonUnitBehaviour unit && unit.BattleUnit.Exists())
            unit.BattleUnit.KillSmoke();
    }

    /// <returns>false if the target didn't burn</returns>
    bool RemoveTarget(ICommonBehaviour target)
    {
        if (!burningTargets.Remove(target))
            return false;

        target.Died -= OnTargetDied;
        targetsToRemove.Add(target);
        return true;
    }

    void ApplyQueuedChanges()
    {
        if (firesToAdd.Count > 0)
        {
            fires.AddRange(firesToAdd);
            firesToAdd.Clear();
        }

        if (targetsToRemove.Count > 0)
        {
            fires.RemoveAll(isRemoved);
            targetsToRemove.Clear();
        }
    }

    /// <summary>Damages each burning unit whose next hit is due. Called in each fixed step.</summary>
    void Burn()
    {
        ApplyQueuedChanges();

        foreach (var fire in fires)
        {
            if (GameController.Instance.IsTeamWon(fire.Target.Team))
            {
                Extinguish(fire.Target);
                continue;
            }

            fire.IntervalCurrent -= Clock.Step;
            if (fire.IntervalCurrent > 0)
                continue;

            fire.IntervalCurrent += fire.IntervalOriginal;

            // A unit that walks off the road in flames never raises its death event.
            if (!fire.Target.Exists())
                RemoveTarget(fire.Target);

            if (fire.Target.IsDead)
                continue;

            ShowFlames(fire.Target);
            MakeFireDamage(fire.Target, fire.Damage, fire.DealerType, fire.DealerTeam);
        }
    }

    internal static int GetRandomFireDamage(int sourceDamage)
    {
        float spread = sourceDamage * DamageVariation;
        return (int)MathF.Round(sourceDamage + GameController.Instance.Dice.Range(-spread, spread), MidpointRounding.ToEven);
    }

    static bool MakeFireDamage(ICommonBehaviour target, int damage, CreatureType dealerType, UnitTeam dealerTeam)
    {
        SoundManager.TryPlayAt<SoundsBattle>(target.XYZ, it => it.PlayFireDamage(target));

        int randomDamage = GetRandomFireDamage(damage);
        // The direction can't be 0, because it also decides where a killed unit falls.
        bool isKill = AttackManager.DoAttack(dealer: null, target, randomDamage, DamageType.Fire, dmgDirX: -1, options =>
        {
            options.PlaySound = false;
            options.DealerUnitId = dealerType;
            options.DealerTeam = dealerTeam;
        });
        if (isKill && dealerType == CreatureType.item_molotov && CorpseManager.IsUndead(target.CreatureType))
            AchievementService.Instance.Post(Achievement.KillUndeadMolotov, 1);

        return isKill;
    }
}
