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
    const int LastMission = 808, DefaultSeed = 1;

    /// <summary>The scripted player never pauses, so he also has time for the arena and the events.</summary>
    const double SessionSeconds = 30 * 60;

    /// <summary>The campaign should take two to three weeks.</summary>
    const int MinDays = 12, MaxDays = 24;

    /// <summary>Long enough to see each event and a season of the arena, which takes longer than the campaign.</summary>
    const int LastDay = 44;

    /// <summary>With --window, only one frame per 15 seconds is drawn, since drawing takes much longer than simulating.</summary>
    const int FramesPerDraw = (int)(15 / Clock.MaxFrameSeconds);

    /// <summary>Screens that a player can't reach here, and why. If a reason is wrong, players meet an untried screen.</summary>
    static readonly Dictionary<Type, string> unreachableScreens = new()
    {
        [typeof(ConflictSaveMenu)] = "needs a second machine",
        [typeof(SwitchAccountMenu)] = "needs a second machine",
        [typeof(NewUpdateMenu)] = "needs a newer game",
        [typeof(NewsMenu)] = "only opened by a link",
        [typeof(PVPAvailableMenu)] = "only opened by the developer menu",
        [typeof(NotificationMenu)] = "no reminders here to ask about",
        [typeof(CrossPromoMenu)] = "there is no other game",
        [typeof(PrivacyAcceptMenu)] = "there is no policy to accept",
        [typeof(PrivacyWithdrawMenu)] = "there is no policy to accept",
        [typeof(RateGameMenu)] = "there is no page to rate it on",
        [typeof(InAppUIBlocker)] = "only shown by a slow store",
    };

    /// <summary>Delays are measured in the first days, when a player forms an opinion of the game.</summary>
    const int FirstImpressionDays = 3;

    readonly PlayMonitor monitor;
    readonly DelayTally delays = new();
    readonly ScriptedPlayer player;
    readonly Dice dice;

    /// <summary>Null on a fast machine.</summary>
    readonly SlowFrames? slowFrames;

    readonly string cloudFolder = Path.Combine(DataFolder.Path, "cloud");

    /// <summary>The first morning, which depends only on the seed.</summary>
    readonly DateTime start;

    double minutesWaited;
    double sessionSeconds = SessionSeconds;
    SoundRecorder? recorder;

    /// <param name="slowFrameSeconds">duration of a frame on a slow machine; null for a fast one</param>
    Journey(int seed, double? slowFrameSeconds = null)
    {
        dice = new Dice(seed);
        if (slowFrameSeconds is { } seconds)
        {
            slowFrames = new SlowFrames(seconds, new Dice(seed));
            // the game runs in slow motion there, but should get equally far
            sessionSeconds *= Math.Max(1, seconds / Clock.MaxFrameSeconds);
        }

        player = new ScriptedPlayer(new Finger(RunFrame), delays);
        start = Replay.GetDate(seed);
        monitor = new PlayMonitor { FaultContext = () => player.Diary, CountsWarnings = true };
    }

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        int days = MaxDays, seed = DefaultSeed;
        double? slowFrameSeconds = null;
        if (args is [.. var others, "--window"])
        {
            if (!Window.Open("Skelmoor journey"))
                return 1;

            args = others;
        }

        for (int i = 0; i < args.Length; i += 2)
        {
            string? value = args.ElementAtOrDefault(i + 1);
            if (args[i] == "--frames" && double.TryParse(value, CultureInfo.InvariantCulture, out double seconds) && seconds > 0)
                slowFrameSeconds = seconds;
            else if (!int.TryParse(value, CultureInfo.InvariantCulture, out int number))
                return null;
            else if (args[i] == "--days")
                days = number;
            else if (args[i] == "--seed")
                seed = number;
            else
                return null;
        }

        return TempDataFolder.Use(() => new Journey(seed, slowFrameSeconds).PlayDays(days)) ? 0 : 1;
    }

    /// <summary>Records this many seconds of the first morning. The caller provides an empty data folder.</summary>
    public static void Record(SoundRecorder recorder, double seconds)
    {
        var journey = new Journey(DefaultSeed) { recorder = recorder, sessionSeconds = seconds };
        journey.PlaySession(journey.start, CampaignPlayer.BattlesInFirstHour);
    }

    /// <returns>false if anything went wrong</returns>
    bool PlayDays(int days)
    {
        var stopwatch = Stopwatch.StartNew();
        Console.WriteLine($"day     set  {PlayerProgress.Titles}  battles  minutes waited");

        int day = 0;
        while (day < days && !IsCampaignOver)
        {
            delays.IsCounting = day < FirstImpressionDays;
            // the first hour consists of two sessions
            int missions = day == 0 ? CampaignPlayer.BattlesInFirstHour / 2 : CampaignPlayer.BattlesPerSession;
            PlaySession(start.AddDays(day), missions);
            PlaySession(start.AddDays(day).AddHours(12), missions);

            var progress = PlayerProgress.Now(UnitsManager.Instance.UnitsSelectedForBattle);
            day++;
            Console.WriteLine($"{day,3} {SetManager.Instance.ActiveSet,7}  {progress} {monitor.BattleCount,8} {minutesWaited,15:0}");
        }

        // with --days, only the first days are played
        bool isWholeJourney = days == MaxDays;
        if (isWholeJourney)
        {
            CheckPace(day);
            for (; day < LastDay; day++)
                PlaySession(start.AddDays(day), missions: 2);

            // on a slow machine, some clicks are ignored as too early, and the player tries each button only twice
            if (slowFrames == null)
                CheckSeenScreens();
        }

        Console.WriteLine($"in the first {Math.Min(FirstImpressionDays, day)} days {delays.Totals}");
        Console.WriteLine($"deck: {string.Join(' ', UnitsManager.Instance.UnitsSelectedForBattle)}; "
            + $"missions with most defeats: {monitor.HardestMissions}");
        Console.WriteLine($"{monitor.Totals}, trail {monitor.EndTrail()}  ({stopwatch.Elapsed.TotalSeconds:0} s)");

        return monitor.FaultCount == 0;
    }

    static bool IsCampaignOver => SaveGameService.Instance.IsLoaded && MissionsStorage.Instance.IsMissionCompleted(LastMission);

    void CheckPace(int day)
    {
        if (!IsCampaignOver)
            monitor.ReportFault($"the campaign isn't finished after {day} days");
        else if (day < MinDays)
            monitor.ReportFault($"the campaign is finished after only {day} days");
    }

    void CheckSeenScreens()
    {
        foreach (var mode in monitor.UnplayedModes)
            monitor.ReportFault($"never fought {mode}");

        foreach (var screen in monitor.UnseenScreens)
        {
            if (unreachableScreens.TryGetValue(screen, out string? reason))
                Console.WriteLine($"never saw {screen.Name}: {reason}");
            else
                monitor.ReportFault($"never saw {screen.Name}");
        }
    }

    void PlaySession(DateTime date, int missions)
    {
        WholeGame.Start(cloudFolder, prepare: () => Replay.Begin(dice.Next(0, int.MaxValue), date));

        // without a window, battles have no effects by default, and errors in them would be missed
        BattleEffects.IsShown = true;

        // another seed for each battle; the start above has removed the last handler
        SceneSwitcher.Instance.BeforeSceneLoad += () => GameController.Seed = dice.Next(0, int.MaxValue);
        monitor.BeginRun();
        player.OnRestart();

        try
        {
            while (Clock.Unscaled < sessionSeconds && player.Missions < missions && !player.IsIdle)
                player.Act();

            if (player.IsIdle)
                CountWaiting();

            // the player first finishes what he is doing
            while (!WholeGame.IsMapIdle)
                player.Act();

            monitor.ExpectsQuit = true;
            player.Quit();
        }
        catch (DeadEndException deadEnd)
        {
            monitor.ReportFault($"dead end: {deadEnd.Message}");
            Game.Quit();
        }
    }

    void CountWaiting()
    {
        minutesWaited += Math.Max(0, sessionSeconds - Clock.Unscaled) / 60;
        int fuel = StaminaManager.Instance.Stamina;
        if (player.Destination is { } mission && fuel >= mission.FuelPrice)
            throw new DeadEndException($"the player has {fuel} fuel, but doesn't start mission {mission.Id}");
    }

    void RunFrame()
    {
        bool isDrawn = Window.IsOpen && Clock.Frame % FramesPerDraw == 0;
        Frame.Run(slowFrames?.GetNext() ?? Clock.MaxFrameSeconds, isDrawn ? Window.Show : null);
        // the game gets no further in a longer frame
        recorder?.Record(Clock.MaxFrameSeconds);
        monitor.Update();
        delays.Update(Clock.MaxFrameSeconds);
    }
}
