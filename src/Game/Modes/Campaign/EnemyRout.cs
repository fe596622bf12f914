using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Makes the enemies give up once their base is destroyed: zombies collapse, bandits run away. This doesn't count as killing them, and
/// gives no reward.
/// </summary>
static class EnemyRout
{
    /// <summary>Seconds between two checks. At each, one unit in <see cref="GiveUpOdds"/> gives up.</summary>
    const float SecondsBetweenChecks = 0.12f;
    const int GiveUpOdds = 3;

    const float RunSpeedFactor = 1.6f;

    /// <summary>Makes more and more enemies give up, in fixed steps until the battle scene ends.</summary>
    public static IEnumerator<float> CoSpread(GameController battle)
    {
        // Doesn't use the battle's dice, but a seed that is the same for the same fight.
        var random = new Random(battle.Tick);
        foreach (var corpse in battle.CorpseManager.Corpses)
            corpse.PreventSpawning();

        while (true)
        {
            foreach (var enemy in battle.UnitRegister.RightUnits.Concat(battle.UnitRegister.NeutralUnits).ToArray())
            {
                if (random.Next(GiveUpOdds) == 0)
                    GiveUp(enemy);
            }

            yield return Timing.WaitForSeconds(SecondsBetweenChecks);
        }
    }

    static void GiveUp(ICommonBehaviour enemy)
    {
        if (enemy is ZombieBehaviour { IsDead: false } zombie)
        {
            GameController.Instance.BattleEffects.ShowCollapse(zombie);
            zombie.Destroy();
        }
        else if (enemy is CommonHumanBehaviour { IsDead: false, HighPriorityCustomMainLoopAction: null } bandit)
        {
            bandit.Creature.Speed.SetCustomSpeed(bandit.Creature.Speed.DefaultSpeed * RunSpeedFactor);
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
