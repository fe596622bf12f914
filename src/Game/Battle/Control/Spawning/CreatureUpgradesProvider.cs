namespace Skelmoor;

/// <summary>Tells one side of a battle how far its people and things have come. Each kind of side has one of its own.</summary>
public abstract partial class CreatureUpgradesProvider
{
    /// <summary>No levels and no upgrades for anybody.</summary>
    public static CreatureUpgradesProvider Zero { get; } = new ZeroProvider();

    /// <summary>Zombies, whose levels stand in the waves.</summary>
    public static CreatureUpgradesProvider Zombie { get; } = new ZombieProvider();

    /// <summary>It knows levels of things from the roof rack.</summary>
    public virtual bool HasItemLevels => true;

    /// <summary>The skin that the unit wears.</summary>
    public abstract int GetSkin(CreatureType realUnitId);

    /// <summary>What the unit's level adds on the road.</summary>
    public abstract UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info);

    public abstract bool HasLevelData(CreatureType unitId);
    public abstract int GetLevel(CreatureType unitId);
    public abstract bool IsSpecialPowerBought(CreatureType creatureType);
    public abstract float GetItemParameterValue(CreatureType itemId,
        BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo);

    public IEnumerable<SkinnedCreature> GetSkinnedCreatures(IEnumerable<CreatureType> creatures) =>
        creatures.Select(it => new SkinnedCreature(it, GetSkin(it)));
}
