using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays all missions in order, and two more weeks. Prints the player's progress after each set and week, which shows whether money and
/// items still suffice after a change to prices, rewards or maps.
/// </summary>
static class Campaign
{
    /// <summary>Makes a child process return the history instead of printing the report.</summary>
    public const string HistoryOption = "--history";

    const int BattlesPerDay = 10, DefaultSeed = 1;

    /// <summary>How long the campaign should take without replaying missions for coins.</summary>
    const int MinDays = 14, MaxDays = 21;

    const int ExtraWeeks = 2, DaysInWeek = 7;

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        int seed = DefaultSeed;
        bool isChildProcess = args is [HistoryOption];
        bool hasSeed = args is ["--seed", var number] && int.TryParse(number, CultureInfo.InvariantCulture, out seed);
        if (args.Length > 0 && !isChildProcess && !hasSeed)
            return null;

        var folder = Directory.CreateTempSubdirectory("skelmoor-campaign");
        DataFolder.Path = folder.FullName;

        try
        {
            var content = GameContent.Load();
            var collection = new CollectionCheck();
            Begin(seed);

            var history = new CampaignHistory();
            bool areTargetsMet = Play(history, collection, isChildProcess ? TextWriter.Null : Console.Out);
            if (isChildProcess)
                ChildProcess.SendResult(history);

            return areTargetsMet && content.ErrorCount == 0 ? 0 : 1;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Creates a new player, whose luck depends only on the seed.</summary>
    static void Begin(int seed)
    {
        new SceneObject(nameof(Game)).Add<Game>();
        // for the gifts that come after some minutes of play
        TessikAdManager.Instance.Init(timeSurvived: () => ZombiepediaManager.Instance.TimeSurvived);
        foreach (var (_, init) in Launch.Managers)
            init();

        Saveables.Register();
        SaveGameService.Instance.LoadInitialUserData();
        DropManager.Instance.Reset(seed);
        DropManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
    }

    /// <returns>whether all reported values are as intended</returns>
    static bool Play(CampaignHistory history, CollectionCheck collection, TextWriter report)
    {
        var campaignPlayer = new CampaignPlayer();
        var shopper = new Shopper(history);
        var missions = SortMissions(GameContent.Missions);
        int set = missions[0].SetId;
        bool areTargetsMet = true;
        report.WriteLine($"set  day  {PlayerProgress.Titles}  battles  fuel  {Supplies.Titles}  saves for");

        foreach (var mission in missions)
        {
            while (!IsUnlocked(mission) || IsReplayDue(campaignPlayer.Battles))
                WinAndSpend(FindMissionToReplay(), MissionsStorage.MaxStars);

            if (mission.SetId != set)
                ReportSet();

            set = mission.SetId;
            history.RecordArrival(mission, [.. DeckPreferences.Deck], campaignPlayer.Battles);

            // every other first win lacks the third star
            bool losesStar = MissionsStorage.Instance.GetMissionsWonCount() % 2 == 1;
            WinAndSpend(mission, losesStar ? MissionsStorage.MaxStars - 1 : MissionsStorage.MaxStars);
        }

        ReportSet();
        areTargetsMet &= GrowthCheck.Report(history, missions, report);

        int lastDay = campaignPlayer.Day;
        for (int week = 1; week <= ExtraWeeks; week++)
        {
            while (campaignPlayer.Day < lastDay + week * DaysInWeek)
                WinAndSpend(FindMissionToReplay(), MissionsStorage.MaxStars);

            areTargetsMet &= Report($"+{week}");
        }

        areTargetsMet &= CheckPace(lastDay);
        areTargetsMet &= collection.Report(report);
        return areTargetsMet && CheckRestart();

        void WinAndSpend(MissionInfo mission, int stars)
        {
            campaignPlayer.Win(mission, stars);
            shopper.Spend();
        }

        void ReportSet()
        {
            areTargetsMet &= Report($"{set}");
            if (PlayerProgress.Now(DeckPreferences.Deck).FindMissedTarget(set) is not { } missedTarget)
                return;

            report.WriteLine(missedTarget);
            areTargetsMet = false;
        }

        bool Report(string stage)
        {
            var supplies = shopper.Supplies;
            string? fault = supplies.FindFault();
            report.WriteLine($"{stage,3} {campaignPlayer.Day,4}  {PlayerProgress.Now(DeckPreferences.Deck)}"
                + $" {campaignPlayer.Battles,8} {campaignPlayer.FuelUsed,5}  {supplies}  {shopper.SavingGoal}");

            if (fault != null)
                report.WriteLine($"{fault}: off");
            if (shopper.SavingGoal == null)
                report.WriteLine("The player has nothing left to save for: off");

            supplies.BeginStage();
            return fault == null && shopper.SavingGoal != null;
        }

        bool CheckPace(int days)
        {
            bool isOff = days is < MinDays or > MaxDays;
            report.WriteLine($"The campaign took {days} days{(isOff ? " off" : "")}.");

            int firstDayMinutes = campaignPlayer.MinutesWithoutFuelOnFirstDay;
            report.WriteLine($"The player waited {campaignPlayer.MinutesWithoutFuel} minutes for fuel,"
                + $" {firstDayMinutes} of them on the first day{(firstDayMinutes > 0 ? " off" : "")}.");
            return !isOff && firstDayMinutes == 0;
        }
    }

    /// <summary>
    /// Returns missions in playing order. The side missions 11 and 12 of a set come after its fifth and ninth mission, and the last boss
    /// after all others.
    /// </summary>
    public static List<MissionInfo> SortMissions(IEnumerable<MissionInfo> missions)
    {
        return [.. missions.OrderBy(it => it.SetId).ThenBy(it => it.IsCephalopodaMission).ThenBy(GetPlaceInSet)];

        static double GetPlaceInSet(MissionInfo mission) => (mission.Id % 100) switch { 11 => 5.5, 12 => 9.5, var number => number };
    }

    static bool IsUnlocked(MissionInfo mission) => SetManager.IsSetUnlocked(mission.SetId) && !MissionsStorage.IsMissionLocked(mission);

    /// <summary>Whether the next battle is a replay for missing stars: every third one, once a few missions are won.</summary>
    public static bool IsReplayDue(int battles) => battles > BattlesPerDay && battles % 3 == 2;

    /// <summary>Finds the latest won mission that lacks a star, or else the latest won one, since later missions pay more.</summary>
    static MissionInfo FindMissionToReplay()
    {
        var won = MissionsStorage.Instance.AllMissionsData.Where(it => it.Wins > 0).ToList();
        var data = won.FindLast(it => it.Stars < MissionsStorage.MaxStars) ?? won[^1];
        return MissionsStorage.Instance.Missions[data.Id];
    }

    /// <summary>Saves and reloads the game, and returns whether the player's progress is still the same.</summary>
    static bool CheckRestart()
    {
        var before = PlayerProgress.Now(DeckPreferences.Deck);
        SaveGameService.Instance.SaveUserData("the end of the road");
        SaveGameService.Instance.LoadInitialUserData();

        var after = PlayerProgress.Now(DeckPreferences.Deck);
        if (after == before)
            return true;

        Console.WriteLine($"After a restart the progress is different: {after}");
        return false;
    }
}
