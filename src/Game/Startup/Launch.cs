using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Starts everything that outlives the scenes.</summary>
public static class Launch
{
    /// <summary>
    /// All managers, in the order in which they are started. It only matters where one needs another. Tests select managers by name.
    /// </summary>
    public static IReadOnlyList<(string Name, Action Init)> Managers =>
    [
        (nameof(AWSManager), AWSManager.Instance.Init),
        (nameof(LocalizationManager), LocalizationManager.Instance.Init),
        (nameof(AdManager), AdManager.Instance.Init),
        (nameof(LeaderboardService), LeaderboardService.Instance.Init),
        (nameof(SyncManager), SyncManager.Instance.Init),
        (nameof(StaminaManager), StaminaManager.Instance.Init),
        (nameof(RankStorage), RankStorage.Instance.Init),
        (nameof(UnitUpgradeManager), UnitUpgradeManager.Instance.Init),
        (nameof(StoreService), StoreService.Instance.Init),
        (nameof(SellerManager), SellerManager.Instance.Init),
        (nameof(RateGame), RateGame.Instance.Init),
        (nameof(BuffManager), BuffManager.Instance.Init),
        (nameof(ZombiepediaManager), ZombiepediaManager.Instance.Init),
        (nameof(ItemStorage), ItemStorage.Instance.Init),
        (nameof(CarPartsManager), CarPartsManager.Instance.Init),
        (nameof(SpecialQuestManager), SpecialQuestManager.Init),
        (nameof(RouletteManager), RouletteManager.Instance.Init),
        (nameof(FpsManager), () => FpsManager.Instance.Init(Game.Instance)),
        (nameof(PaintManager), PaintManager.Instance.Init),
        (nameof(Shop), Shop.Instance.Init),
        (nameof(MoneyManager), MoneyManager.Instance.Init),
        (nameof(SetManager), SetManager.Instance.Init),
        (nameof(WeeklyEventManager), WeeklyEventManager.Instance.Init),
        (nameof(DiscountsManager), DiscountsManager.Instance.Init),
        (nameof(PVPScheduler), PVPScheduler.Instance.Init),
        (nameof(PVPServerPasswordHandler), PVPServerPasswordHandler.Instance.Init),
        (nameof(RivalServices), RivalServices.Init),
        (nameof(AchievementService), AchievementService.Instance.Init),
        (nameof(BattleAchievements), BattleAchievements.Init),
        (nameof(ProductsManager), ProductsManager.Instance.Init),
        (nameof(GestureManager), GestureManager.Instance.Init),
        (nameof(StarsManager), StarsManager.Instance.Init),
        (nameof(UserDataServerManager), UserDataServerManager.Instance.Init),
        (nameof(SafeManager), SafeManager.Instance.Init),
        (nameof(CompensationManager), CompensationManager.Instance.Init),
    ];

    const string Icon = "app/icon";

    /// <summary>One sprite from each texture that the first screens need, so that these are loaded early.</summary>
    static readonly string[] firstSprites = ["ui/logo", "stage/part0", "stage/part1", "bus/bus-body", "driver/head"];

    /// <summary>Delay before all files are checked, so that the first screens load quickly.</summary>
    static readonly TimeSpan contentCheckDelay = TimeSpan.FromSeconds(10);

    /// <summary>Whether every log line is printed to the console, not only warnings and errors.</summary>
    public static bool IsVerbose { get; set; }

    /// <summary>Shows a single message instead of the game, and starts nothing that could save.</summary>
    public static void ShowStartupError(StartMessage startupError)
    {
        Assets.Load();
        Window.SetIcon(Assets.RequireSprite(Icon));
        FontsController.Create();

        // A fatal fault means that a key is wrong. Then the save can't be read, and with it the player's language.
        if (SettingsFile.Faults.Any(it => it.IsFatal))
            LocalizationManager.Instance.LoadLanguage((Language)LocalizationManager.GetDefaultLanguage(),
                LocalizationManager.AssetLocation.Resources);
        else
            LocalizationManager.Instance.Init();

        NativeAlert.Instance.Show(startupError.Text, _ => Window.Close());
    }

    /// <summary>Starts the game for players: with the crash handler, sound and the first scene.</summary>
    public static void Play()
    {
        CrashHandler.Instance.Init();
        CrashHandler.Instance.CatchThreadErrors();
        StartGame();

        foreach (var message in StartMessage.SettingMessages)
            NativeAlert.Instance.Show(message.Text);

        _ = CheckAllContent();
    }

    /// <summary>
    /// Ends the game if a content file is damaged. Otherwise it would only fail when it reads the file, perhaps late in a fight.
    /// </summary>
    static async Task CheckAllContent()
    {
        await Task.Delay(contentCheckDelay);
        // the crash handler ends the game after a logged exception
        if (new ContentManifest(Assets.Folder).FindDamaged() is { } file)
            Log.Exception(new DamagedFileException(file));
    }

    /// <summary>Starts managers, sound and the first scene. Tests and tools start here, because they need to see every exception.</summary>
    public static void StartGame()
    {
        InitManagers();
        Window.SetIcon(Assets.RequireSprite(Icon));
        InitSound();
        GameScenes.Register();
        Scene.Load(GameScenes.Splash);
    }

    /// <summary>Starts all managers and services, without a scene or sound.</summary>
    public static void InitManagers()
    {
        // Tests and tools call this more than once per process.
        Log.Received -= Print;
        Log.Received += Print;

        Assets.Load();
        PreloadFirstTextures();
        FontsController.Create();
        MainThreadQueue.Init();

        var game = new SceneObject(nameof(Game)).Add<Game>();
        Window.EnteredBackground += () => game.SetPaused(true);
        Window.LeftBackground += () => game.SetPaused(false);
        Window.CloseRequested += Game.Quit;
        Window.Terminating += Game.OnApplicationWillTerminate;
        Screen.Resized += game.OnScreenResized;

        Saveables.Register();
        SaveGameService.Instance.UpdateRequired += () => Alerts.ShowUpdateRequiredAlert(quitGame: true, canRepeat: true);
        SaveGameService.Instance.ProfileOpenFailed += AlertUnopenedProfile;
        SaveGameService.Instance.SavingFailed += AlertFailedSave;
        SyncManager.Instance.ProgressUnreadable += AlertUnreadableProgress;

        game.ApplicationQuitting += () => AWSManager.Instance.MainThreadDispatcher.Shutdown();
        SyncManager.Instance.Screens = new SyncScreens();
        CrashHandler.ShowMessage = (text, seconds) => WarningMessageManager.ShowMessage(text, seconds);
        ServiceClock.Source = () => ConfigAndDateLoader.BestKnownDate;
        // The adverts' manager needs the playing time, because it also decides when the next gift for playing is due.
        TessikAdManager.Instance.Init(timeSurvived: () => ZombiepediaManager.Instance.TimeSurvived);

        foreach (var (_, init) in Managers)
            init();

        new SceneObject(nameof(NTP)).Add<NTP>();
    }

    static void PreloadFirstTextures()
    {
        foreach (string name in firstSprites)
            Assets.GetSprite(name)?.Texture.Prepare();
    }

    // Separate from the managers, because tools need no sound.
    static void InitSound()
    {
        AudioPlayer.Instance.Init(Game.Instance);
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject(nameof(SoundManager)).Add<SoundManager>().Init();
    }

    static void AlertUnopenedProfile(string file) =>
        NativeAlert.Instance.Show(new StartMessage("alert.progressClosed", file).Text, _ => Game.QuitWithoutSaving());

    static void AlertFailedSave() => NativeAlert.Instance.Show(Texts.Get("alert.savingFailed"));

    static void AlertUnreadableProgress(string file) =>
        NativeAlert.Instance.Show(Texts.Format("alert.progressUnreadable", file));

    static void Print(LogType type, string text, Exception? error)
    {
        bool isTrouble = type != LogType.Log;
        if (isTrouble)
            Console.Error.WriteLine($"{type}: {error?.ToString() ?? text}");
        else if (IsVerbose)
            Console.WriteLine(text);
    }
}
