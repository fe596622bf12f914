namespace Skelmoor;

/// <summary>Builds the map anew when the window has another size. The last picture stays until the new map shows the same place.</summary>
public sealed partial class MapController
{
    /// <summary>Seconds without a change after which the new map is built.</summary>
    const double SecondsUntilResized = 0.3;

    /// <summary>What the map before this one showed; null if the player comes from elsewhere.</summary>
    static (SceneObject Object, RenderTarget Target, ScrollMap.View Seen)? lastPicture;

    /// <summary>When the window was last resized; null if the map fits it.</summary>
    double? resizedAt;

    /// <summary>Whether this map only takes the place of one in another size, so that the player isn't led in.</summary>
    public static bool IsBuiltAnew => lastPicture != null;

    void NoteResize()
    {
        resizedAt = Clock.Unscaled;
        MapScroller.FitScreen();
    }

    public void OnFrame()
    {
        if (MapLoader.Running && !SceneSwitcher.Instance.IsScreenBlack)
            DropPicture();
        // a new map would close screens and cut short what is going on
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
