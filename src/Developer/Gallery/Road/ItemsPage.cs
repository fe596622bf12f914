/*
 * Drops a set of items at fixed places, sends a zombie to them and finally breaks those that are
 * left. Build schedules the three steps, and the buttons can repeat each of them at any time. Drop
 * reads the table of places, while breaking and wearing out ask the unit register what is still
 * standing.
 */
using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>All items side by side on the road, from their drop to their end.</summary>
sealed class ItemsPage : BattlePage
{
    /// <summary>A mission with hardly any units on the road.</summary>
    const int MissionId = 1;

    /// <summary>Seconds until the items are dropped, until a zombie comes to them, and until they are broken.</summary>
    const float DropDelaySeconds = 0.5f, ZombieDelaySeconds = 2, BreakDelaySeconds = 14;

    static readonly (CreatureType Type, float X, float Z)[] items =
    [
        (item_turret, -110, 20), (item_generator, -130, 72), (item_medkit, -40, 70), (item_barrel, 50, 76),
        (item_red_barrel, 110, 76), (item_nitrogen, 40, 16), (item_molotov, 150, 30),
    ];

    public static IEnumerable<NamedPage> Pages => [new("items", () => new ItemsPage())];

    /// <summary>
    /// Between the zombie's arrival at 2 seconds and the breaking at 14, so the items are still in
    /// use.
    /// </summary>
    public override double ScreenshotDelaySeconds => 3;

    public override void Build()
    {
        StartBattle(MissionId, [h_naked]);
        GiveUnits([item_red_barrel]);
        Timing.CallDelayed(DropDelaySeconds, Drop, Root, Segment.FixedStep);
        Timing.CallDelayed(ZombieDelaySeconds, SpawnZombie, Root, Segment.FixedStep);
        Timing.CallDelayed(BreakDelaySeconds, Break, Root, Segment.FixedStep);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Drop", Drop),
            new Choice("Visitor", SpawnZombie),
            new Choice("Break", Break),
            new Choice("Wear out", () => ActiveItems.ForEach(DestroyBase)),
            new Choice("Rain of drums", () => GameController.Instance.DropRedBarrels()),
        ],
    ];

    /// <summary>
    /// Builds a new list on each access, so items can be destroyed while ForEach goes through it.
    /// </summary>
    static List<DestructibleItem> ActiveItems => [.. GameController.Instance.UnitRegister.LeftUnits.OfType<DestructibleItem>()];

    static void Drop()
    {
        // The place is passed twice, as a vector and in the options; both come from the same entry
        // and should stay equal.
        foreach (var (type, x, z) in items)
            GameController.Instance.LeftTeam.Spawner.SpawnAction(
                type, new Vector3(x, 0, z), options: new Spawner.Options(type, x, z, level: 1));
    }

    /// <summary>
    /// Level 20, against level 1 for the items.
    /// </summary>
    static void SpawnZombie() => GameController.Instance.RightTeam.Spawner.SpawnUnit(new Spawner.Options(z_cop, 80, 20, level: 20));

    /// <summary>
    /// Breaks items as a bumper would, whereas the choice to wear them out goes through
    /// DestroyBase.
    /// </summary>
    static void Break() => ActiveItems.ForEach(it => CarBumper.KillByBumper(it));
}
