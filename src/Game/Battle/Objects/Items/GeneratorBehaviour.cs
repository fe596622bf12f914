/*
 * Runs one routine that plays the spawn clip and then alternates between an idle wait and an
 * action that drops water. Init reads the interval once and starts the routine. Death ends the
 * loop, and MachineBehaviour plays it out in a routine of its own.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A generator of water: from time to time it puts some on the road, and loses a little health.</summary>
public sealed class GeneratorBehaviour : MachineBehaviour
{
    const int WaterPerDrop = 25;

    float spawnWaterIntervalInSeconds;

    public override CreatureType CreatureType => CreatureType.item_generator;

    protected override float BarHeight => 48;

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        spawnWaterIntervalInSeconds = GetUpgradeValue(BattleItemUpgradeManager.UpgradeType.SpawnSpeed);
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    IEnumerator<float> CoStates()
    {
        yield return Timing.WaitFor(CoSpawn());

        while (!IsDead)
        {
            yield return Timing.WaitFor(CoIdle());
            yield return Timing.WaitFor(CoSpawnResource());
        }
    }

    IEnumerator<float> CoIdle()
    {
        Animator.Play(ClipData.HashIdle);
        double end = Clock.Fixed + spawnWaterIntervalInSeconds;
        while (IsWaitingUntil(end))
            yield return Timing.WaitForFrame;
    }

    IEnumerator<float> CoSpawnResource()
    {
        var battle = GameController.Instance;
        // Death also cuts the idle wait short, so it is checked again here. A skipped drop costs
        // no health, and the next try comes after another full interval.
        if (IsDead || !battle.IsInProgress || battle.LeftTeam.WaterManagerOrNull == null)
            yield break;

        yield return Timing.WaitFor(CoPlay(ClipData.HashAction));

        // The water comes out even if the generator has been destroyed meanwhile.
        var offset = new Vector3(battle.Dice.Range(-8f, 8f), 0, battle.Dice.Range(-9f, -1f));
        FxLoot.Create(XYZ + offset, BattleLoot.InBattleItemType.Water, WaterPerDrop);

        // The generator is its own dealer here, so a fatal loss counts as wearing out and brings
        // no explosion.
        if (!IsDead)
            WearDown(BattleParams.Instance.GeneratorOnSpawnDamage, dmgDirX: 1);
    }
}
