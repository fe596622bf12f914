namespace Skelmoor;

/// <summary>
/// Rebuilds the map after the window was resized. The last picture stays on screen until the new map shows the same place.
/// </summary>
public sealed partial class MapController
{
    /// <summary>Seconds after the last change until the map is rebuilt.</summary>
    const double ResizeDelaySeconds = 0.3;

    /// <summary>What the previous map showed; null if the map wasn't rebuilt.</summary>
    static (SceneObject Picture, RenderTarget Target, ScrollMap.View View)? lastSnapshot;

    /// <summary>When the window was last resized; null if the map already fits.</summary>
    double? resizedAt;

    /// <summary>Whether this map replaces one of another size, so that the entry animation is skipped.</summary>
    public static bool IsRebuilt => lastSnapshot != null;

    void OnScreenResized()
    {
        resizedAt = Clock.Unscaled;
        MapScroller.FitToScreen();
        CutsceneCamera.Zoom = ScreenUtils.GetZoomForBattleCamera();
    }

    public void OnFrame()
    {
        if (MapLoader.IsActiveInScene && !SceneSwitcher.Instance.IsScreenBlack)
            ReleaseSnapshot();

        // rebuilding would close screens and interrupt animations
        bool isIdle = MenuManager.AllMenusAreClosedAndNotBusy && MenuManager.FlyingMoney.IsIdle && MapLoader.IsShowUnlockablesFinished;
        bool isDue = resizedAt is { } time && Clock.Unscaled - time > ResizeDelaySeconds;
        if (!isDue || !isIdle || PreparingForBattleLoad)
            return;

        resizedAt = null;
        if (!IsRealScene || SceneSwitcher.Instance.IsLoading)
            return;

        SaveSnapshot();
        SceneSwitcher.Instance.ReloadScene();
    }

    void SaveSnapshot()
    {
        var target = new RenderTarget("last picture", Screen.Width, Screen.Height);
        MainCamera.Render(target);
        GuiCamera.Render(target);

        var picture = new SceneObject("last picture") { Persistent = true, Layer = SceneLayers.Splash };
        picture.Add(new SpriteRenderer { Sprite = target.Sprite });
        picture.Add(new Camera { Layers = 1 << SceneLayers.Splash, Order = SceneLayers.Splash });
        lastSnapshot = (picture, target, MapScroller.CurrentView);
    }

    static void ReleaseSnapshot()
    {
        if (lastSnapshot is not { } snapshot)
            return;

        snapshot.Picture.Destroy();
        snapshot.Target.Release();
        lastSnapshot = null;
    }
}
