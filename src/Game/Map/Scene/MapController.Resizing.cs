namespace Skelmoor;

/// <summary>
/// Another size of the window needs the map anew. The player hardly sees that: the last picture stays until the next map stands, which
/// looks at the same place.
/// </summary>
public sealed partial class MapController
{
    /// <summary>A window's frame that has rested so long is no longer being dragged.</summary>
    const double SecondsUntilResized = 0.3;

    /// <summary>What the map showed that this one follows; none if the player comes from elsewhere.</summary>
    static (SceneObject Object, RenderTarget Target, ScrollMap.View Seen)? lastPicture;

    double? resizedAt;

    /// <summary>The player has never left the map, so nothing leads him in.</summary>
    public static bool IsBuiltAnew => lastPicture != null;

    void NoteResize()
    {
        resizedAt = Clock.Unscaled;
        MapScroller.FitScreen();
    }

    /// <summary>That waits until it closes no screen and cuts nothing short.</summary>
    public void OnFrame()
    {
        if (MapLoader.Running && !SceneSwitcher.Instance.IsScreenBlack)
            DropPicture();
        bool isIdle = MenuManager.AllMenusAreClosedAndNotBusy && MenuManager.FlyingMoney.IsIdle && MapLoader.IsShowUnlockablesFinished;
        if (!isIdle || PreparingForBattleLoad || !(Clock.Unscaled - resizedAt > SecondsUntilResized))
            return;
        resizedAt = null;
        if (!IsWholeScene || SceneSwitcher.Instance.IsLoading)
            return;
        KeepPicture();
        SceneSwitcher.Instance.ReloadScene();
    }

    void KeepPicture()
    {
        var target = new RenderTarget("last picture", Screen.Width, Screen.Height);
        MainCamera.Render(target);
        GuiCamera.Render(target);
        var picture = new SceneObject("last picture") { Persistent = true, Layer = SceneLayers.Splash };
        picture.Add(new SpriteRenderer { Sprite = target.Picture });
        picture.Add(new Camera { Layers = 1 << SceneLayers.Splash, Order = SceneLayers.Splash });
        lastPicture = (picture, target, MapScroller.Seen);
    }

    static void DropPicture()
    {
        if (lastPicture is not var (picture, target, _))
            return;
        picture.Destroy();
        target.Release();
        lastPicture = null;
    }
}
