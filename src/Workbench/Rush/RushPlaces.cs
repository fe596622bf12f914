using System.Reflection;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <param name="Enter">goes there from anywhere, always with the same state; false if that isn't possible</param>
sealed record RushPlace(string Name, Func<bool> Enter);

/// <summary>
/// All places where a player may press too fast: the map, every window that the gallery can open over it, and each kind of fight, running,
/// paused and over. Each visit begins with the same time, profile and random numbers.
/// </summary>
/// <param name="runFrame">runs a frame of this many seconds</param>
sealed class RushPlaces(int seed, Action<double> runFrame)
{
    const int LoadingFrames = 3000, ArrivalFrames = 1200, OpeningFrames = 60, FramesToEnd = 1200;

    /// <summary>Frames without movement until a place counts as still. Some pages open a window only after 20 frames.</summary>
    const int StillFrames = 30;
    const int MaxMovingFrames = 300, FramesBetweenLooks = 3;

    const int MissionsWon = 60, MissionId = 107, MaxFightsInSeries = 3;

    /// <summary>Seconds of a fight before a press, and before its end.</summary>
    const double SecondsToPress = 6, SecondsToEnd = 4;

    /// <summary>Seconds of a new player's fight, in which most lessons become due.</summary>
    const double SecondsOfLessons = 60;

    const string Riches = "Coins 60000;Prem 6000;Tickets 20;xp 2500;item_bread 20;item_brush 20;item_radio 20;item_tablets 20";

    /// <summary>The map itself, and pages that need people to hire, of whom this player has none left.</summary>
    static readonly string[] unsuitablePages = ["map", "card:fare", "card:hire"];

    readonly Finger finger = new(() => runFrame(Clock.StepLength));
    SaveGame.ILoader profile = SaveGame.SaveGameLoaders.Default;
    byte[] preferences = [];
    DateTime preparedDate;

    public IEnumerable<RushPlace> All =>
    [
        new("map", GoToMap),
        .. MapWindows.Names.Except(unsuitablePages).Select(name => new RushPlace(name, () => Open(name))),
        new("league:defence", EditDefence),
        .. Fights.SelectMany(GetFightPlaces),
        new("result of the week's event", FinishEvent),
    ];

    /// <summary>Whole fights, mostly those in which something opens by itself: a lesson, a cutscene or the next rival.</summary>
    public IEnumerable<RushPlace> WholeFights =>
    [
        .. FightList.GetNamesForFirstTime().Select(fight => new RushPlace($"whole {fight}", () => PlayForFirstTime(fight))),
        new("whole series in the arena", () => Begin("arena", SecondsToEnd) && End(UnitTeam.Right)),
        new("whole run of the week's event", FinishEvent),
    ];

    static string PreferencesFile => Path.Combine(DataFolder.Path, Preferences.FileName);

    static IEnumerable<string> Fights =>
    [
        $"mission {MissionId}",
        "arena",
        .. Enum.GetValues<GameController.Mode>().Where(GameController.IsWeeklyEventMode).Select(it => $"event {it}"),
    ];

    IEnumerable<RushPlace> GetFightPlaces(string fight)
    {
        yield return new($"fight {fight}", () => Begin(fight, SecondsToPress));
        yield return new($"pause {fight}", () => Begin(fight, SecondsToPress) && Pause());

        // events started this way show no result
        if (fight.StartsWith("event", StringComparison.Ordinal))
            yield break;

        yield return new($"victory {fight}", () => Begin(fight, SecondsToEnd) && End(UnitTeam.Right));
        yield return new($"defeat {fight}", () => Begin(fight, SecondsToEnd) && End(UnitTeam.Left));
        yield return new($"pause without fuel {fight}", () => Begin(fight, SecondsToPress, lacksFuel: true) && Pause());
        yield return new($"defeat without fuel {fight}", () => Begin(fight, SecondsToEnd, lacksFuel: true) && End(UnitTeam.Left));
    }

    /// <summary>Creates and saves the player for all visits, who owns almost everything and has money for the rest.</summary>
    public void Prepare()
    {
        while (Game.Instance.SceneController == null)
            runFrame(Clock.StepLength);

        GoTo(SceneSwitcher.Scene.Map, UnlockAll);
        CloseScreens();
        SkipToEvent();
        profile = FreshStart.CaptureProfile();
        Preferences.Save();
        preferences = File.ReadAllBytes(PreferencesFile);
        preparedDate = Clock.UtcNow;
    }

    static void UnlockAll()
    {
        foreach (var mission in Shortcuts.MissionsNotWon.Take(MissionsWon).ToList())
        {
            Shortcuts.Win(mission, MissionsStorage.MaxStars);
            while (StarsManager.Instance.NextToClaim(StarsManager.Instance.Stars ?? 0) is { } gift)
                StarsManager.Instance.ClaimProgress(gift.ConfigIndex, animate: false);
        }

        // otherwise the map would open this window first when a page shows another set
        foreach (int set in SetManager.AllVisibleSetsIds)
            SetManager.Instance.MarkSetCompletedMenuAsShowed(set);

        foreach (var unit in UnitsManager.Instance.HumanUnits)
            UnitsManager.Instance.SetUnitOwned(unit.UnitId);

        QuestReward.Parse(Riches).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
    }

    /// <summary>Skips ahead to an event that lasts for at least another hour.</summary>
    void SkipToEvent()
    {
        var events = WeeklyEventManager.Instance;
        while (!IsEventLongEnough())
        {
            Clock.SetUtcNow(Clock.UtcNow.AddHours(3));
            NTP.Instance.RequestDate();
            events.Communication.RequestState(isLightRequest: false, isUserActionRequest: false);
            Wait(OpeningFrames);
        }

        bool IsEventLongEnough() =>
            events.ActiveEvent is { } active && active.Inactive - WeeklyEventManager.Now >= TimeSpan.SecondsPerHour;
    }

    bool GoToMap()
    {
        ArriveOnMap(prepare: () => { });
        WaitUntilStill();
        return WholeGame.IsMapIdle;
    }

    /// <param name="prepare">changes the player before the map is created</param>
    void ArriveOnMap(Action prepare)
    {
        GoTo(SceneSwitcher.Scene.Map, prepare);
        // some pages have a screen that opens on arrival
        RunUntil(() => WholeGame.IsMapIdle || MenuManager.Instance.CurrentMenu != null);
    }

    bool Open(string name)
    {
        MapPage? page = null;
        // before the map is created, so that it shows the page's set
        ArriveOnMap(() => page = MapWindows.TryPrepare(name));
        if (page == null || !MapWindows.TryOpen(page))
            return false;

        WaitUntilStill();
        return true;
    }

    /// <summary>Opens the editor as on the first visit to the league. The gallery's page shows it without the league's screen.</summary>
    bool EditDefence()
    {
        if (!Open("league"))
            return false;

        var league = (PVPMenu)MenuManager.Instance.CurrentMenu!;
        league.ApplyStatus(LeaguePage.CreateRoom(), PVPManager.Instance.ActiveDeck, StatusData.NeedsDeck, statusData: null);
        WaitUntilStill();
        return true;
    }

    /// <summary>
    /// Waits until all buttons and tiles have stopped moving and accept clicks. Otherwise the first click of a double click might have no
    /// effect.
    /// </summary>
    void WaitUntilStill()
    {
        var positions = FindPositions();
        int stillFrames = 0;
        for (int i = 0; i < MaxMovingFrames && stillFrames < StillFrames; i += FramesBetweenLooks)
        {
            for (int frame = 0; frame < FramesBetweenLooks; frame++)
                runFrame(Clock.MaxFrameSeconds);

            var newPositions = FindPositions();
            bool isStill = !IsScreenBusy && newPositions.SequenceEqual(positions);
            stillFrames = isStill ? stillFrames + FramesBetweenLooks : 0;
            positions = newPositions;
        }
    }

    /// <summary>
    /// Whether a click has no effect on the top screen yet, or only makes it appear faster, or its main button is still to appear.
    /// </summary>
    static bool IsScreenBusy => MenuManager.Instance.CurrentMenu
        is { Locked: true } or { IgnoresInput: true } or IRevealingScreen { CanContinue: false } or { MainButton.ActiveInTree: false };

    static List<Vector2> FindPositions() =>
        [.. Finger.FindButtons().Select(it => Finger.GetCenter(it.Object)), .. Finger.FindTiles().Select(it => it.Position)];

    /// <param name="lacksFuel">whether the player has too little fuel for another fight</param>
    bool Begin(string fight, double seconds, bool lacksFuel = false)
    {
        const int tooLittleFuel = 3;
        GoTo(SceneSwitcher.Scene.Battle, () =>
        {
            Prepare(fight);
            if (lacksFuel)
                StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina - tooLittleFuel);
        });

        Wait((int)(seconds / Clock.StepLength));
        return GameController.Instance.Exists();
    }

    void Prepare(string fight) =>
        // new dice with the same seed give the same deck on each visit
        new FightList(new Dice(seed)).GetShuffled().First(it => it.Name == fight).Prepare();

    /// <summary>Lets a new player fight this mission for a while and win it.</summary>
    bool PlayForFirstTime(string fight)
    {
        GoTo(SceneSwitcher.Scene.Battle, () =>
        {
            FreshStart.LoadPlayer();
            Prepare(fight);
        });

        Wait((int)(SecondsOfLessons / Clock.StepLength));
        // nobody wins while the driver speaks
        RunUntil(() => GameController.Instance is not { IsBattlePaused: true });
        return !GameController.Instance.Exists() || End(UnitTeam.Right);
    }

    /// <summary>Starts the weekly event on its own screen, and loses it. Only events started there show a result.</summary>
    bool FinishEvent()
    {
        if (!GoToMap())
            return false;

        WeeklyEventMenu.Open();
        RunUntil(() => MenuManager.Instance.CurrentMenu is WeeklyEventMenu { Locked: false, StartButton.IsClickable: true });
        Wait(OpeningFrames);
        var eventMenu = (WeeklyEventMenu)MenuManager.Instance.CurrentMenu!;
        finger.Tap(Finger.GetCenter(eventMenu.StartButton.Object));
        RunUntil(() => GameController.Instance is { Tick: > 0 });
        Wait((int)(SecondsToEnd / Clock.StepLength));

        return End(UnitTeam.Left);
    }

    bool Pause()
    {
        finger.Press(Key.Escape);
        Wait(OpeningFrames);
        return MenuManager.Instance.CurrentMenu != null;
    }

    bool End(UnitTeam loser)
    {
        // a series in the arena has several fights before its result
        for (int fight = 0; fight < MaxFightsInSeries && !IsResultShown; fight++)
        {
            RunUntil(() => GameController.Instance is { Tick: > 0 });
            EndFight(GameController.Instance, loser);
        }

        Wait(OpeningFrames);
        return IsResultShown;
    }

    void EndFight(GameController battle, UnitTeam loser)
    {
        if (battle.GetTeam(loser).Base is { } target)
            AttackManager.DoAttackPastShield(target, target, int.MaxValue, DamageType.Melee, dmgDirX: 1);
        else
            battle.UnitRegister.EliminateUnits(loser);

        for (int i = 0; i < FramesToEnd && battle.Exists() && !IsResultShown; i++)
            runFrame(Clock.MaxFrameSeconds);
    }

    /// <summary>Whether the screen with the result has appeared completely.</summary>
    static bool IsResultShown
    {
        get
        {
            var screen = MenuManager.Instance?.CurrentMenu;
            bool isAppearing = screen is IRevealingScreen { CanContinue: false };
            return screen != null && !isAppearing;
        }
    }

    void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            runFrame(Clock.StepLength);
    }

    void RunUntil(Func<bool> isDone)
    {
        for (int i = 0; i < LoadingFrames && !isDone(); i++)
            runFrame(Clock.MaxFrameSeconds);
    }

    /// <summary>Loads a scene by way of an empty one, as the scene switcher does, but without its slow memory cleanup.</summary>
    void GoTo(SceneSwitcher.Scene scene, Action betweenScenes)
    {
        CancelQuit();
        // a message halts the game until it is closed
        while (Clock.IsHalted)
            finger.Press(Key.Enter);

        RunUntil(() => !SceneSwitcher.Instance.IsLoading);

        Scene.Load(SceneSwitcher.EmptyScene);
        // until the old scene is destroyed
        Wait(2);
        Restore();
        betweenScenes();

        Scene.Load(scene.ToString());
        Wait(1);
        RunUntil(() => Game.Instance.SceneController.Exists());
    }

    /// <summary>Keeps the game running, even if the last visit has made it quit.</summary>
    static void CancelQuit()
    {
        Clock.Scale = 1;
        if (!Game.IsQuitting)
            return;

        // the game itself has no way back from quitting
        typeof(Game).GetField("quitReason", BindingFlags.NonPublic | BindingFlags.Static)!.SetValue(null, Game.QuitReason.None);
        Game.Instance.SetPaused(false);
    }

    /// <summary>Restores the prepared player and date, so that visits don't affect each other.</summary>
    void Restore()
    {
        bool isPrepared = preparedDate != default;
        if (isPrepared)
        {
            Replay.Begin(seed, preparedDate);
            NTP.Instance.RequestDate();
            File.WriteAllBytes(PreferencesFile, preferences);
            Preferences.Reload();
            FreshStart.LoadPlayer(profile);
        }

        GameController.Seed = seed;
        // a battle may have requested a screen for the next arrival
        MapLoader.RequestMenu(MapLoader.RequestedMenu.None);

        var switches = Settings.Instance.LocalSave;
        // the last visit may have switched these off
        switches.IsSoundOn = true;
        switches.IsMusicOn = true;
        SoundManager.Instance?.Init();
        LocalizationManager.Instance.CurrentLanguage = Language.English;
    }

    /// <summary>Closes all screens that open automatically over the map, with Escape and Enter in turn.</summary>
    void CloseScreens()
    {
        const int framesBetweenKeys = 20;
        var key = Key.Escape;
        for (int i = 1; i < ArrivalFrames && !WholeGame.IsMapIdle; i++)
        {
            if (i % framesBetweenKeys == 0)
            {
                if (MenuManager.Instance.Exists() && MenuManager.Instance.CurrentMenu != null)
                    finger.Press(key);

                key = key == Key.Escape ? Key.Enter : Key.Escape;
            }

            runFrame(Clock.MaxFrameSeconds);
        }
    }
}
