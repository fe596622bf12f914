namespace Skelmoor;

/// <summary>
/// The registry of all creatures. This part reads their templates from the configuration; the others classify types, and manage the
/// player's units and the deck.
/// </summary>
public sealed partial class UnitsManager : CommonReader
{
    const string RowPrefix = "unit_", GuisePrefix = "guise_";

    readonly Dictionary<CreatureType, CreatureTemplate> creaturesDict = [];
    readonly Dictionary<CreatureType, CreatureGuise> guises = [];

    /// <summary>All kinds, in display order.</summary>
    List<CreatureTemplate> creatures = [];

    public static UnitsManager Instance { get; } = new();

    public IEnumerable<CreatureTemplate> Creatures => creatures;

    // "Collectable" means that the player can own this person.
    public IEnumerable<CreatureTemplate> CollectableHumanPeople => GetUnits(unit => IsCollectableHumanPerson(unit.UnitId));
    public IEnumerable<CreatureTemplate> UnCollectibleHumanPeople => GetUnits(unit => IsUnCollectibleHuman(unit.UnitId));
    public IEnumerable<CreatureTemplate> AnyHumanPeople => GetUnits(unit => IsAnyHumanPerson(unit.UnitId));
    public IEnumerable<CreatureTemplate> HumanItems => GetUnits(unit => IsHumanItem(unit.UnitId));
    public IEnumerable<CreatureTemplate> Zombies => GetUnits(unit => IsZombie(unit.UnitId));
    public IEnumerable<CreatureTemplate> Bandits => GetUnits(unit => IsBandit(unit.UnitId));

    /// <summary>People, then battle items.</summary>
    public IEnumerable<CreatureTemplate> HumanUnits => CollectableHumanPeople.Concat(HumanItems);

    public UnitsManager() : base(itemPrefix: "") { }

    public IEnumerable<CreatureTemplate> GetUnits(Func<CreatureTemplate, bool> predicate) => creatures.Where(predicate);

    /// <summary>Returns null if the creature doesn't exist.</summary>
    public CreatureTemplate? GetCreature(CreatureType type) => creaturesDict.GetValueOrDefault(type);

    /// <summary>Returns the template of a kind that must have one, such as a unit on the road or in the deck.</summary>
    public static CreatureTemplate GetTemplate(CreatureType type) => Instance.creaturesDict[type];

    /// <summary>Returns what a unit costs in battle, in water or rage.</summary>
    public CreatureCost GetTemplateUnitCost(CreatureType type) => creaturesDict[type].Cost;

    public CreatureTemplate.CreatureUpgradeCategory GetUpgradeCategory(CreatureType type) => creaturesDict[type].UpgradeCategory;

    public static bool IsCreatureHaveWeapon(CreatureTemplate creature, Weapon.WeaponType type) => creature.Weapon?.Type == type;

    public override void ClearLoadedItems()
    {
        creatures = [];
        creaturesDict.Clear();
        guises.Clear();
    }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var type in CreatureTemplate.AllUnitIds)
        {
            if (GetValues(dict, GuisePrefix + type, warn: false) is { } guiseRow)
                guises[type] = CreatureGuise.Read(guiseRow);

            if (GetValues(dict, RowPrefix + type, warn: false) is not { } row)
                continue;

            var unit = CreatureTemplate.Read(type, row);
            creaturesDict[type] = unit;

            if (dict.Report.IsContentCheck && creatures.Find(it => it.PresentationOrderId == unit.PresentationOrderId) is { } duplicate)
                row.ReportFault("presentationOrderId", $"same number as {duplicate.UnitId}", isFatal: false);

            unit.ReportUselessCritEffects(row);
            creatures.Add(unit);
        }

        creatures = [.. creatures.OrderBy(unit => unit.PresentationOrderId)];
        return true;
    }

    /// <summary>Removes the kinds that the player can't meet. Readers of prices and levels need them until then.</summary>
    public override void PostLoadItems()
    {
        foreach (var unit in creatures.Where(unit => !CanAppear(unit)).ToList())
        {
            creatures.Remove(unit);
            creaturesDict.Remove(unit.UnitId);
        }
    }

    /// <summary>Whether the kind is in the game. People and battle items need a rank that unlocks them.</summary>
    static bool CanAppear(CreatureTemplate unit) => unit.PlayerRank > 0 || IsEvilUnit(unit.UnitId) || IsSpecialHuman(unit.UnitId);
}
