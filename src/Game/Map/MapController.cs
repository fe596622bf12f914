namespace Skelmoor;

/// <summary>
/// Leads the map scene. Until the county is drawn the bus waits at its stop, and one button sends it to the road.
/// </summary>
public sealed class MapController : SceneController
{
    const float FadeSeconds = 0.4f;

    /// <summary>Later ones find everything loaded.</summary>
    static bool isFirstStart = true;

    Camera camera = null!;
    StartBackdrop stop = null!;
    MenuManager menus = null!;

    /// <summary>What the player has to read and to press.</summary>
    SceneObject front = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        camera = Object.Add(new Camera { Layers = 1 << SceneLayers.World });
        Object.Add<TwoFingerInputModule>();
        stop = new SceneObject("dusk stop", Object).Add(new StartBackdrop { Camera = camera });
        front = stop.Object.AddStretched("front").Object;
        menus = stop.Object.AddStretched("screens").Object.Add(new MenuManager
        {
            IsMap = true,
            Cameras = [camera],
        });
        WarningMessageManager.Add(menus.Object);
        FadeController = SceneFadeController.Add(stop.Object);
    }

    protected override void OnStart()
    {
        if (!isFirstStart)
        {
            FadeController!.HideFade(null, affectSounds: false, affectAmbient: false, FadeSeconds);
            Arrive();
            return;
        }
        // Nobody sees what lies behind the load screen.
        camera.Enabled = false;
        var loadScreen = new SceneObject("load screen").Add<LoadScreen>();
        new LoadScreenPresenter(loadScreen, ConfigAndDateLoader.Instance).BeginLoading(Arrive);
    }

    protected override void OnDestroy() => isFirstStart = false;

    void Leave() => FadeController!.ShowFade(
        () => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle), affectSounds: false, affectAmbient: true, FadeSeconds);

    void AskWhetherToQuit()
    {
        if (!FadeController!.FadeInProgress && menus.AllMenusAreClosedAndNotBusy)
            menus.Present<QuitConfirmMenu>();
    }

    void Arrive()
    {
        camera.Enabled = true;
        menus.BackKeyPressed = AskWhetherToQuit;
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.Menu);
        if (BusStop.IsFirstVisit)
            StartBackdrop.AddLogo(stop.Front, 0.5f);
        front.Add(new Arrival { Settled = () => front.Add(new BusStop { Left = Leave }) });
        if (isFirstStart)
            Log.Line($"The map stands {Launch.SecondsSinceStart:0.00} s after the start of the program.");
    }
}
