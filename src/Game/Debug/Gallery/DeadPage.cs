/*
 * Starts a battle through BattlePage.Begin and, a moment later, puts units on the road, each group
 * in another plight. Show does the staging: Put spawns a unit for the team its type belongs to,
 * and Kill deals it one huge blow. The dead are left to the battle's CorpseManager, from which
 * BurnBodies takes them.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>What becomes of people on the road: stunned, slowed, on fire, burst, fallen, and up again.</summary>
sealed class DeadPage : BattlePage
{
    /// <summary>Hardly anybody is on the road there.</summary>
    const int MissionId = 1;
    const int Deadly = 9999;

    /// <summary>
    /// Leaves about 1.8 seconds after Show, which runs at 0.2, for the effects to be seen.
    /// </summary>
    public override double SecondsBeforeShot => 2;

    public override void Build()
    {
        Begin(MissionId, [CreatureType.h_naked]);
        // Show needs the running battle's teams and managers, so it is put off to a fixed step
        // shortly after Begin rather than called from Build.
        Timing.CallDelayed(0.2f, Show, Root, Segment.FixedStep);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Again", Show),
            new Choice("Bodies burn", BurnBodies),
            new Choice("Slow", () => Clock.Scale = 0.25, () => Clock.Scale == 0.25),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Fast", () => Clock.Scale = 3, () => Clock.Scale == 3),
        ],
    ];

    /// <summary>
    /// Clears nothing first, so "Again" adds another set of units to whatever is still on the road.
    /// </summary>
    static void Show()
    {
        var battle = GameController.Instance;
        ((CommonHumanBehaviour)Put(CreatureType.h_builder, -170, 20)).SpawnBalloon(UnitReplics.ReplicType.Sorry);
        battle.FreezeManager.AddZoneFreeze(Put(CreatureType.z_cop, 50, 85), 8, 1);
        battle.FreezeManager.AddZoneFreeze(Put(CreatureType.z_cop, 100, 85), 8, 0.9f);
        battle.FireManager.MakeRepeatDamage(Put(CreatureType.z_builder, 160, 85), FireManager.DefaultInterval, 8, battle.HumanBase!);
        Kill(CreatureType.h_naked, -110, 10, DamageType.Fire);
        Kill(CreatureType.z_naked, -40, 10, DamageType.Fire);
        Kill(CreatureType.h_cop, -130, 45, DamageType.Melee);
        Kill(CreatureType.h_farmer, -60, 45, DamageType.Melee);
        Kill(CreatureType.z_cop, 10, 45, DamageType.Melee);
        Kill(CreatureType.z_boomer, 110, 25, DamageType.Melee);
    }

    /// <summary>
    /// The type alone decides the side: GetSpawnTeamForUnit names the team, and that team's spawner
    /// makes the unit. Callers use the result at once, so the spawn has to succeed.
    /// </summary>
    static CommonUnitBehaviour Put(CreatureType type, float x, float z)
    {
        var team = GameController.Instance.GetTeam(Spawner.GetSpawnTeamForUnit(type, UnitTeam.None));
        return team.Spawner.SpawnUnit(new Spawner.Options(type, x, z, 0))!;
    }

    /// <summary>
    /// There is no attacker, hence the null; the kind of damage is what differs from one call to
    /// the next.
    /// </summary>
    static void Kill(CreatureType type, float x, float z, DamageType how) => AttackManager.DoAttack(null, Put(type, x, z), Deadly, how, 1);

    static void BurnBodies()
    {
        var manager = GameController.Instance.CorpseManager;
        // Goes through a copy, so that Burn may change the collection of corpses during the loop.
        foreach (var corpse in manager.Corpses.ToArray())
            manager.Burn(corpse);
    }
}
