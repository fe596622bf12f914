using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A zombie with a special ability, and people as its targets, on repeat.</summary>
sealed class TricksPage(CreatureType who) : BattlePage
{
    const int MissionId = 1;
    const float SecondsEach = 10, ZombieX = 90;

    /// <summary>Enough health for all to survive.</summary>
    const int Sturdy = 2000;

    static readonly Dictionary<CreatureType, Action<CreatureType>> scenes = new()
    {
        [z_witch] = static it => Coming(it, 220),
        [z_kamikaze] = static it => Coming(it, 140),
        [z_builderRun] = static it => Coming(it, 140),
        [z_crank] = static it => Coming(it, 140),
        [z_dog] = static it => Coming(it, 200),
        [z_chopper] = static it => Coming(it, -20),
        [z_puke] = static it => Resting(it),
        [z_smoker] = static it => Resting(it),
        [z_psy] = static it => Resting(it),
        [z_demon] = static it => Resting(it),
        [z_preEgg] = static it => Resting(it),
        [z_insect] = static it => Resting(it, h_cop),
        [z_alienCop] = static it => Resting(it).Creature.HealthPoints.Subtract(100),
        [z_shielder] = Shielding,
        [z_megavolt] = static it => Struck(Resting(it), 10, seconds: 3),
        [z_egg] = static it => Struck(Resting(it), 10, seconds: 0.5f),
        [z_boomer] = Falling,
        [z_yellowFat] = Falling,
        [z_putrid] = Falling,
        [z_prisoner] = Falling,
        [z_preAlien] = Falling,
        [z_chineseExpl] = Falling,
        [z_firefighter] = Falling,
    };

    public static IEnumerable<NamedPage> Pages => Family("tricks", scenes.Keys, static it => new TricksPage(it));

    public override double SecondsBeforeShot => 1.5;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        .. scenes.Keys.Chunk(12).Select(row => row
            .Select(it => new Choice($"{it}"[2..], () => Gallery.Open($"tricks:{it}"), () => it == who)).ToArray()),
    ];

    public override void Build() => Begin(MissionId, [h_naked]).RunRoutineOnSceneObject(CoRepeat(), Segment.FixedStep);

    IEnumerator<float> CoRepeat()
    {
        yield return Timing.WaitForSeconds(0.1f);
        while (true)
        {
            ClearRoad();
            scenes[who](who);
            yield return Timing.WaitForSeconds(SecondsEach);
        }
    }

    /// <summary>Puts a unit on the road that neither moves nor attacks.</summary>
    static void Bystander(CreatureType type, float x, float z = GameController.RoadMiddleZ)
    {
        var creature = PutOnRoad(type, x, z).Creature;
        creature.HealthPoints.Max = Sturdy;
        creature.HealthPoints.Current = Sturdy;
        creature.Agility = 0;
        creature.Aggression = 0;
        creature.Speed.SetCustomSpeed(0);
    }

    static void Coming(CreatureType type, float x)
    {
        Bystander(h_builder, -70);
        PutOnRoad(type, x).Creature.Agility = 100;
    }

    /// <summary>Puts the zombie in front of its victims. It doesn't walk, and uses its ability each time it rests.</summary>
    static CommonUnitBehaviour Resting(CreatureType type, CreatureType victim = h_builder)
    {
        Bystander(victim, -40);
        Bystander(h_naked, 10, 14);
        Bystander(h_jailer, -90, 76);
        var zombie = (ZombieBehaviour)PutOnRoad(type, ZombieX);
        zombie.Creature.Agility = 0;
        zombie.SpecialActionProbability = 100;
        return zombie;
    }

    static void Shielding(CreatureType type)
    {
        Resting(type);
        Bystander(z_soldier, ZombieX + 50, 76);
        Bystander(z_skeletonMillitary, ZombieX + 60, 14);
    }

    static void Falling(CreatureType type) => Struck(Resting(type), Sturdy, seconds: 1);

    static void Struck(CommonUnitBehaviour zombie, int damage, float seconds) =>
        Timing.CallDelayed(seconds, () => AttackManager.DoAttack(null, zombie, damage, DamageType.Explosion, 1),
            zombie.Object, Segment.FixedStep);
}
