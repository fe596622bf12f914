/*
 * Plays explosions and other effects from a table of named demos in the middle of a running
 * battle. Build starts the battle, places two zombies after 0.1 seconds and plays the first demo
 * at 0.5 seconds, when the bystander that a demo may need is there. The buttons run the same table
 * entries again at any later time.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Explosions, damage areas and loot, one at a time, surrounded by indestructible units.</summary>
/// <param name="firstDemo">the demo at the start; buttons play the others</param>
sealed class AreasPage(string firstDemo) : BattlePage
{
    /// <summary>A mission with hardly any units on the road.</summary>
    const int MissionId = 1;

    /// <summary>Seconds until the first demo.</summary>
    const float DemoDelay = 0.5f;
    /// <summary>
    /// Must exceed the health of a level 20 zombie, because Burst relies on a single hit to kill.
    /// </summary>
    const int LethalDamage = 9999;

    static readonly Vector3 middle = new(0, 0, GameController.RoadMiddleZ);

    /// <summary>
    /// Each entry becomes both a page and a button. The table is static, so an action gets the
    /// bystander of the current page as its argument; only "psy" uses it.
    /// </summary>
    static readonly Dictionary<string, Action<CommonUnitBehaviour>> demos = new()
    {
        ["barrel"] = _ => Spawner.SpawnAction(CreatureType.item_barrel, middle, options: Cause.Options),
        ["grenade"] = _ => Spawn(Aoe.Template.GrenadeExplosion),
        ["fire"] = _ => Spawn(Aoe.Template.RedBarrelExplosion),
        ["molotov"] = _ => Spawn(Aoe.Template.MolotovExplosion),
        ["frost"] = _ => Spawn(Aoe.Template.Freeze),
        ["gas"] = _ => Burst(CreatureType.z_boomer),
        ["poison"] = _ => Burst(CreatureType.z_yellowFat),
        ["lightning"] = _ => DamageExplosion.Create(middle).InitLightingExplosion(dealer: null, explosionTime: 0.1f),
        ["psy"] = unit => BattleExplosions.SpawnPsyDisplacementExplosion(unit.XYZ, unit.BattleUnit.AudioSource),
        ["finds"] = _ => ScatterLoot(),
    };

    /// <summary>The last of the units around the demos. Some effects start from it.</summary>
    CommonUnitBehaviour bystander = null!;

    /// <summary>
    /// Looked up at each use, because the demos are static while each page starts its own battle.
    /// </summary>
    static Spawner Spawner => GameController.Instance.LeftTeam.Spawner;

    /// <summary>The source of the explosions: a barrel dropped by the player.</summary>
    static Spawner.SpawnInfo Cause => new()
    {
        Spawner = Spawner,
        Options = new Spawner.Options(CreatureType.item_barrel, x: 0, z: 0, level: 1),
    };

    public static IEnumerable<NamedPage> Pages => CreatePages("areas", demos.Keys, demo => new AreasPage(demo));

    public override double ScreenshotDelaySeconds => DemoDelay + 0.3;

    public override void Build()
    {
        StartBattle(MissionId, [CreatureType.h_naked]);
        Timing.CallDelayed(0.1f, SpawnBystanders, Root, Segment.FixedStep);
        Timing.CallDelayed(DemoDelay, () => demos[firstDemo](bystander), Root, Segment.FixedStep);
    }

    /// <summary>
    /// The field is read when a button is pressed, not when the rows are built, so the buttons work
    /// even if the rows are requested before the zombies have spawned.
    /// </summary>
    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
        [[.. demos.Select(demo => new Choice(demo.Key, () => demo.Value(bystander)))]];

    void SpawnBystanders()
    {
        // The field keeps the last zombie placed, the one at (22, 58), which is the nearer one to
        // the middle.
        foreach (var (x, z) in new[] { (85, 70), (22, 58) })
        {
            bystander = Put(CreatureType.z_cop, x, z);
            // Gives back the damage of each hit, so that repeated demos don't wear the zombies
            // down.
            bystander.WasAttacked += (_, attacked, damage, _, _, _) => attacked.Creature!.HealthPoints.Restore(damage);
        }
    }

    static CommonUnitBehaviour Put(CreatureType type, float x, float z) =>
        GameController.Instance.RightTeam.Spawner.SpawnUnit(new Spawner.Options(type, x, z, level: 20))!;

    static void Spawn(Aoe.Template kind) => GameController.Instance.AoeTemplates.Spawn(kind, middle, Cause);

    /// <summary>Kills a zombie that bursts when it dies.</summary>
    static void Burst(CreatureType type)
    {
        var zombie = Put(type, middle.X, middle.Z);
        AttackManager.DoAttack(dealer: null, zombie, LethalDamage, DamageType.Melee, dmgDirX: 1);
    }

    static void ScatterLoot()
    {
        // The enum value sets the place: 0 lies at x = -130, and 3 at -130 + 34 * 3 = -28.
        foreach (var type in Enum.GetValues<BattleLoot.InBattleItemType>())
            FxLoot.Create(new Vector3(-130 + 34 * (int)type, 0, 20), type, resCount: 5);

        var rareItem = ItemStorage.Instance.AllItems.First(it => it.Type == ItemType.RareItem);
        FxLootItem.Create(new Vector3(55, 0, 20)).Init(rareItem, itemCount: 1, timeToAutoPick: 5.6f, giveItemOnOpen: false);
        // The time differs from that of the rare item, so the two aren't picked up at the same
        // moment.
        FxLootItem.Create(new Vector3(105, 0, 20)).Init(PaintManager.Paint.red, itemCount: 1, timeToAutoPick: 5.9f);
    }
}
