using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays all missions in their order, and two weeks beyond the last. It prints where the player stands after each set and each of those
/// weeks, which shows whether money and items still suffice after a change to prices, rewards or maps.
/// </summary>
static class Campaign
{
    /// <summary>The word with which a child process is asked for the career in place of the report.</summary>
    public const string CareerOption = "--career";

    const int BattlesInDay = 10, UsualSeed = 1;

    /// <summary>How long the campaign should take without replaying missions for coins.</summary>
    const int FewestDays = 14, MostDays = 21;

    const int WeeksBeyond = 2, DaysInWeek = 7;

    public static int? Run(string[] words)
    {
        int seed = UsualSeed;
        bool isAsked = words is [CareerOption];
        bool hasSeed = words is ["--seed", var number] && int.TryParse(number, CultureInfo.InvariantCulture, out seed);
        if (words.Length > 0 && !isAsked && !hasSeed)
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-campaign");
        DataFolder.Path = folder.FullName;
        try
        {
            var content = GameContent.Load();
            var collection = new Collection();
            Begin(seed);
            var career = new Career();
            bool isCarried = Play(career, collection, isAsked ? TextWriter.Null : Console.Out);
            if (isAsked)
                ChildProcess.Answer(career);
            return isCarried && content.Errors == 0 ? 0 : 1;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Begins with a new player, whose luck depends on the seed alone.</summary>
    static void Begin(int seed)
    {
        new SceneObject(nameof(Game)).Add<Game>();
        foreach (var (_, init) in Launch.Managers)
            init();
        Saveables.Register();
        SaveGameService.Instance.LoadInitialUserData();
        DropManager.Instance.StartAnew(seed);
        DropManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
    }

    /// <returns>whether the player came as far as intended</returns>
    static bool Play(Career career, Collection collection, TextWriter report)
    {
        var campaignPlayer = new CampaignPlayer();
        var shopper = new Shopper(career);
        var order = InOrder(GameContent.Missions);
        var last = order[0];
        bool isCarried = true;
        report.WriteLine($"set  day  {Standing.Titles}  battles  fuel  {Supplies.Titles}  saves for");
        foreach (var mission in order)
        {
            while (!IsOpen(mission) || IsReplayDue(campaignPlayer.Battles))
                Fight(FindMissionToReplay(), MissionsStorage.MaxStars);
            if (mission.SetId != last.SetId)
                isCarried &= Report($"{last.SetId}") & IsFarEnough();
            last = mission;
            career.NoteArrival(mission, [.. DeckWishes.Deck], campaignPlayer.Battles);
            // three stars and two in turn
            Fight(mission, MissionsStorage.MaxStars - MissionsStorage.Instance.GetMissionsWonCount() % 2);
        }
        isCarried &= Report($"{last.SetId}") & IsFarEnough() & Growth.Report(career, order, report);
        int lastDay = campaignPlayer.Day;
        for (int week = 1; week <= WeeksBeyond; week++)
        {
            while (campaignPlayer.Day < lastDay + week * DaysInWeek)
                Fight(FindMissionToReplay(), MissionsStorage.MaxStars);
            isCarried &= Report($"+{week}");
        }
        isCarried &= IsPaceRight(lastDay) & collection.Report(report);
        return isCarried && IsSaved();

        void Fight(MissionInfo mission, int stars)
        {
            campaignPlayer.Win(mission, stars);
            shopper.Spend();
        }

        bool IsPaceRight(int days)
        {
            bool isOff = days is < FewestDays or > MostDays;
            report.WriteLine($"The campaign took him {days} days{(isOff ? " off" : "")}.");
            report.WriteLine($"The player waited {campaignPlayer.MinutesWithoutFuel} minutes for fuel, {campaignPlayer.MinutesWithoutFuelOnFirstDay} of them on the first"
                + $" day{(campaignPlayer.MinutesWithoutFuelOnFirstDay > 0 ? " off" : "")}.");
            return !isOff && campaignPlayer.MinutesWithoutFuelOnFirstDay == 0;
        }

        bool Report(string stage)
        {
            var supplies = shopper.Supplies;
            report.WriteLine($"{stage,3} {campaignPlayer.Day,4}  {Standing.Now(DeckWishes.Deck)} {campaignPlayer.Battles,8} {campaignPlayer.FuelUsed,5}  {supplies}  {shopper.SavesFor}");
            if (supplies.FindFault() is { } fault)
                report.WriteLine($"{fault}: off");
            if (shopper.SavesFor == null)
                report.WriteLine("He has nothing left to save for: off");
            bool isRight = supplies.FindFault() == null && shopper.SavesFor != null;
            supplies.BeginStage();
            return isRight;
        }

        bool IsFarEnough()
        {
            if (Standing.Now(DeckWishes.Deck).FindMissedBar(last.SetId) is not { } missed)
                return true;
            report.WriteLine(missed);
            return false;
        }
    }

    /// <summary>
    /// Returns missions in the order in which they are played. Side missions come after the fifth and the ninth of their set, the last boss
    /// after all others.
    /// </summary>
    public static List<MissionInfo> InOrder(IEnumerable<MissionInfo> missions) =>
    [
        .. missions.OrderBy(static it => it.SetId).ThenBy(static it => it.IsCephalopodaMission)
            .ThenBy(static it => (it.Id % 100) switch { 11 => 5.5, 12 => 9.5, var place => place }),
    ];

    static bool IsOpen(MissionInfo mission) => SetManager.IsSetUnlocked(mission.SetId) && !MissionsStorage.IsMissionLocked(mission);

    /// <summary>Whether the next battle is for missing stars: every third one, once there is something to go back for.</summary>
    public static bool IsReplayDue(int battles) => battles > BattlesInDay && battles % 3 == 2;

    /// <summary>Finds the last won mission that lacks a star, as it pays most; if none does, the last won one.</summary>
    static MissionInfo FindMissionToReplay()
    {
        var won = MissionsStorage.Instance.AllMissionsData.Where(static it => it.Wins > 0).ToList();
        var data = won.FindLast(static it => it.Stars < MissionsStorage.MaxStars) ?? won[^1];
        return MissionsStorage.Instance.Missions[data.Id];
    }

    /// <summary>Whether the next start of the program finds the player at the same point.</summary>
    static bool IsSaved()
    {
        var before = Standing.Now(DeckWishes.Deck);
        SaveGameService.Instance.SaveUserData("the end of the road");
        SaveGameService.Instance.LoadInitialUserData();
        var after = Standing.Now(DeckWishes.Deck);
        if (after == before)
            return true;
        Console.WriteLine($"His save has {after}");
        return false;
    }
}
