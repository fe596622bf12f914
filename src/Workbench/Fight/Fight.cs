using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Simulates a campaign battle without a window, until a base falls.</summary>
static class Fight
{
    const int BarrelMissionId = 102;

    /// <summary>
    /// A longer fight is stopped, and counts as endless. Untrained people may need a quarter of an hour against the eggs of the seventh
    /// set. Elsewhere, a fight that drags on for so long goes unseen.
    /// </summary>
    const double MaxSeconds = 1200;

    /// <param name="Stars">0 for a defeat or a stopped fight</param>
    /// <param name="IsStalled"><see cref="RoadMonitor.IsStalled"/></param>
    /// <param name="NextRoll">the next random number, which only matches if the whole fight did</param>
    public readonly record struct Outcome(
        bool IsDecided, bool IsWon, int Stars, double Seconds, int BusHealth, int HiredCount, int KilledCount, bool IsStalled, int Ticks,
        int NextRoll)
    {
        public required int DroppedCount { get; init; }

        /// <summary>Seconds from the last enemy to the end of the fight.</summary>
        public required double SecondsUnopposed { get; init; }

        /// <summary>The most units on the road at once.</summary>
        public required int PeakUnits { get; init; }

        /// <summary>The most units at once that were created by others, such as eggs.</summary>
        public required int PeakSummons { get; init; }

        /// <summary>The longest that one of the player's people stood idle near an enemy, in seconds.</summary>
        public required double LongestIdle { get; init; }
        public required IReadOnlyDictionary<CreatureType, int> Hires { get; init; }
    }

    public static Outcome Run(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seed, IFightObserver? observer = null) =>
        Run(mission, plan, policy, seed, () => Clock.MaxFrameSeconds, observer);

    /// <summary>Begins a battle without a player.</summary>
    /// <param name="idleFrames">how many frames run before the fight</param>
    public static GameController Begin(MissionInfo mission, MissionPlan plan, int seed, int idleFrames = 0)
    {
        Frame.Reset();
        for (int i = 0; i < idleFrames; i++)
            Frame.Run(Clock.MaxFrameSeconds);

        Prepare(mission, plan, seed);
        return new SceneObject("battle").Add<GameController>();
    }

    /// <summary>Sets up the next battle, in any scene.</summary>
    public static void Prepare(MissionInfo mission, MissionPlan plan, int seed)
    {
        GameController.Seed = seed;

        var settings = GameController.Settings;
        settings.Mode = GameController.Mode.Campaign;
        settings.Mission = mission;
        settings.Deck = plan.Deck;
        settings.PlayerUpgrades = plan.Upgrades;
        BusManager.Instance.Level = plan.BusLevel;
        TutorialStorage.Instance = new TutorialStorage();

        // as if the player had passed this lesson, before which no elite people can be hired
        if (mission.Id > BarrelMissionId)
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameBarrel, param: 0);
    }

    /// <param name="getFrameSeconds">how long each frame takes</param>
    /// <param name="idleFrames">how many frames run before the fight</param>
    public static Outcome Run(
        MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seed, Func<double> getFrameSeconds,
        IFightObserver? observer = null, int idleFrames = 0)
    {
        var battle = Begin(mission, plan, seed, idleFrames);
        observer?.Observe(battle);

        var player = new CardPlayer(battle, policy, plan.Deck, seed)
        {
            Buff = plan.ChooseBuff(seed),
            UsesBuffImmediately = plan.UsesBuffImmediately,
            RageRefill = plan.RageRefill,
        };
        player.Start();

        int killed = 0;
        battle.RightTeam.TeammateDied += _ => killed++;

        var idleMonitor = new IdleMonitor(battle);
        var roadMonitor = new RoadMonitor(battle);
        // the last boss ends the battle with a countdown, which may begin just before the limit
        double latestEnd = MaxSeconds + (mission.IsCephalopodaMission ? BattleParams.Instance.CephalopodaFinalStrikeCooldown : 0);
        Outcome? outcome = null;

        // a frame may contain several steps
        battle.FixedStepEvent += CheckForEnd;
        while (outcome == null)
            Frame.Run(getFrameSeconds());

        Frame.Reset();
        return outcome.Value;

        void CheckForEnd()
        {
            bool isDecided = !battle.IsInProgress;
            bool isOver = isDecided || battle.BattleDuration >= latestEnd;
            if (outcome != null || !isOver)
                return;

            bool isWon = battle.IsTeamWon(UnitTeam.Left);
            int busHealth = (int)battle.HumanBase.HealthPoints.CurrentInPercent;
            outcome = new Outcome(
                isDecided, isWon, Stars: isWon ? battle.Stars : 0, Seconds: battle.BattleDuration, busHealth, player.HiredCount, killed,
                roadMonitor.IsStalled, Ticks: battle.Tick, NextRoll: battle.Dice.Next(0, int.MaxValue))
            {
                DroppedCount = player.DroppedCount,
                Hires = player.Hires,
                SecondsUnopposed = battle.BattleDuration - roadMonitor.LastEnemyTime,
                PeakUnits = roadMonitor.PeakUnits,
                PeakSummons = roadMonitor.PeakSummons,
                LongestIdle = idleMonitor.LongestIdle,
            };
        }
    }
}
