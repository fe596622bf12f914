namespace Skelmoor;

/// <summary>The battle scene: fades in with music and cards, and returns to the map after the battle.</summary>
sealed class BattleScene : Component
{
    const float FadeSeconds = 0.5f;

    GameController battle = null!;

    /// <summary>Adds the developer panel below the screens; null in a player's game.</summary>
    public static Action<CanvasHudBattle>? AddDeveloperPanel { get; set; }

    /// <summary>Starts the battle described by <see cref="GameController.Settings"/>.</summary>
    public static void Build() => new SceneObject("battle").Add<BattleScene>();

    protected override void OnCreate()
    {
        // Two large textures have all effects. They are preloaded so that the first hire and the first hit don't stutter. A fighter's own
        // texture loads in a millisecond.
        Figures.Get("fxHit").Prepare();
        Assets.GetSprite("stage/puff")?.Texture.Prepare();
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
        battle.FadeController.HideFade(onFadeComplete: null, affectSounds: true, affectAmbient: true, FadeSeconds);
        if (!MissionsStorage.Instance.IsMissionCompleted(MissionsStorage.FirstMissionId))
            CheckCloudProgress();
    }

    protected override void OnDestroy() => DisableSync(default);

    /// <summary>Checks the cloud for progress, because a player who is new on this machine may have played on another.</summary>
    static void CheckCloudProgress()
    {
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.OnlyAccountSwitchFromUnassignedAllowed;
        SyncManager.Instance.SyncFinished += DisableSync;
        SyncManager.Instance.Synchronize(force: false);
    }

    static void DisableSync(SyncManager.SyncState _)
    {
        SyncManager.Instance.SyncFinished -= DisableSync;
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.SyncDisabled;
    }
}
