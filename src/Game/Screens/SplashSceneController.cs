namespace Skelmoor;

/// <summary>The first picture: the name of the game on black, while the rest loads behind it. It stays until the map is there.</summary>
public sealed class SplashSceneController : Component, IFrame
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
        StartBackdrop.AddLogo(canvas, 1);
        Game.Instance.SceneControllerChanged += Leave;
    }

    protected override void OnDestroy() => Game.Instance.SceneControllerChanged -= Leave;

    /// <summary>Begins to load the map in the third frame, when the window surely shows the picture.</summary>
    public void OnFrame()
    {
        if (updateCounter++ == 2)
            CrashHandler.Instance.OnSplashSceneLoaded(() => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map));
    }

    void Leave(SceneController? next) => Object.Destroy();
}
