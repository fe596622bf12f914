namespace Skelmoor.Debugging;

public sealed partial class DebugManager
{
    /// <summary>The results of a series of battles. They outlive each battle.</summary>
    /// <param name="speed">the speed of every battle</param>
    /// <param name="policy">the kind of player who hires units; null for the standard group, which spawns automatically</param>
    internal sealed class SimulationData(float speed, CardPlayer.Policy? policy)
    {
        public const int HeatMapLength = 100;

        public float SimulationSpeed => speed;
        public CardPlayer.Policy? Policy => policy;
        public FightStatistics Statistics { get; } = new();

        public int LeftTeamWinCount { get; private set; }
        public int LeftTeamLoseCount { get; private set; }
        public int CurrentBattleCount => LeftTeamWinCount + LeftTeamLoseCount;

        /// <summary>The average health of the bus after victories, as a fraction.</summary>
        public float AvgHumanBaseHP { get; private set; }

        /// <summary>The average health of the barricade after defeats, as a fraction.</summary>
        public float AvgRightBaseHP { get; private set; }

        /// <summary>Whether the developer has stopped the series. Its results are kept.</summary>
        public bool IsFinished { get; private set; }

        /// <summary>Hits on each hundredth of the road.</summary>
        public List<int> AttackHeatMap { get; } = [.. new int[HeatMapLength]];

        public void Finish() => IsFinished = true;

        public void AddLeftTeamWin(float humanBaseHP)
        {
            AvgHumanBaseHP = (AvgHumanBaseHP * LeftTeamWinCount + humanBaseHP) / (LeftTeamWinCount + 1);
            LeftTeamWinCount++;
        }

        public void AddLeftTeamLose(float rightBaseHP)
        {
            AvgRightBaseHP = (AvgRightBaseHP * LeftTeamLoseCount + rightBaseHP) / (LeftTeamLoseCount + 1);
            LeftTeamLoseCount++;
        }

        /// <param name="position0to1">0 at the bus, 1 at the barricade</param>
        public void AddAttackHeatMapValue(float position0to1) =>
            AttackHeatMap[Math.Clamp((int)(position0to1 * AttackHeatMap.Count), 0, AttackHeatMap.Count - 1)]++;
    }
}
