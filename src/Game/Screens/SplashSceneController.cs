namespace Skelmoor;

/// <summary>The splash screen: the game's name on black, until the map has loaded.</summary>
public sealed class SplashSceneController : Component, IFrameHandler
{
    int updateCounter;

    protected override void OnCreate()
    {
        Object.Persistent = true;
        Object.Layer = SceneLayers.Splash;

        var camera = Object.Add(new Camera { Layers = 1 << SceneLayers.Splash, Order = SceneLayers.Splash });
        var canvas = new SceneObject("logo", Object) { Layer = SceneLayers.Splash };
        canvas.Add(new Canvas { Camera = camera });
        canvas.Add<PictureScaler>();
        StartBackdrop.AddLogo(canvas, scale: 1);
    }

    /// <summary>Starts loading the map in the third frame, when the splash screen is certainly visible.</summary>
    public void OnFrame()
    {
        if (updateCounter++ == 2)
            CrashHandler.Instance.OnSplashSceneLoaded(() => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map));

        // The map is still behind a black screen when it is built. Leaving then would make the name flicker.
        if (Game.Instance.SceneController != null && !SceneSwitcher.Instance.IsScreenBlack)
            Object.Destroy();
    }
}
