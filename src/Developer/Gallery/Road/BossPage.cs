/*
 * Runs a boss mission with its full interface while CoSendSquads places the same four people on
 * the road every 14 seconds until the battle ends. Some pages also pass an action that spawns an
 * enemy, wounds the boss or sets further timers. The battle must be started before anything else
 * in Build, since the reward, the squads and the timers all use the running controller.
 */
using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A boss in its own mission, and four people who attack it over and over.</summary>
/// <param name="arrange">called after the first step, when the start wave has spawned</param>
sealed class BossPage(int missionId, double screenshotDelaySeconds, Action? arrange = null) : BattlePage
{
    const float SquadIntervalSeconds = 14;
    const int Level = 8;

    static readonly CreatureType[] deck = [h_builder, h_naked, h_farmer, h_cop];

    /// <summary>
    /// Delays inside an action count from its own start at 0.1 seconds. The truck's base, for
    /// example, falls at about 3.1 seconds, shortly before the screenshot delay of 3.4 has passed.
    /// </summary>
    public static IEnumerable<NamedPage> Pages =>
    [
        new("boss:millwright", () => new BossPage(410, 15)),
        new("boss:pylon", () => new BossPage(610, 15)),
        new("boss:keeper", () => new BossPage(710, 15)),
        new("boss:gravedigger", () => new BossPage(802, 3.4, SpawnNecromancer)),
        new("boss:wisp", () => new BossPage(701, 1.5, () => SpawnEnemy(z_sphere, x: 80))),
        new("boss:truck", () => new BossPage(505, 21)),
        new("boss:truck-beaten", () => new BossPage(505, 3.4, () => RunAfter(3, () => DestroyBase(Battle.ZombieBase)))),
        new("boss:undertow", () => new BossPage(808, 8)),
        new("boss:undertow-slam", () => new BossPage(808, 17, () => WoundCephalopodaTo(percent: 70))),
        new("boss:undertow-final", () => new BossPage(808, 16, () => WoundCephalopodaTo(percent: 40))),
        new("boss:ending", () => new BossPage(808, 20, KillWithRoofGun)),
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    static GameController Battle => GameController.Instance;

    public override void Build()
    {
        var stage = StartBattle(missionId, deck);
        GiveUnits(deck);
        // Needs the mission in the settings and the loot of the running battle, so it can't come
        // before StartBattle.
        RollReward();
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        Battle.RunRoutineOnSceneObject(CoSendSquads(), Segment.FixedStep);

        if (arrange != null)
            RunAfter(0.1f, arrange);
    }

    /// <summary>
    /// The timer belongs to the battle's object, so a battle must exist when this is called.
    /// </summary>
    static void RunAfter(float seconds, Action act) => Timing.CallDelayed(seconds, act, Battle.Object);

    static IEnumerator<float> CoSendSquads()
    {
        while (Battle.IsInProgress)
        {
            // Staggers the people so that they don't start on one spot: the first stands at (-110,
            // 10), the fourth at (-170, 76). A new squad comes even if the last one is still
            // alive.
            foreach (var (index, person) in deck.Index())
                Battle.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(person, -110 - 20 * index, 10 + 22 * index, Level));

            yield return Timing.WaitForSeconds(SquadIntervalSeconds);
        }
    }

    static CommonUnitBehaviour SpawnEnemy(CreatureType type, float x) =>
        Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(type, x, GameController.RoadMiddleZ, level: 0))!;

    /// <summary>Spawns a necromancer without agility, so that he stands still and soon digs.</summary>
    static void SpawnNecromancer() => SpawnEnemy(z_necromancer, x: 110).Creature.Agility = 0;

    /// <summary>Fires the roof gun and then kills the boss, after which the gunner (the driver) is needed on the road.</summary>
    static void KillWithRoofGun()
    {
        RunAfter(5, () => XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default));
        // Both timers start together, so the gun has two seconds to fire before the boss dies.
        RunAfter(7, () => WoundCephalopodaTo(percent: 0));
    }

    static void WoundCephalopodaTo(int percent)
    {
        // Throws unless exactly one such boss is on the road, so this suits only a mission where
        // it has already spawned.
        var boss = Battle.UnitRegister.RightUnits.OfType<CephalopodaBehaviour>().Single();
        var health = boss.Creature.HealthPoints;
        // Deals the difference between the current health and the wanted share of the maximum.
        // With 1000 of 1000 left and 70 percent wanted, that is 300; with 0 percent it is all that
        // remains.
        AttackManager.DoAttack(dealer: null, boss, health.Current - health.Max * percent / 100, DamageType.Melee, dmgDirX: 1);
    }
}
