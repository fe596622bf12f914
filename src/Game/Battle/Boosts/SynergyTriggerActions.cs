namespace Skelmoor;

/// <summary>What a synergy does each time its trigger fires, mostly for the unit that triggered it.</summary>
public abstract class SynergyTriggerAction(SynergyParameters parameters) : SynergyActivity
{
    /// <summary>The chance that the action happens, from 0 to 1.</summary>
    public float TriggerChance { get; } = parameters.GetChance("TriggerChance");

    /// <summary>Whether the action spawns a new unit, which some battles don't allow.</summary>
    public virtual bool IsSpawnAction => false;

    /// <param name="triggeredBy">the unit that triggered the synergy; it may be dead</param>
    public abstract void Perform(TeamContent team, ICommonBehaviour triggeredBy);
}

/// <summary>An action that spawns a new unit. If that fires the same trigger again, no further unit is spawned.</summary>
public abstract class SynergySpawnAction(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    bool isSpawning;

    public sealed override bool IsSpawnAction => true;

    public sealed override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (isSpawning)
            return;

        isSpawning = true;
        try
        {
            Spawn(team, triggeredBy);
        }
        finally
        {
            isSpawning = false;
        }
    }

    protected abstract void Spawn(TeamContent team, ICommonBehaviour triggeredBy);
}

/// <summary>Repairs the side's own base.</summary>
public sealed class SynergyTriggerActionRepairBase(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int RepairHp { get; } = parameters.GetInt("RepairHp", 1, 1000);

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (team.Base is not { CanHeal: true } teamBase)
            return;

        if (triggeredBy is CommonHumanBehaviour human)
            Synergy.SpawnAttachedFxSynergyBlinkOnUnit(human);

        teamBase.Heal(RepairHp);
    }
}

/// <summary>Increases the damage of all members of a set, as the buff for the whole team does.</summary>
public sealed class SynergyTriggerActionApplyEnhancedTeam(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        float share = BuffManager.Instance.GetOptionValue(BuffManager.Type.EnhancedTeam, BuffManager.OptionType.Value);
        bool hasEnhanced = false;
        foreach (var teammate in team.TeamUnits)
        {
            if (teammate is not CommonUnitBehaviour unit || !BattleSynergyManager.IsUnitFromSet(UnitSet, unit))
                continue;
            if (unit.IsDead || unit.IsUnitBuffedWithEnhancedTeam)
                continue;

            unit.ApplyEnhancedTeam(share);
            hasEnhanced = true;
        }

        if (hasEnhanced)
            Synergy.SpawnFxSynergyBlinkOnUnit(triggeredBy);
    }
}

/// <summary>Gives the unit a new shield, whose size depends on the unit's health.</summary>
public sealed class SynergyTriggerActionApplyShield(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public float HealthToShieldMultiplier { get; } = parameters.GetFloat("HealthToShieldMultiplier", 0, 10);

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (triggeredBy is not CommonUnitBehaviour { Creature.HealthPoints: { } health } unit)
            return;

        Synergy.SpawnAttachedFxSynergyBlinkOnUnit(unit);
        health.SetShield((int)MathF.Ceiling(HealthToShieldMultiplier * health.Max));
    }
}

/// <summary>Spawns another member of the set for free.</summary>
public sealed class SynergyTriggerActionSpawnOtherUnitFromBus(SynergyParameters parameters) : SynergySpawnAction(parameters)
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");

    protected override void Spawn(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (team.Base is not BusBehaviour || triggeredBy is not CommonUnitBehaviour)
            return;

        SkinnedCreature[] others = [.. UnitSetManager.Instance.GetUnits(UnitSet).Where(it => it.CreatureType != triggeredBy.CreatureType)];
        if (others.Length == 0)
            return;

        var other = GameController.Instance.Dice.Pick(others);
        var options = new Spawner.Options(other.CreatureType, triggeredBy.XZ.X, triggeredBy.XZ.Y, Spawner.Options.UnsetLevel)
        {
            Skin = other.Skin,
        };
        if (team.Spawner.SpawnUnit(options) is { } newcomer)
            Synergy.SpawnAttachedFxSynergyBlinkOnUnit(newcomer);
    }
}

/// <summary>Changes the price of a random card of the deck.</summary>
public sealed class SynergyTriggerActionChangeRandomUnitHireCost(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int CostDelta { get; } = parameters.GetInt("CostDelta", -WaterManager.MaxWater, WaterManager.MaxWater);

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        var deck = team.BattleSynergyManager.Deck;
        if (deck.Count == 0)
            return;

        var unit = GameController.Instance.Dice.Pick(deck).CreatureType;
        var cost = team.CostManager.GetCost(unit);
        cost.ChangeCost(Math.Max(0, cost.Amount + CostDelta), this);
    }
}

public sealed class SynergyTriggerActionAddRage(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int RageAmount { get; } = parameters.GetInt("RageAmount", 1, WaterManager.MaxRage);

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (!BattleLoot.IsUseful(BattleLoot.InBattleItemType.Rage, team) || triggeredBy is not CommonUnitBehaviour unit)
            return;

        Synergy.SpawnFxSynergyBlinkOnUnit(unit);
        BattleLoot.SpawnFxLoot(unit, BattleLoot.InBattleItemType.Rage, RageAmount);
    }
}

/// <summary>Spawns a unit or an item for free, on a strip of road in front of the side's base.</summary>
public sealed class SynergyTriggerActionSpawnCreatureNearBase(SynergyParameters parameters) : SynergySpawnAction(parameters)
{
    const float StripWidth = 100;

    public CreatureType CreatureType { get; } = parameters.GetCreatureType("CreatureType");

    protected override void Spawn(TeamContent team, ICommonBehaviour triggeredBy)
    {
        var position = GetRandomPositionNearBase(team);

        // An item has the side's own level. A unit without data of its own has level 0.
        var upgrades = team.Spawner.UnitUpgradesProvider;
        bool hasLevel = UnitsManager.IsHumanItem(CreatureType) ? upgrades.HasItemLevels : upgrades.HasLevelData(CreatureType);
        var options = new Spawner.Options(CreatureType, position.X, position.Z, hasLevel ? Spawner.Options.UnsetLevel : 0);
        if (UnitsManager.IsSpawnedByDropArea(CreatureType))
            team.Spawner.SpawnAction(CreatureType, position, options: options);
        else
            team.Spawner.SpawnUnit(options);

        Synergy.SpawnFxSynergyBlinkOnUnit(triggeredBy);
    }

    static Vector3 GetRandomPositionNearBase(TeamContent team)
    {
        float stripLeft = (team.Team, team.Base) switch
        {
            (UnitTeam.Left, { } bus) => bus.Right,
            (UnitTeam.Left, null) => GameController.DefaultBusBorderX,
            (UnitTeam.Right, { } barricade) => barricade.Left - StripWidth,
            // Where the base of the right side would be: as far from the middle of the road as the bus.
            (UnitTeam.Right, null) => -GameController.DefaultBusBorderX - StripWidth,
            _ => (team.Base?.XZ.X ?? 0) - StripWidth / 2,
        };

        var dice = GameController.Instance.Dice;
        float x = stripLeft + dice.Range(0, StripWidth);
        float z = dice.Range(GameController.RoadMinZ, GameController.RoadMaxZ);
        return new Vector3(x, 0, z);
    }
}

/// <summary>Raises the unit's agility and aggression, so that it no longer hesitates.</summary>
public sealed class SynergyTriggerActionActivateAgilityAggressionCombo(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int Agility { get; } = parameters.GetInt("Agility", 0, 100);
    public int Aggression { get; } = parameters.GetInt("Aggression", 0, 100);

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (triggeredBy is not CommonUnitBehaviour { Creature: { } creature } unit)
            return;

        creature.Agility = Agility;
        creature.Aggression = Aggression;
        unit.HealthBar?.ShowSynergyAgilityAggressionComboIcon();
        Synergy.SpawnAttachedFxSynergyBlinkOnUnit(unit);
    }
}

/// <summary>Makes the unit say a line.</summary>
public sealed class SynergyTriggerActionSpawnBalloon(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public UnitReplics.ReplicType ReplicType { get; } = parameters.GetEnum<UnitReplics.ReplicType>("ReplicType");

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy) =>
        (triggeredBy as CommonHumanBehaviour)?.SpawnBalloon(ReplicType, ignoreCooldown: true);
}

public sealed class SynergyTriggerActionMakeNextAttackCritical(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (triggeredBy is not CommonUnitBehaviour unit)
            return;

        Synergy.SpawnAttachedFxSynergyBlinkOnUnit(unit);
        unit.HasPendingCriticalAttack = true;
    }
}

public sealed class SynergyTriggerActionSpawnLootNearUnit(SynergyParameters parameters) : SynergyTriggerAction(parameters)
{
    public int Amount { get; } = parameters.GetInt("Amount", 1, 100);
    public BattleLoot.InBattleItemType LootType { get; } = parameters.GetEnum<BattleLoot.InBattleItemType>("LootType");

    public override void Perform(TeamContent team, ICommonBehaviour triggeredBy)
    {
        if (!BattleLoot.IsUseful(LootType, team) || triggeredBy is not CommonUnitBehaviour unit)
            return;

        Synergy.SpawnAttachedFxSynergyBlinkOnUnit(unit);

        // In front of the unit, whose body would hide the loot.
        var dice = GameController.Instance.Dice;
        var offset = new Vector3(dice.Range(-8, 8), 0, dice.Range(-9, -1));
        FxLoot.Create(triggeredBy.XYZ + offset, LootType, Amount);
    }
}
