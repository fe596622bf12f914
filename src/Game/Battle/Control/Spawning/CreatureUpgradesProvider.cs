namespace Skelmoor;

/// <summary>Provides levels, upgrades and skins for one side's people and items. Each kind of side has its own provider.</summary>
public abstract partial class CreatureUpgradesProvider
{
    /// <summary>No levels and no upgrades.</summary>
    public static CreatureUpgradesProvider Zero { get; } = new ZeroProvider();

    /// <summary>For zombies, whose levels are set in the waves.</summary>
    public static CreatureUpgradesProvider Zombie { get; } = new ZombieProvider();

    /// <summary>Whether items from the roof rack also have levels.</summary>
    public virtual bool HasItemLevels => true;

    /// <param name="realUnitId">the type behind any disguise: see <see cref="Spawner.Options.RealType"/></param>
    public abstract int GetSkin(CreatureType realUnitId);

    /// <summary>Returns the bonus of the unit's level and upgrades in battle.</summary>
    public abstract UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info);

    public abstract bool HasLevelData(CreatureType unitId);
    public abstract int GetLevel(CreatureType unitId);
    public abstract bool IsSpecialPowerBought(CreatureType creatureType);
    public abstract float GetItemParameterValue(CreatureType itemId,
        BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo);

    public IEnumerable<SkinnedCreature> GetSkinnedCreatures(IEnumerable<CreatureType> creatures) =>
        creatures.Select(it => new SkinnedCreature(it, GetSkin(it)));
}
