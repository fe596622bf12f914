/*
 * Spawns a row of victims, one for each entry of the table, and applies the entry's effect to each
 * at once. Build hands CoRepeat to the stage as a fixed-step routine. CoRepeat waits, clears the
 * road, then goes through the table, where Put spawns the victim and the entry's lambda does the
 * rest. This repeats every 3 seconds.
 */
using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The effects of all kinds of hits, side by side, on repeat.</summary>
sealed class HitsPage : BattlePage
{
    const int MissionId = 102;
    /// <summary>
    /// Eight cases reach from -170 to -170 + 46 * 7 = 152, so more of them need a smaller spacing
    /// to fit the same stretch.
    /// </summary>
    const float FirstX = -170, Spacing = 46, SceneSeconds = 3;

    /// <summary>
    /// The order matters: CoRepeat gives a level to the entry at index 4 and shows the synergy at
    /// the place of index 1.
    /// </summary>
    static readonly (CreatureType Victim, Action<CommonUnitBehaviour> Apply)[] cases =
    [
        (h_naked, it => Hit(it, 20, DamageType.Melee)),
        // not a hit, but a damage bonus, which has its own effect
        (h_cop, it => it.ApplyEnhancedTeam(share: 1)),
        (z_naked, it => Hit(it, 20, DamageType.Range)),
        (z_builder, it => HitCritically(it)),
        (z_cop, it => Hit(it, 9, DamageType.Poison)),
        (z_naked, it => Hit(it, it.Creature.HealthPoints.Total, DamageType.Melee)),
        // damage far above its health tears a zombie apart
        (z_naked, it => Hit(it, 999, DamageType.Melee)),
        (z_boomer, it => GameController.Instance.BattleEffects.SpawnBloodExplosion(it.XYZ with { Z = 0 })),
    ];

    public static IEnumerable<NamedPage> Pages => [new("hits", () => new HitsPage())];

    /// <summary>
    /// A tenth of a second into the first scene, which starts only after one full wait.
    /// </summary>
    public override double ScreenshotDelaySeconds => SceneSeconds + 0.1;

    public override void Build()
    {
        var stage = StartBattle(MissionId, [h_naked]);
        stage.RunRoutineOnSceneObject(CoRepeat(), Segment.FixedStep);
    }

    static IEnumerator<float> CoRepeat()
    {
        var battle = GameController.Instance;
        var set = UnitSet.Jailers;
        while (true)
        {
            yield return Timing.WaitForSeconds(SceneSeconds);

            // Copied to a list, because unregistering a unit changes the collection that the loop
            // would be reading.
            foreach (var unit in battle.UnitRegister.Units.OfType<CommonUnitBehaviour>().ToList())
            {
                battle.UnitRegister.UnregisterUnit(unit);
                unit.Object.Destroy();
            }

            for (int i = 0; i < cases.Length; i++)
            {
                // the fifth unit has a level, which is shown on a badge
                int level = i == 4 ? 3 : 0;
                cases[i].Apply(Put(cases[i].Victim, FirstX + Spacing * i, level));
            }

            // the synergy of another set each time
            battle.BattleEffects.SpawnSynergyBlinkFx(set, new Vector2(FirstX + Spacing, 80));
            // Goes through the sets by enum value and returns to Jailers after Rednecks, so a set
            // added behind Rednecks would not appear.
            set = set == UnitSet.Rednecks ? UnitSet.Jailers : set + 1;
        }
    }

    static CommonUnitBehaviour Put(CreatureType type, float x, int level)
    {
        // The type alone decides the team, so the table needs no column for it.
        var team = GameController.Instance.GetTeam(Spawner.GetSpawnTeamForUnit(type, UnitTeam.None));
        var unit = team.Spawner.SpawnUnit(new Spawner.Options(type, x, 30, level))!;
        // Does nothing for a unit without a health bar.
        unit.HealthBar?.HiddenByPreparing = false;
        return unit;
    }

    /// <summary>
    /// The blow points left for the left team and right for the others.
    /// </summary>
    static void Hit(CommonUnitBehaviour unit, int damage, DamageType type) =>
        AttackManager.DoAttack(dealer: null, unit, damage, type, unit.Team == UnitTeam.Left ? -1 : 1);

    static void HitCritically(CommonUnitBehaviour unit) =>
        AttackManager.DoAttack(dealer: null, unit, 10, DamageType.Melee, dmgDirX: 1, options => options.Critical = true);
}
