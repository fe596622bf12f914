using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How a battle ends: whose base falls first has lost. Then everybody sees it fall, and the player hears how he did.</summary>
public sealed partial class GameController
{
    const float SecondsBeforeResult = 0.4f;

    bool leftExplosionsFinished;
    bool rightExplosionsFinished;
    bool victoryLootFinished;

    /// <summary>Once, when it is decided.</summary>
    public event Action BattleEnded = delegate { };

    /// <summary>The road is quiet, and the player may hear how he did.</summary>
    public event Action ResultDue = delegate { };

    /// <summary>The base of the loser has come down, and there is nothing more to see.</summary>
    public bool IsOver => BattleState switch
    {
        BattleStateEnum.LeftTeamWon => rightExplosionsFinished,
        BattleStateEnum.RightTeamWon => leftExplosionsFinished,
        _ => false,
    };

    /// <summary>What a win is worth now.</summary>
    public int Stars => MissionsStorage.GetStarCountForBusHP(HumanBase!.HealthPoints.CurrentInPercent, Settings.Mission!);

    /// <summary>The first report decides.</summary>
    void End(BattleStateEnum state)
    {
        if (BattleState != BattleStateEnum.InProgress)
            return;
        BattleState = state;
        // What falls because the scene is taken down is neither a win nor a loss.
        if (!Running)
            return;
        Log.Line($"battle ended, time: {BattleDuration:0.0}, ticks: {Tick}");
        LeftTeam.Spawner.Stop();
        RightTeam.Spawner.Stop();
        SoundManager.Instance?.FadeBattleSounds();
        if (!Settings.IsTrial)
            Record(state);
        this.RunRoutineOnSceneObject(state == BattleStateEnum.LeftTeamWon ? CoHumansWonScenario() : CoZombiesWonScenario(), Segment.FixedStep);
        BattleEnded();
    }

    /// <summary>Where no barricade stands, the last boss bars the road.</summary>
    void EndWithBoss(ICommonBehaviour dead)
    {
        if (dead.CreatureType != CreatureType.z_cephalopoda)
            return;
        rightExplosionsFinished = true;
        End(BattleStateEnum.LeftTeamWon);
    }

    void Record(BattleStateEnum state)
    {
        if (state != BattleStateEnum.LeftTeamWon)
        {
            MissionsStorage.Instance.AddMissionLossOrExit(Settings.Mission!.Id);
            return;
        }
        // Before the win counts: the wins until now raise the chances.
        BattleLoot.CalcActualMissionReward(Settings.Mission!);
        MissionsStorage.Instance.ItemIndicesToGiveAfterMission = [.. BattleLoot.ActualMissionItemsReward!.Indices];
        MissionsStorage.Instance.AddMissionWin(Settings.Mission!.Id, Stars);
    }

    IEnumerator<float> CoHumansWonScenario()
    {
        // Behind the last boss the road ends: nothing lies there, and the bus stays.
        if (!Settings.Mission!.IsCephalopodaMission)
            yield return Timing.WaitFor(CoClearTheRoad());
        yield return Timing.WaitForSeconds(SecondsBeforeResult);
        UnitRegister.UnregisterUnit(HumanBase!);
        ResultDue();
    }

    /// <summary>People step aside, the barricade falls and leaves what was behind it, and the bus drives through.</summary>
    IEnumerator<float> CoClearTheRoad()
    {
        foreach (var unit in LeftTeam.TeamUnits.ToArray())
            (unit as CommonHumanBehaviour)?.MoveAwayFromBusWay();
        VictoryLootPresenter!.Finished += () => victoryLootFinished = true;
        VictoryLootPresenter.PresentLoot(ZombieBase!.XYZ);
        while (!rightExplosionsFinished || !victoryLootFinished)
            yield return Timing.WaitForFrame;
        (HumanBase as BusBehaviour)?.BeginVictoryMove();
    }

    IEnumerator<float> CoZombiesWonScenario()
    {
        while (!leftExplosionsFinished)
            yield return Timing.WaitForFrame;
        ResultDue();
    }
}
