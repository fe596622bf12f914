using BattleStateEnum = Skelmoor.GameController.BattleStateEnum;

namespace Skelmoor.Debugging;

/// <summary>Simulates a series of battles, each starting when the last one ends, until the developer stops it.</summary>
public sealed partial class DebugManager
{
    /// <summary>The running or last series. Static, because each battle has its own panel.</summary>
    static SimulationData? staticSimulationData;

    /// <summary>The kind of player in the next series; null for the standard group, which spawns automatically.</summary>
    static CardPlayer.Policy? nextPolicy;

    internal static SimulationData? Series => staticSimulationData;

    public static bool IsSimulationInProgress() => staticSimulationData is { IsFinished: false };

    void AddSimulationRows()
    {
        rows.NewLine();
        rows.Button(() => IsSimulationInProgress() ? "Stop" : "Simulate", ToggleSimulation);
        rows.Button(() => $"Player: {(nextPolicy == null ? "group" : nextPolicy)}", ChooseNextPolicy);
        rows.Text(() => Series is { } series ? $"W/L: {series.LeftTeamWinCount}/{series.LeftTeamLoseCount}" : "W/L:");
        rows.Text(() => Series is { } series
            ? FormattableString.Invariant($"HP: {series.AvgHumanBaseHP:G3}/{series.AvgRightBaseHP:G3}") : "HP:");
    }

    static void ChooseNextPolicy()
    {
        var all = Enum.GetValues<CardPlayer.Policy>();
        int next = nextPolicy == null ? 0 : Array.IndexOf(all, nextPolicy.Value) + 1;
        nextPolicy = next < all.Length ? all[next] : null;
    }

    /// <summary>Stops the series or starts one. Its battles run at full speed, or at this battle's speed if that is paused.</summary>
    void ToggleSimulation()
    {
        if (IsSimulationInProgress())
        {
            StopSimulation();
        }
        else if (nextPolicy == null && BattleParams.Instance.HumanStartGroup == "")
        {
            Log.Warning("humanStartGroup is empty");
            return;
        }
        else
        {
            float speed = isBattlePaused ? battle.BattleSpeed : GameController.MaxBattleSpeed;
            staticSimulationData = new SimulationData(speed, nextPolicy);
        }

        // Results are only recorded if no deck is set, so a series sets the player's own.
        GameController.Settings.Deck = IsSimulationInProgress() ? [.. GameController.Settings.PlayerDeck] : null;
        battle.RestartBattle();
    }

    static void StopSimulation()
    {
        if (!IsSimulationInProgress())
            return;

        staticSimulationData!.Finish();
        Log.Info($"after {staticSimulationData.CurrentBattleCount} battles\n{staticSimulationData.Statistics}");
    }

    /// <summary>Makes this battle play automatically as part of the series. Called once it has been built.</summary>
    void ContinueBattlesSimulation(SimulationData series)
    {
        series.Statistics.Observe(battle);
        battle.BattleEnded += () => RecordEndAndRestart(series);
        battle.UnitRegister.UnitWasAttacked += (_, attacked, _, _, _, _) => RecordHit(series, attacked);
        // a developer who quits from the pause menu wants to play the next battle himself
        battle.ExitProcessBegin += StopSimulation;

        if (series.Policy is { } policy && battle.HasHiring)
            new CardPlayer(battle, policy, battle.BattleMode.Deck, series.CurrentBattleCount).Start();
        else
            SetHumanSpawnerToAuto();

        battle.BattleSpeed = series.SimulationSpeed;
        // arena battles would wait until the player presses "begin"
        battle.Blocked = false;
    }

    void RecordEndAndRestart(SimulationData series)
    {
        if (series.IsFinished)
            return;

        if (battle.BattleState == BattleStateEnum.LeftTeamWon)
            series.AddLeftTeamWin(GetHealthShare(battle.LeftTeam.Base));
        else
            series.AddLeftTeamLose(GetHealthShare(battle.RightTeam.Base));

        battle.RestartBattle();
    }

    /// <summary>Returns a base's remaining health as a fraction; 0 if the battle has no such base.</summary>
    static float GetHealthShare(CommonBaseBehaviour? teamBase) => teamBase?.HealthPoints.CurrentInFraction ?? 0;

    void RecordHit(SimulationData series, ICommonBehaviour attacked)
    {
        float left = battle.LeftTeam.Base?.XZ.X ?? GameController.DefaultBusBorderX;
        float right = battle.RightTeam.Base?.XZ.X ?? GameController.DefaultBarricadeBorderX;
        float position = (attacked.XZ.X - left) / (right - left);
        bool isCreature = attacked.Type is UnitType.Human or UnitType.Zombie;
        bool isOnRoad = position is >= 0 and <= 1;
        if (!series.IsFinished && isCreature && isOnRoad)
            series.AddAttackHeatMapValue(position);
    }

    void SetHumanSpawnerToAuto()
    {
        battle.LeftTeam.Spawner.InitWithDeckString(BattleParams.Instance.HumanStartGroup);
        battle.LeftTeam.Spawner.Restart();
    }
}
