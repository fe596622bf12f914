using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>One battle of the campaign without a window, from the first wave to the fall of a base.</summary>
static class Fight
{
    const int BarrelMissionId = 102;

    /// <summary>Seconds within which one side must have won.</summary>
    const double LongestSeconds = 600;

    /// <summary>Seconds without a step or a blow after which a fight is dull: players don't like to watch units that stand about.</summary>
    const double QuietSecondsAllowed = 30;
    const int StepsBetweenLooks = 30;

    /// <param name="Stars">0 for a defeat, and for a battle that takes too long</param>
    /// <param name="IsDull">for half a minute no unit took a step, and none was hurt</param>
    /// <param name="Ticks">fixed steps; the same seed takes the same number of them</param>
    /// <param name="NextRoll">what the dice would show next: the same only if the whole fight was the same</param>
    public readonly record struct Outcome(
        bool IsDecided, bool IsWon, int Stars, double Seconds, int BusHealth, int Hired, int Killed, bool IsDull, int Ticks, int NextRoll)
    {
        public required int Dropped { get; init; }

        /// <summary>Seconds from the last enemy on the road to the end, once no more come.</summary>
        public required double SecondsAlone { get; init; }

        /// <summary>The most who were on the road at once.</summary>
        public required int MostOnRoad { get; init; }

        /// <summary>The most at once of those who come out of others, such as eggs.</summary>
        public required int MostBred { get; init; }

        /// <summary>The longest time that one of the player's people was near an enemy without a step or a blow.</summary>
        public required double LongestStand { get; init; }
        public required IReadOnlyDictionary<CreatureType, int> Hires { get; init; }
    }

    public static Outcome Run(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seed, IFightFollower? tally = null) =>
        Run(mission, plan, policy, seed, static () => Clock.LongestFrame, tally);

    /// <summary>Begins a battle in which no player hires yet.</summary>
    public static GameController Begin(MissionInfo mission, MissionPlan plan, int seed)
    {
        Frame.Reset();
        Prepare(mission, plan, seed);
        return new SceneObject("battle").Add<GameController>();
    }

    /// <summary>Sets up the next battle, in whatever scene it begins.</summary>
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
        // elite people wait for that lesson, which a player has in the second mission
        if (mission.Id > BarrelMissionId)
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameBarrel, 0);
    }

    /// <param name="nextFrame">how long each frame takes</param>
    public static Outcome Run(
        MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seed, Func<double> nextFrame, IFightFollower? tally = null)
    {
        var battle = Begin(mission, plan, seed);
        tally?.Follow(battle);
        var player = new CardPlayer(battle, policy, plan.Deck, seed)
        {
            Flask = plan.DrawFlask(seed),
            DrinksAtOnce = plan.DrinksAtOnce,
            BuysRage = plan.BuysRage,
        };
        var stands = new StandWatch(battle);
        int killed = 0, mostOnRoad = 0, mostBred = 0;
        battle.RightTeam.TeammateDied += _ => killed++;
        Outcome? end = null;
        double lastStir = 0, lastEnemy = 0;
        // the last boss counts down before he ends it, however late that begins
        double latestEnd = LongestSeconds + (mission.IsCephalopodaMission ? BattleParams.Instance.CephalopodaFinalStrikeCooldown : 0);
        bool isDull = false;
        var placesThen = Vector2.Zero;
        battle.UnitRegister.UnitWasAttacked += (_, _, _, _, _, _) => lastStir = battle.BattleDuration;
        battle.FixedStepEvent += Look;
        while (end == null)
            Frame.Run(nextFrame());
        Frame.Reset();
        return end.Value;

        // between two frames there may have been several steps
        void Look()
        {
            if (battle.Tick % StepsBetweenLooks == 0)
                LookForSteps();
            bool isDecided = battle.BattleState != GameController.BattleStateEnum.InProgress;
            if (end != null || !isDecided && battle.BattleDuration < latestEnd)
                return;
            bool isWon = battle.IsTeamWon(UnitTeam.Left);
            int busHealth = (int)battle.HumanBase.HealthPoints.CurrentInPercent;
            end = new Outcome(
                isDecided, isWon, Stars: isWon ? battle.Stars : 0, Seconds: battle.BattleDuration, busHealth, player.Hired, killed, isDull,
                Ticks: battle.Tick, NextRoll: battle.Dice.Next(0, int.MaxValue))
            {
                Dropped = player.Dropped,
                Hires = player.Hires,
                SecondsAlone = battle.BattleDuration - lastEnemy,
                MostOnRoad = mostOnRoad,
                MostBred = mostBred,
                LongestStand = stands.Longest,
            };
        }

        void LookForSteps()
        {
            var places = Vector2.Zero;
            int onRoad = 0, bred = 0;
            if (!battle.RightTeam.Spawner.HaveWavesEnded || battle.CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(UnitTeam.Right))
                lastEnemy = battle.BattleDuration;
            foreach (var unit in battle.UnitRegister.Units)
            {
                places += unit.XZ;
                onRoad++;
                if (unit.Team == UnitTeam.Right && unit.Type != UnitType.Base)
                    lastEnemy = battle.BattleDuration;
                if (unit.CreatureType is CreatureType.z_egg or CreatureType.z_sphere or CreatureType.z_blackSkeleton)
                    bred++;
            }
            mostOnRoad = Math.Max(mostOnRoad, onRoad);
            mostBred = Math.Max(mostBred, bred);
            if (places != placesThen)
                lastStir = battle.BattleDuration;
            placesThen = places;
            isDull |= battle.BattleDuration - lastStir > QuietSecondsAllowed;
        }
    }
}
