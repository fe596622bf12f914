using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Lets the losers give up once their base has fallen: zombies drop where they stand, bandits run. Nobody has killed them, so it pays
/// nothing and counts for nothing.
/// </summary>
static class Rout
{
    /// <summary>Seconds between two looks. At each, one unit in <see cref="OneIn"/> gives up.</summary>
    const float SecondsBetweenLooks = 0.12f;
    const int OneIn = 3;

    const float RunsFasterBy = 1.6f;

    /// <summary>Lets more and more losers give up, in fixed steps for as long as the battle is shown.</summary>
    public static IEnumerator<float> CoSpread(GameController battle)
    {
        // The battle's dice are left alone. With this seed the same fight still ends the same way.
        var luck = new Random(battle.Tick);
        foreach (var corpse in battle.CorpseManager.Corpses)
            corpse.PreventSpawning();
        while (true)
        {
            foreach (var loser in battle.UnitRegister.RightUnits.Concat(battle.UnitRegister.NeutralUnits).ToArray())
            {
                if (luck.Next(OneIn) == 0)
                    GiveUp(loser);
            }
            yield return Timing.WaitForSeconds(SecondsBetweenLooks);
        }
    }

    static void GiveUp(ICommonBehaviour loser)
    {
        if (loser is ZombieBehaviour { IsDead: false } zombie)
        {
            GameController.Instance.BattleEffects.ShowCollapse(zombie);
            zombie.Destroy();
        }
        else if (loser is CommonHumanBehaviour { IsDead: false, HighPriorityCustomMainLoopAction: null } bandit)
        {
            bandit.Creature.Speed.AddCustomSpeedMultiplier(RunsFasterBy);
            bandit.HighPriorityCustomMainLoopAction = CoRunBack(bandit);
        }
    }

    static IEnumerator<float> CoRunBack(CommonHumanBehaviour bandit)
    {
        bandit.ClearTarget();
        bandit.Mover.LookAtDir(-Spawner.TeamToDir(bandit.Team));
        while (!bandit.IsPastRoadEnd)
        {
            bandit.BattleUnit.PlayClipIfNotPlaying(bandit.ClipMove);
            bandit.Mover.MoveForward();
            yield return Timing.WaitForFrame;
        }
        bandit.Destroy();
    }
}
