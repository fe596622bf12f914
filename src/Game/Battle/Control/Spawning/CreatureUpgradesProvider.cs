namespace Skelmoor;

/// <summary>Knows levels, upgrades and skins of one side's people and things. Each kind of side has a provider of its own.</summary>
public abstract partial class CreatureUpgradesProvider
{
    /// <summary>No levels and no upgrades for anybody.</summary>
    public static CreatureUpgradesProvider Zero { get; } = new ZeroProvider();

    /// <summary>For zombies, whose levels stand in the waves.</summary>
    public static CreatureUpgradesProvider Zombie { get; } = new ZombieProvider();

    /// <summary>Whether things from the roof rack have levels, too.</summary>
    public virtual bool HasItemLevels => true;

    public abstract int GetSkin(CreatureType realUnitId);

    /// <summary>Returns what the unit's level and upgrades add to its numbers on the road.</summary>
    public abstract UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info);

    public abstract bool HasLevelData(CreatureType unitId);
    public abstract int GetLevel(CreatureType unitId);
    public abstract bool IsSpecialPowerBought(CreatureType creatureType);
    public abstract float GetItemParameterValue(CreatureType itemId,
        BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo);

    public IEnumerable<SkinnedCreature> GetSkinnedCreatures(IEnumerable<CreatureType> creatures) =>
        creatures.Select(it => new SkinnedCreature(it, GetSkin(it)));
}
