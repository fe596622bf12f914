using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Enters every kind of fight and leaves it in every way. Each way must lead to the map, and cost no more than <see cref="GetMaxLoss"/>.
/// If the player closes the window after the end of a fight, or the game is killed then, he must own as much as without that. Another start
/// must change nothing.
/// </summary>
sealed class EndureLeaving
{
    /// <summary>A way in which a fight ends.</summary>
    sealed record End(string Name, Action Do);

    /// <param name="Frames">frames after the end of the fight</param>
    /// <param name="IsClosed">whether the player closes the window; otherwise the game is killed</param>
    sealed record Interruption(string Name, int Frames, bool IsClosed);

    /// <param name="Open">opens the screen from which the fight starts</param>
    sealed record Fight(string Name, Action Open, End[] Ends, int Fuel = 0, int Tickets = 0, EventTypes Event = EventTypes.None);

    const int Seed = 1;

    /// <summary>Frames after which a screen has opened, or nothing more will.</summary>
    const int ScreenFrames = 60;

    const int MaxFramesToMap = 10_000;

    /// <summary>The time left when the player enters an event, which is refused in its last minutes.</summary>
    static readonly TimeSpan eventTimeLeft = TimeSpan.FromMinutes(10);

    static readonly DateTime firstDay = Replay.GetDate(Seed).Date;

    static readonly Finger finger = new(() => Frame.Run(Clock.StepLength));

    static readonly End won = new("won", () => WatchedFight.Defeat(Battle, UnitTeam.Right, direction: 1));
    static readonly End lost = new("lost", () => WatchedFight.Defeat(Battle, UnitTeam.Left, direction: -1));
    static readonly End gotOff = new("got off", () => PressInPause(it => it.TextOrNull?.Text == Texts.GetUpper("gui.btn.menu")));
    static readonly End wonAgain = new("once more and won", RestartAndWin);
    static readonly End timeUp = new("time up", () =>
        ConfigAndDateLoader.Instance.SkipAhead(eventTimeLeft - WeeklyEventManager.Instance.Config.ForceBattleExit));

    static readonly Interruption[] interruptions =
    [
        // the game notices the end in the next frame
        new("closed", Frames: 2, IsClosed: true),
        new("killed", Frames: 2, IsClosed: false),
        new("closed at the result", Frames: 900, IsClosed: true),
        new("killed at the result", Frames: 900, IsClosed: false),
    ];

    static readonly Fight firstFight = new("first fight", () => { }, [won, lost, gotOff]);

    static readonly Fight[] fights =
    [
        firstFight,
        CreateMission("new mission", 601),
        CreateMission("won mission", 203),
        CreateMission("boss", 610),
        CreateMission("last boss", 808),
        new("league", () => PVPMenu.Open(), [won, lost, gotOff]),
        .. EventTrials.AllTypes.Select(it => new Fight($"{it}", WeeklyEventMenu.Open, [lost, gotOff, timeUp], Tickets: 1, Event: it)),
    ];

    readonly string folder = DataFolder.Path;
    int wayCount, faults;

    /// <summary>The fight and how the player leaves it, for reports.</summary>
    string way = "";

    /// <summary>Whether a result has named the plates that were torn off the bus.</summary>
    bool hasNamedPlates;

    static GameController Battle => GameController.Instance;
    static MenuManager Menus => MenuManager.Instance;

    string PlayerFolder => Path.Combine(folder, "player");

    /// <summary>Whether the player is in the first fight, in which the game starts until he has won it.</summary>
    static bool IsInFirstFight => Battle.Exists() && Battle is { IsInProgress: true, ExitProcessStarted: false }
        && !MissionsStorage.Instance.IsMissionCompleted(MissionsStorage.FirstMissionId);

    static Fight CreateMission(string name, int id) => new(name, () => OpenMission(id), [won, lost, gotOff, wonAgain], Fuel: 10);

    static void OpenMission(int id) =>
        Menus.Present<EnterTheBattleMenu>(it => it.Init(MissionsStorage.Instance.Missions[id], openInfo: false));

    /// <summary>Returns how much of a saved item a fight may cost: its price, and plates if the player is told.</summary>
    double GetMaxLoss(string item, Fight fight, End? end) => item switch
    {
        "StaminaManager.stamina" => end == wonAgain ? 2 * fight.Fuel : fight.Fuel,
        "MoneyManager.tickets_acc" => fight.Tickets,
        "CarPartsManager.OwnedParts Window1 Bus1 9" when end == lost && hasNamedPlates => 1,
        _ => 0,
    };

    /// <param name="part">leaves only fights with this in their names</param>
    public static int Run(string part = "")
    {
        var chosen = Array.FindAll(fights, it => it.Name.Contains(part, StringComparison.OrdinalIgnoreCase));
        if (chosen.Length == 0)
            throw new ToolException($"There is no fight \"{part}\", only {string.Join(", ", fights.Select(it => it.Name))}.");

        return TempDataFolder.Use(() => new EndureLeaving().LeaveAll(chosen)) ? 0 : 1;
    }

    bool LeaveAll(Fight[] chosen)
    {
        PreparePlayer();
        foreach (var fight in chosen)
        {
            // in the middle of the fight
            foreach (var interruption in interruptions[..2])
                Leave(fight, end: null, interruption);

            foreach (var end in fight.Ends)
            {
                var owned = Leave(fight, end, interruption: null);
                foreach (var interruption in interruptions)
                    Leave(fight, end, interruption, owned);
            }
        }

        Console.WriteLine($"ways out of fights {wayCount}, faults {faults}");
        return faults == 0;
    }

    /// <summary>Saves a player who knows the league and the events, and has a plate on his bus.</summary>
    void PreparePlayer()
    {
        DataFolder.Path = PlayerFolder;
        Start(firstDay);
        GoToMap();
        EndureClock.UnlockAll();
        var plate = CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);
        CarPartsManager.Instance.EquipPart(CarId.Bus1, plate, new CarPartPositionId(9));
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        Visit(() => PVPMenu.Open());
        Visit(WeeklyEventMenu.Open);
        SaveGameService.Instance.SaveUserData(nameof(EndureLeaving));
    }

    /// <summary>Leaves a fight, and returns what the player owns afterwards.</summary>
    /// <param name="end">null if the fight is interrupted before its end</param>
    /// <param name="interruption">null if the player returns to the map by himself</param>
    /// <param name="expected">what he must own; null if only his losses are limited</param>
    Belongings Leave(Fight fight, End? end, Interruption? interruption, Belongings? expected = null)
    {
        wayCount++;
        way = string.Join(", ", new[] { fight.Name, end?.Name, interruption?.Name }.OfType<string>());
        hasNamedPlates = false;

        DataFolder.Path = Path.Combine(folder, way);
        if (fight != firstFight)
            Folders.Copy(PlayerFolder, DataFolder.Path);

        Start(GetDate(fight.Event));
        Visit(fight.Open);
        var before = new Belongings();
        Enter(fight);
        end?.Do();

        if (interruption != null)
        {
            finger.Wait(interruption.Frames);
            if (interruption.IsClosed)
                Game.Quit();

            Start(Clock.UtcNow);
        }

        Visit(fight.Open);
        var owned = new Belongings();
        Report(expected == null
            ? owned.GetGains(before).Where(it => -it.Gain > GetMaxLoss(it.Name, fight, end))
            : owned.GetGains(expected));

        way += ", another start";
        Start(Clock.UtcNow);
        GoToMap();
        Report(new Belongings().GetGains(owned));
        return owned;
    }

    void Report(IEnumerable<(string Name, double Gain)> gains)
    {
        if (gains.Any())
            Report(string.Join(", ", gains.Select(it => $"{it.Name} {it.Gain:+0;-0}")));
    }

    void Report(string fault)
    {
        faults++;
        Console.WriteLine($"{way}: {fault}");
    }

    /// <summary>Starts the game, and kills the last one if it hasn't quit.</summary>
    static void Start(DateTime date)
    {
        WholeGame.Start(prepare: () => Replay.Begin(Seed, date));
        GameController.Seed = Seed;
    }

    /// <summary>Returns a date shortly before the end of this event; the first day for none.</summary>
    static DateTime GetDate(EventTypes type)
    {
        if (type == EventTypes.None)
            return firstDay;

        int time = (int)(firstDay - DateTime.UnixEpoch).TotalSeconds;
        var calendar = new EventCalendar(time / EventCalendar.Day);
        while (calendar.GetEvent(time).EventType != type)
            time += EventCalendar.Day;

        return DateTime.UnixEpoch.AddSeconds(calendar.GetEvent(time).Inactive) - eventTimeLeft;
    }

    /// <summary>Opens a screen on the map and leaves it. A service may only pay then.</summary>
    void Visit(Action open)
    {
        GoToMap();
        open();
        GoToMap();
    }

    /// <summary>Leaves all screens until nothing more opens on the map, or until the player is in the first fight again.</summary>
    void GoToMap()
    {
        int idleFrames = 0;
        for (int frame = 1; idleFrames < ScreenFrames; frame++)
        {
            if (frame == MaxFramesToMap)
            {
                Report($"doesn't lead to the map, but to {Scene.Name} with {Menus?.CurrentMenu?.MenuName ?? "no screen"}");
                return;
            }

            finger.Wait();
            bool isIdle = IsInFirstFight || WholeGame.IsMapIdle && MissionsStorage.Instance.MissionIdToGiveReward == 0;
            idleFrames = isIdle ? idleFrames + 1 : 0;
            if (frame % ScreenFrames == 0)
                LeaveScreen();
        }
    }

    void LeaveScreen()
    {
        if (Menus?.CurrentMenu is { } screen)
        {
            hasNamedPlates |= screen.Object.GetInChildren<TextV2>().Exists(it => it.Text == Texts.GetUpper("gui.menu.defeat.tornOff"));
            finger.Press(Key.Escape);
        }
        else if (Battle.Exists())
        {
            // the driver talks on until the player clicks
            finger.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        }
    }

    /// <summary>Starts a fight, and plays until there is something to lose: loot on the road, or the score for an event's box.</summary>
    static void Enter(Fight fight)
    {
        if (fight != firstFight)
        {
            fight.Open();
            WholeGame.RunUntil(() => FindStartButton() is { IsClickable: true });
            finger.Wait(ScreenFrames);
            finger.Tap(Finger.GetCenter(FindStartButton()!.Object));
        }

        WholeGame.RunUntil(() => Battle.Exists() && Battle.Tick > 0);
        finger.Wait(3 * ScreenFrames);
        switch (Battle.BattleMode)
        {
            case PVPMode:
                Battle.Hud.Canvas.GetInChildren<PVPBattleGui>()[0].OnTapToStart();
                break;

            case BaseEventController { MainCounter: var counter }:
                // each event counts something else
                int? score = WeeklyEventManager.Instance.Config.GetScoreForSimpleLootBox(fight.Event);
                typeof(CommonEventCounter).GetProperty(nameof(counter.ScoreInCurrentBattle))!.SetValue(counter, score);
                break;

            default:
                FxLoot.Create(default, BattleLoot.InBattleItemType.Coins, 7);
                FxLootItem.Create(default).Init(ItemStorage.Instance.AllItems[0], 1, timeToAutoPick: 60, giveItemOnOpen: true);
                break;
        }
    }

    static Selectable? FindStartButton() => Menus.CurrentMenu switch
    {
        WeeklyEventMenu week => week.StartButton,
        PVPMenu league => league.Object.GetInChildren<PVPUserPanel>().FirstOrDefault()?.AttackButton,
        var screen => screen?.MainButton?.Get<Selectable>(),
    };

    static void PressInPause(Func<GreenButton, bool> isWanted)
    {
        Menus.Present<PauseMenu>();
        finger.Wait(ScreenFrames);
        var button = Menus.CurrentMenu!.Object.GetInChildren<GreenButton>().First(it => it.IsClickable && isWanted(it));
        finger.Tap(Finger.GetCenter(button.Object));
    }

    static void RestartAndWin()
    {
        var firstTry = Battle;
        PressInPause(it => it.Object.Get<RetryStaminaButton>() != null);
        WholeGame.RunUntil(() => Battle.Exists() && Battle != firstTry && Battle.Tick > 0);
        won.Do();
    }
}
