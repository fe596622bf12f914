using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A zombie with a special ability, and people as its targets, on repeat.</summary>
sealed class TricksPage(CreatureType zombieType) : BattlePage
{
    const int MissionId = 1;
    const float SceneSeconds = 10, ZombieX = 90;

    /// <summary>Enough health for all to survive.</summary>
    const int HighHealth = 2000;
    const int LethalDamage = 2000;

    static readonly Dictionary<CreatureType, Action<CreatureType>> scenes = new()
    {
        [z_witch] = it => SpawnCharging(it, x: 220),
        [z_kamikaze] = it => SpawnCharging(it, x: 140),
        [z_builderRun] = it => SpawnCharging(it, x: 140),
        [z_crank] = it => SpawnCharging(it, x: 140),
        [z_dog] = it => SpawnCharging(it, x: 200),
        [z_chopper] = it => SpawnCharging(it, x: -20),
        [z_puke] = it => SpawnIdle(it),
        [z_smoker] = it => SpawnIdle(it),
        [z_psy] = it => SpawnIdle(it),
        [z_demon] = it => SpawnIdle(it),
        [z_preEgg] = it => SpawnIdle(it),
        // he only leaps at shooters
        [z_insect] = it => SpawnIdle(it, h_cop),
        // he only heals himself when wounded
        [z_alienCop] = it => SpawnIdle(it).Creature.HealthPoints.Subtract(100),
        [z_shielder] = ShieldOthers,
        // these two respond to a hit
        [z_megavolt] = it => HitAfter(SpawnIdle(it), 10, seconds: 3),
        [z_egg] = it => HitAfter(SpawnIdle(it), 10, seconds: 0.5f),
        [z_boomer] = SpawnAndKill,
        [z_yellowFat] = SpawnAndKill,
        [z_putrid] = SpawnAndKill,
        [z_prisoner] = SpawnAndKill,
        [z_preAlien] = SpawnAndKill,
        [z_chineseExpl] = SpawnAndKill,
        [z_firefighter] = SpawnAndKill,
    };

    public static IEnumerable<NamedPage> Pages => CreatePages("tricks", scenes.Keys, it => new TricksPage(it));

    public override double ScreenshotDelaySeconds => 1.5;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows => [.. scenes.Keys.Select(CreateChoice).Chunk(12)];

    Choice CreateChoice(CreatureType type)
    {
        // "witch" for z_witch
        string label = $"{type}"["z_".Length..];
        return new Choice(label, () => Gallery.Open($"tricks:{type}"), () => type == zombieType);
    }

    public override void Build()
    {
        var stage = StartBattle(MissionId, [h_naked]);
        stage.RunRoutineOnSceneObject(CoRepeat(), Segment.FixedStep);
    }

    IEnumerator<float> CoRepeat()
    {
        // the mission's start wave must be on the road to be cleared
        yield return Timing.WaitForSeconds(0.1f);

        while (true)
        {
            StopWavesAndClearRoad();
            scenes[zombieType](zombieType);
            yield return Timing.WaitForSeconds(SceneSeconds);
        }
    }

    /// <summary>Puts a unit on the road that neither moves nor attacks.</summary>
    static void SpawnBystander(CreatureType type, float x, float z = GameController.RoadMiddleZ)
    {
        var creature = SpawnUnit(type, x, z).Creature;
        creature.HealthPoints.Max = HighHealth;
        creature.HealthPoints.Current = HighHealth;
        // the chances, in percent, that the unit walks on and that it strikes
        creature.Agility = 0;
        creature.Aggression = 0;
        creature.Speed.SetCustomSpeed(0);
    }

    static void SpawnCharging(CreatureType type, float x)
    {
        SpawnBystander(h_builder, -70);
        SpawnUnit(type, x).Creature.Agility = 100;
    }

    /// <summary>Puts the zombie in front of its victims. It doesn't walk, and uses its ability each time it rests.</summary>
    static CommonUnitBehaviour SpawnIdle(CreatureType type, CreatureType victim = h_builder)
    {
        SpawnBystander(victim, -40);
        SpawnBystander(h_naked, 10, 14);
        SpawnBystander(h_jailer, -90, 76);

        var zombie = (ZombieBehaviour)SpawnUnit(type, ZombieX);
        zombie.Creature.Agility = 0;
        zombie.SpecialActionProbability = 100;
        return zombie;
    }

    static void ShieldOthers(CreatureType type)
    {
        SpawnIdle(type);
        SpawnBystander(z_soldier, ZombieX + 50, 76);
        SpawnBystander(z_skeletonMillitary, ZombieX + 60, 14);
    }

    static void SpawnAndKill(CreatureType type) => HitAfter(SpawnIdle(type), LethalDamage, seconds: 1);

    static void HitAfter(CommonUnitBehaviour zombie, int damage, float seconds) =>
        Timing.CallDelayed(seconds, () => AttackManager.DoAttack(dealer: null, zombie, damage, DamageType.Explosion, dmgDirX: 1),
            zombie.Object, Segment.FixedStep);
}
