namespace Skelmoor;

/// <summary>
/// Leads the map scene. Until the county is drawn the bus waits at its stop, and one button sends it to the road.
/// </summary>
public sealed class MapController : SceneController
{
    static bool isFirstStart = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        var camera = Object.Add(new Camera { Layers = 1 << SceneLayers.World });
        Object.Add<TwoFingerInputModule>();
        var stop = new SceneObject("dusk stop", Object).Add(new DuskStop { Camera = camera });
        DuskStop.AddLogo(stop.Front, 0.5f);
        AddButton(stop.Front);
    }

    protected override void OnStart()
    {
        if (isFirstStart)
            new LoadScreenPresenter(new SceneObject("load screen").Add<LoadScreen>()).BeginLoading(Arrive);
        else
            Arrive();
    }

    protected override void OnDestroy() => isFirstStart = false;

    static void Arrive()
    {
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.Menu);
        if (isFirstStart)
            Log.Line($"The map stands {Launch.SecondsSinceStart:0.00} s after the start of the program.");
    }

    static void AddButton(SceneObject parent)
    {
        var button = parent.AddGreenButton(LocalizationManager.Instance.Get("gui.map.driveOn"), TextAnchor.LowerCenter, 0, 12, 164, 50);
        button.Clicked = () => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle);
    }
}
