/*
 * Stages rows of units on a road and gives each a condition or a death, so that their effects can
 * be compared in one picture. Build starts the battle, then schedules Show after 0.2 seconds and
 * ThrowMolotov after 3. Show clears the road, has ShowStatusEffects fill the back row at z 88, and
 * strikes down others in front at z 4 to 48. The steps share no fields but find the battle through
 * GameController.Instance, so StartBattle has to come first. The buttons call the same two methods
 * again or change the speed of the clock.
 */
using Skelmoor.Skedra;
using static Skelmoor.FearAndRageAnimation;

namespace Skelmoor.Debugging;

/// <summary>Unit effects: all conditions at the back of the road; falling, burning and getting up again in front.</summary>
sealed class DeadPage(int missionId) : BattlePage
{
    /// <summary>A mission with hardly any units on the road.</summary>
    const int QuietMissionId = 1;
    /// <summary>
    /// Has to stay above the health of the units struck down here, since each gets a single lethal
    /// blow.
    /// </summary>
    const int LethalDamage = 9999;

    /// <summary>Includes the third mission of each set, to check whether the dead look different from the living on any road.</summary>
    public static IEnumerable<NamedPage> Pages =>
    [
        new("dead", () => new DeadPage(QuietMissionId)),
        .. CreatePages("dead", Enumerable.Range(1, 8), set => new DeadPage(set * 100 + 3)),
    ];

    /// <summary>
    /// Later than Show at 0.2 seconds and the blow to the medic at about 0.8, but earlier than the
    /// molotov at 3, so the picture has no explosion in it.
    /// </summary>
    public override double ScreenshotDelaySeconds => 2;

    public override void Build()
    {
        StartBattle(missionId, [CreatureType.h_naked]);
        Timing.CallDelayed(0.2f, Show, Root, Segment.FixedStep);
        Timing.CallDelayed(3, ThrowMolotov, Root, Segment.FixedStep);
    }

    /// <summary>
    /// The == tests on the clock's scale are reliable because 0.25, 1 and 3 have exact binary
    /// values; a scale such as 0.3 might not compare equal.
    /// </summary>
    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Again", Show),
            new Choice("Lamp oil", ThrowMolotov),
            new Choice("Slow", () => Clock.Scale = 0.25, () => Clock.Scale == 0.25),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Fast", () => Clock.Scale = 3, () => Clock.Scale == 3),
        ],
    ];

    static void Show()
    {
        var battle = GameController.Instance;
        // The units are copied to an array first, since destroying them may change the register
        // during the loop. The bases are spared because the burning effects below name them as the
        // source of the damage.
        foreach (var unit in battle.UnitRegister.Units.OfType<CommonUnitBehaviour>().Where(it => it.Type != UnitType.Base).ToArray())
            unit.Destroy();

        ShowStatusEffects(battle);
        Kill(CreatureType.h_naked, -170, 4, DamageType.Fire);
        Kill(CreatureType.h_cop, -110, 4, DamageType.Melee);
        Kill(CreatureType.h_farmer, -40, 4, DamageType.Melee);
        Kill(CreatureType.h_judi, 30, 4, DamageType.Melee);
        Kill(CreatureType.h_builder, 120, 10, DamageType.Melee);
        Kill(CreatureType.z_naked, -130, 48, DamageType.Melee);
        Kill(CreatureType.z_girl, -60, 48, DamageType.Melee);
        Kill(CreatureType.b_farmer, 10, 48, DamageType.Melee);

        // The medic is set on fire first and gets the lethal blow 0.6 seconds later, so that
        // flames are already on the body when it falls.
        var burntPerson = SpawnUnit(CreatureType.h_medic, 90, 48);
        battle.FireManager.MakeRepeatDamage(burntPerson, FireManager.DefaultInterval, damageValue: 60, battle.ZombieBase);
        Timing.CallDelayed(0.6f, () => AttackManager.DoAttack(dealer: null, burntPerson, LethalDamage, DamageType.Melee, dmgDirX: 1),
            battle.Object, Segment.FixedStep);
    }

    static void ShowStatusEffects(GameController battle)
    {
        SpawnWalkingInPlace(CreatureType.h_naked, -140).BattleUnit.StartMoraleIndication(AnimationType.Fear);

        var furiousPerson = SpawnWalkingInPlace(CreatureType.h_builder, -105).BattleUnit;
        furiousPerson.StartMoraleIndication(AnimationType.Rage);
        furiousPerson.StartMoraleIndication(AnimationType.Elite);

        battle.PoisonManager!.MakeRepeatDamage(SpawnWalkingInPlace(CreatureType.h_jailer, -65), damage: 1);

        var specialist = SpawnWalkingInPlace(CreatureType.h_carlos, -30);
        // above the health bar
        var button = specialist.BattleUnit.GetBattleUnitButtonInstance(specialist.SpawnBarOffset + 15);
        button.Init(BattleUnitButton.Type.Grenade);
        button.Clicked += () => GrenadeBehaviour.SpawnGrenade(specialist);

        const float freezeSeconds = 8;
        // The same duration with full and half strength, side by side, shows how the effect varies
        // with strength.
        battle.FreezeManager.AddZoneFreeze(SpawnWalkingInPlace(CreatureType.z_cop, 25), freezeSeconds, strength: 1);
        battle.FreezeManager.AddZoneFreeze(SpawnWalkingInPlace(CreatureType.z_girl, 60), freezeSeconds, strength: 0.5f);

        var burningZombie = SpawnWalkingInPlace(CreatureType.z_naked, 95);
        // Only 4 damage each time, against 60 for the medic in front, so this zombie burns for
        // longer.
        battle.FireManager.MakeRepeatDamage(burningZombie, FireManager.DefaultInterval, damageValue: 4, battle.HumanBase);

        SpawnWalkingInPlace(CreatureType.z_naked, 130).BattleUnit.SetBonusRageEffects(true);

        var shieldedZombie = SpawnWalkingInPlace(CreatureType.z_skeleton, 170).BattleUnit;
        shieldedZombie.SetShieldEffects(true);
        shieldedZombie.SetGlowEffect(true, BattleUnit.GlowType.Blue);
    }

    /// <summary>Puts a unit at the back of the road, where it walks on the spot.</summary>
    static CommonUnitBehaviour SpawnWalkingInPlace(CreatureType type, float x)
    {
        var unit = SpawnUnit(type, x, 88);
        // With a multiplier of 0 the unit keeps its x, so the back row keeps its gaps of 35 or
        // more and nobody walks into a neighbour.
        unit.Creature.Speed.SetCustomMoverMult(0);
        return unit;
    }

    /// <summary>
    /// Spawns and strikes in one call, so the unit has no time to walk away from its place. The
    /// blow has no dealer, and its direction is 1 for people and zombies alike.
    /// </summary>
    static void Kill(CreatureType type, float x, float z, DamageType damageType) =>
        AttackManager.DoAttack(dealer: null, SpawnUnit(type, x, z), LethalDamage, damageType, dmgDirX: 1);

    /// <summary>
    /// No item is thrown: the explosion is spawned directly at x 150, z 14. The options only
    /// describe the cause, a level 1 molotov of the left team, and their zero coordinates don't
    /// move the explosion.
    /// </summary>
    static void ThrowMolotov()
    {
        var battle = GameController.Instance;
        var options = new Spawner.Options(CreatureType.item_molotov, x: 0, z: 0, level: 1);
        var cause = new Spawner.SpawnInfo { Spawner = battle.LeftTeam.Spawner, Options = options };
        battle.AoeTemplates.Spawn(Aoe.Template.MolotovExplosion, new Vector3(150, 0, 14), cause);
    }
}
