using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A specialist in the situation for which his special is designed, on repeat.</summary>
sealed class SpecialsPage(CreatureType specialistType) : BattlePage
{
    const int MissionId = 1;
    const float SceneSeconds = 9, StartX = -100;
    const float BusArrivalSeconds = 3;

    /// <summary>Enough health to survive.</summary>
    const int HighHealth = 600;
    const int LethalDamage = 600;

    static readonly Dictionary<CreatureType, Action<CreatureType>> scenes = new()
    {
        [h_judi] = SpawnCorneredShooter,
        [h_hero] = SpawnCorneredShooter,
        [h_cop] = SpawnCorneredShooter,
        [h_charlotte] = SpawnCorneredShooter,
        [h_agent] = it => SpawnFacing(it, distance: 140),
        [h_flamethrower] = it => SpawnFacing(it, distance: 90),
        [h_carol] = it => SpawnFacing(it, distance: 170),
        [h_gorvash] = it => SpawnFacing(it, distance: 170),
        [h_mechanic] = it => SpawnFacing(it, distance: 120),
        [h_saw] = it => SpawnFacing(it, distance: 40).HasPendingCriticalAttack = true,
        [h_grenader] = ThrowGrenade,
        [h_queen] = ThrowGrenade,
        // the next hit uses up the shield
        [h_heavyGuard] = it => SpawnFacing(it, distance: 50).Creature.HealthPoints.ShieldCurrent = 1,
        [h_berserker] = it => Wound(SpawnFacing(it, distance: 200)),
        [h_chopper] = it =>
        {
            var chopper = Wound(SpawnFacing(it, distance: 200));
            ((IHasManualSpecial)chopper).Special.RequestSpecialAction();
        },
        [h_glenn] = it => AttackManager.DoAttack(dealer: null, Put(it, StartX), LethalDamage, DamageType.Melee, dmgDirX: -1),
        [h_medic] = it =>
        {
            var medic = Put(it, StartX);
            Wound(SpawnBeside(medic, h_builder));
        },
        [h_soldierCap] = CommandSoldiers,
        [h_welder] = SpawnAtDamagedBus,
        [h_specops] = LandUnit,
    };

    public static IEnumerable<NamedPage> Pages => CreatePages("specials", scenes.Keys, it => new SpecialsPage(it));

    public override double ScreenshotDelaySeconds => specialistType == h_welder ? BusArrivalSeconds + 3 : 1.5;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows => [.. scenes.Keys.Select(CreateChoice).Chunk(10)];

    Choice CreateChoice(CreatureType type)
    {
        // "judi" for h_judi
        string label = $"{type}"["h_".Length..];
        return new Choice(label, () => Gallery.Open($"specials:{type}"), () => type == specialistType);
    }

    public override void Build()
    {
        var stage = StartBattle(MissionId, [h_naked]);
        SpecialPowerManager.Instance.SetSpecialPowerOpen(specialistType, isOpened: true);
        stage.RunRoutineOnSceneObject(CoRepeat(), Segment.FixedStep);
    }

    IEnumerator<float> CoRepeat()
    {
        // the mission's start wave must be on the road to be cleared, and a welder needs the bus
        yield return Timing.WaitForSeconds(specialistType == h_welder ? BusArrivalSeconds : 0.1f);

        // Glenn first dies and rises again, and a repair takes time
        bool takesLong = specialistType is h_glenn or h_welder;
        while (true)
        {
            StopWavesAndClearRoad();
            scenes[specialistType](specialistType);
            yield return Timing.WaitForSeconds(takesLong ? 2 * SceneSeconds : SceneSeconds);
        }
    }

    static CommonUnitBehaviour Put(CreatureType type, float x, float z = GameController.RoadMiddleZ)
    {
        var unit = SpawnUnit(type, x, z);
        // the chances, in percent, that the unit walks on and that it strikes, so it never hesitates
        unit.Creature.Agility = 100;
        unit.Creature.Aggression = 100;
        return unit;
    }

    /// <summary>Puts a zombie with a lot of health and little damage on the road.</summary>
    static CommonUnitBehaviour SpawnDummy(float x, float z = GameController.RoadMiddleZ)
    {
        var dummy = Put(z_girl, x, z);
        dummy.Creature.HealthPoints.Max = HighHealth;
        dummy.Creature.HealthPoints.Current = HighHealth;
        dummy.Creature.MeleeDamage.Value = 3;
        return dummy;
    }

    static CommonUnitBehaviour SpawnFacing(CreatureType type, float distance)
    {
        SpawnDummy(StartX + distance);
        return Put(type, StartX);
    }

    static CommonUnitBehaviour SpawnBeside(CommonUnitBehaviour unit, CreatureType other) => Put(other, unit.XZ.X + 30, unit.XZ.Y + 10);

    static CommonUnitBehaviour Wound(CommonUnitBehaviour unit)
    {
        unit.Creature.HealthPoints.Subtract(unit.Creature.HealthPoints.Max * 6 / 10);
        return unit;
    }

    /// <summary>Puts a shooter close to a zombie. All except Charlotte have an empty gun, so that they use their special.</summary>
    static void SpawnCorneredShooter(CreatureType type)
    {
        SpawnDummy(36);
        var shooter = Put(type, 0);
        if (type != h_charlotte)
            shooter.Creature.Weapon!.Cage.Reload(count: 0);
    }

    static void ThrowGrenade(CreatureType type)
    {
        var thrower = Put(type, StartX);
        var landingPosition = GrenadeBehaviour.GetLandingPosition(thrower);
        SpawnDummy(landingPosition.X, landingPosition.Z).Creature.Speed.SetCustomSpeed(0);
        ((IHasManualSpecial)thrower).Special.RequestSpecialAction();
    }

    static void CommandSoldiers(CreatureType type)
    {
        SpawnBeside(Put(type, StartX), h_lightSoldier);
        // many weak enemies, because the captain only gives the order when he attacks a new target
        for (int i = 0; i < 8; i++)
            SpawnDummy(60 + 20 * i).Creature.HealthPoints.Current = 1;
    }

    static void SpawnAtDamagedBus(CreatureType type)
    {
        var bus = GameController.Instance.HumanBase.HealthPoints;
        bus.Current = bus.Max / 2;
        Put(type, GameController.Instance.BattleBus.DoorX, GameController.RoadMiddleZ + 10);
    }

    static void LandUnit(CreatureType type)
    {
        SpawnDummy(200);
        GameController.Instance.LeftTeam.Spawner.SpawnAction(type, new Vector3(-40, 0, GameController.RoadMiddleZ));
    }
}
