using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The life of a base in ten seconds: the bus arrives, a unit gets off, and one base is gradually destroyed.</summary>
/// <param name="loser">the side whose base falls</param>
sealed class BasesPage(UnitTeam loser, int missionId) : BattlePage
{
    const int HitCount = 10;
    const float FirstHitSeconds = 3, HitIntervalSeconds = 0.5f;

    public static IEnumerable<NamedPage> Pages =>
    [
        new("bases:bus", () => new BasesPage(loser: UnitTeam.Left, missionId: 106)),
        new("bases:barricade", () => new BasesPage(loser: UnitTeam.Right, missionId: 106)),
        new("bases:tollgate", () => new BasesPage(loser: UnitTeam.Right, missionId: 501)),
    ];

    public override double ScreenshotDelaySeconds => 8.5;

    public override void Build()
    {
        var stage = StartBattle(missionId, [CreatureType.h_cop]);
        stage.RunRoutineOnSceneObject(CoDestroyBase(), Segment.FixedStep);
    }

    IEnumerator<float> CoDestroyBase()
    {
        var battle = GameController.Instance;
        ((HumanSpawner)battle.LeftTeam.Spawner).SpawnQueue.Enqueue(CreatureType.h_cop);
        yield return Timing.WaitForSeconds(FirstHitSeconds);

        var target = loser == UnitTeam.Left ? battle.HumanBase : battle.ZombieBase;
        // rounded up, so that the last hit destroys the base
        int damage = target.HealthPoints.Total / HitCount + 1;
        while (!target.IsDead)
        {
            AttackManager.DoAttack(target, target, damage, DamageType.Melee, dmgDirX: 1);
            yield return Timing.WaitForSeconds(HitIntervalSeconds);
        }
    }
}
