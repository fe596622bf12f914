namespace Skelmoor;

/// <summary>Tells a side of a battle how far its people have come: level, coat, what the level adds.</summary>
public abstract class CreatureUpgradesProvider
{
    /// <summary>Nobody has come anywhere.</summary>
    public static CreatureUpgradesProvider Zero { get; } = new ZeroProvider();

    /// <summary>The enemies' levels stand in the missions.</summary>
    public static CreatureUpgradesProvider Zombie { get; } = new ZombieProvider();

    /// <summary>The player's own.</summary>
    public static CreatureUpgradesProvider CurrentUser { get; set; } = Zero;

    public abstract int GetSkin(CreatureType realUnitId);
    public abstract int GetLevel(CreatureType unitId);
    public abstract UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info);

    public IEnumerable<SkinnedCreature> GetSkinnedCreatures(IEnumerable<CreatureType> creatures) =>
        creatures.Select(it => new SkinnedCreature(it, GetSkin(it)));

    class ZeroProvider : CreatureUpgradesProvider
    {
        public override int GetSkin(CreatureType realUnitId) => 0;

        public override int GetLevel(CreatureType unitId) => 0;

        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            UnitUpgradeManager.BonusBattle.None;
    }

    sealed class ZombieProvider : ZeroProvider
    {
        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            UnitUpgradeManager.BonusBattle.FromZombie(creatureTemplate, info.Options.Level);
    }
}
