using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays from a new profile to the end of the campaign like a real player: half an hour every morning and evening, only by pointer, with a
/// restart of the game each time.
/// </summary>
sealed class Journey
{
    const int LastMission = 808, UsualSeed = 1;

    /// <summary>The scripted player never pauses, so he also has time for the arena and the events.</summary>
    const double SessionSeconds = 30 * 60;

    /// <summary>The campaign should take two to three weeks.</summary>
    const int FewestDays = 12, MostDays = 24;

    /// <summary>By then the player has seen each event and a season of the arena, which takes longer than the campaign.</summary>
    const int LastDay = 44;

    /// <summary>With --window one frame per 15 seconds is drawn, since drawing takes much longer than playing.</summary>
    const int FramesPerPicture = 300;

    /// <summary>Screens that a player can't reach here, and why.</summary>
    static readonly Dictionary<Type, string> beyondReach = new()
    {
        [typeof(ConflictSaveMenu)] = "needs a second machine",
        [typeof(SwitchAccountMenu)] = "needs a second machine",
        [typeof(NewUpdateMenu)] = "needs a newer game",
        [typeof(NewsMenu)] = "only a link leads there",
        [typeof(PVPAvailableMenu)] = "only the developer menu opens it",
        [typeof(NotificationMenu)] = "no reminders here to ask about",
        [typeof(CrossPromoMenu)] = "there is no other game",
        [typeof(PrivacyAcceptMenu)] = "there is no policy to accept",
        [typeof(PrivacyWithdrawMenu)] = "there is no policy to accept",
        [typeof(RateGameMenu)] = "there is no page to rate it on",
        [typeof(InAppUIBlocker)] = "only a store that is slow shows it",
    };

    /// <summary>Delays are measured in the first days, when a player forms an opinion of the game.</summary>
    const int DaysOfFirstImpression = 3;

    readonly PlayWatch watch;
    readonly DelayTally delays = new();
    readonly ScriptedPlayer player;
    readonly Dice dice;
    readonly string cloud = Path.Combine(DataFolder.Path, "cloud");

    /// <summary>The first morning, which depends only on the seed.</summary>
    readonly DateTime start;

    double minutesWaited;
    double sessionSeconds = SessionSeconds;
    SoundRecorder? recorder;

    Journey(int seed)
    {
        dice = new Dice(seed);
        player = new ScriptedPlayer(new Finger(PassFrame), delays);
        start = Replay.DateOf(seed);
        watch = new PlayWatch { Circumstances = () => player.Diary };
    }

    /// <returns>null if the arguments are invalid</returns>
    public static int? Run(string[] words)
    {
        int days = MostDays, seed = UsualSeed;
        if (words is [.. var others, "--window"])
        {
            if (!Window.Open("Skelmoor journey"))
                return 1;
            words = others;
        }
        for (int i = 0; i < words.Length; i += 2)
        {
            if (!int.TryParse(words.ElementAtOrDefault(i + 1), CultureInfo.InvariantCulture, out int number))
                return null;
            if (words[i] == "--days")
                days = number;
            else if (words[i] == "--seed")
                seed = number;
            else
                return null;
        }
        return TrialFolder.Use(() => new Journey(seed).Live(days)) ? 0 : 1;
    }

    /// <summary>Records this many seconds of the first morning.</summary>
    public static void Record(SoundRecorder recorder, double seconds)
    {
        var journey = new Journey(UsualSeed) { recorder = recorder, sessionSeconds = seconds };
        journey.PlaySession(journey.start, CampaignPlayer.BattlesInFirstHour);
    }

    /// <returns>false if anything went wrong</returns>
    bool Live(int days)
    {
        var stopwatch = Stopwatch.StartNew();
        Console.WriteLine($"day     set  {Standing.Titles}  battles  minutes waited");
        int day = 0;
        while (day < days && !IsOver)
        {
            delays.IsCounting = day < DaysOfFirstImpression;
            int missions = day == 0 ? CampaignPlayer.BattlesInFirstHour / 2 : CampaignPlayer.BattlesInSession;
            PlaySession(start.AddDays(day), missions);
            PlaySession(start.AddDays(day).AddHours(12), missions);
            var standing = Standing.Now(UnitsManager.Instance.UnitsSelectedForBattle);
            Console.WriteLine($"{++day,3} {SetManager.Instance.ActiveSet,7}  {standing} {watch.Battles,8} {minutesWaited,15:0}");
        }
        bool isWholeJourney = days == MostDays;
        if (isWholeJourney)
        {
            JudgePace(day);
            for (; day < LastDay; day++)
                PlaySession(start.AddDays(day), missions: 2);
            JudgeWhatWasSeen();
        }
        Console.WriteLine($"in the first {Math.Min(DaysOfFirstImpression, day)} days {delays.Totals}");
        Console.WriteLine($"deck: {string.Join(' ', UnitsManager.Instance.UnitsSelectedForBattle)}; lost most: {watch.HardestMissions}");
        Console.WriteLine($"{watch.Totals}, trail {watch.EndTrail()}  ({stopwatch.Elapsed.TotalSeconds:0} s)");
        return watch.Faults == 0;
    }

    static bool IsOver => SaveGameService.Instance.IsLoaded && MissionsStorage.Instance.IsMissionCompleted(LastMission);

    void JudgePace(int day)
    {
        if (!IsOver)
            watch.Add($"the campaign doesn't end in {day} days");
        else if (day < FewestDays)
            watch.Add($"the campaign ends after {day} days already");
    }

    void JudgeWhatWasSeen()
    {
        foreach (var mode in watch.ModesNotFought)
            watch.Add($"never fought {mode}");
        foreach (var screen in watch.UnseenScreens)
        {
            if (beyondReach.TryGetValue(screen, out string? reason))
                Console.WriteLine($"never saw {screen.Name}: {reason}");
            else
                watch.Add($"never saw {screen.Name}");
        }
    }

    void PlaySession(DateTime date, int missions)
    {
        WholeGame.Start(cloud, prepare: () => Replay.Begin(dice.Next(0, int.MaxValue), date));
        BattleEffects.IsShown = true;
        SceneSwitcher.Instance.BeforeSceneLoad += () => GameController.Seed = dice.Next(0, int.MaxValue);
        watch.BeginRun();
        player.WakeUp();
        try
        {
            while (Clock.Unscaled < sessionSeconds && player.Missions < missions && !player.IsIdle)
                player.Act();
            if (player.IsIdle)
                CountWaiting();
            // the player first finishes what he is doing
            while (!WholeGame.IsMapIdle)
                player.Act();
            watch.MayQuit = true;
            player.Quit();
        }
        catch (DeadEndException deadEnd)
        {
            watch.Add($"dead end: {deadEnd.Message}");
            Game.Quit();
        }
    }

    void CountWaiting()
    {
        minutesWaited += Math.Max(0, sessionSeconds - Clock.Unscaled) / 60;
        int fuel = StaminaManager.Instance.Stamina;
        if (fuel >= player.Destination?.FuelPrice)
            throw new DeadEndException($"with {fuel} fuel he doesn't get to {player.Destination.Id}");
    }

    void PassFrame()
    {
        bool isDrawn = Window.IsOpen && Clock.Frame % FramesPerPicture == 0;
        Frame.Run(Clock.LongestFrame, isDrawn ? Window.Show : null);
        recorder?.Take(Clock.LongestFrame);
        watch.Look();
        delays.Pass(Clock.LongestFrame);
    }
}
