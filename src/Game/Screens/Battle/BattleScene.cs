namespace Skelmoor;

/// <summary>A battle as the player meets it: out of black, with music and cards, and back to the map when it is over.</summary>
sealed class BattleScene : Component
{
    const float FadeSeconds = 0.5f;

    GameController battle = null!;

    /// <summary>Adds the panel that only a developer's game has. It lies under the screens.</summary>
    public static Action<CanvasHudBattle>? AddDeveloperPanel { get; set; }

    /// <summary>Begins the battle that <see cref="GameController.Settings"/> describes.</summary>
    public static void Build() => new SceneObject("battle").Add<BattleScene>();

    protected override void OnCreate()
    {
        // All effects share a large texture, for which the first blow shouldn't wait. A fighter's own is read in a millisecond.
        Figures.Get("fxHit").Prepare();
        battle = Object.Add<GameController>();
        Object.Add<BattleMusic>();
        var stage = Object.Add<BattleStage>();
        Object.Add<TwoFingerInputModule>();
        var hud = new SceneObject("interface", Object).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        AddDeveloperPanel?.Invoke(hud);
        BattleScreens.Add(hud, stage.Camera);
        battle.SetFadeController(SceneFadeController.Add(hud.Canvas));
    }

    protected override void OnStart()
    {
        battle.FadeController.HideFade(null, affectSounds: true, affectAmbient: true, FadeSeconds);
        if (!MissionsStorage.Instance.IsMissionCompleted(MissionsStorage.FirstMissionId))
            LookForEarlierProgress();
    }

    protected override void OnDestroy() => EndSync(default);

    /// <summary>Asks the cloud for the progress of a player who is new on this machine, but may have played on another.</summary>
    static void LookForEarlierProgress()
    {
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.OnlyAccountSwitchFromUnassignedAllowed;
        SyncManager.Instance.SyncFinished += EndSync;
        SyncManager.Instance.Synchronize(force: false);
    }

    static void EndSync(SyncManager.SyncState state)
    {
        SyncManager.Instance.SyncFinished -= EndSync;
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.SyncDisabled;
    }
}
