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

    protected override void OnCreate()
    {
        base.OnCreate();
        camera = Object.Add(new Camera { Layers = 1 << SceneLayers.World });
        Object.Add<TwoFingerInputModule>();
        var stop = new SceneObject("dusk stop", Object).Add(new DuskStop { Camera = camera });
        DuskStop.AddLogo(stop.Front, 0.5f);
        var drive = stop.Front.AddGreenButton(LocalizationManager.Instance.Get("gui.map.driveOn"), TextAnchor.LowerCenter, 192, 6, 164, 46);
        drive.Clicked = Leave;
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

    void Arrive()
    {
        camera.Enabled = true;
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.Menu);
        GiveMissionReward();
        if (isFirstStart)
            Log.Line($"The map stands {Launch.SecondsSinceStart:0.00} s after the start of the program.");
    }

    /// <summary>What the last won mission owes the player.</summary>
    static void GiveMissionReward()
    {
        if (MissionsStorage.Instance.TakeMissionToReward() is not { } mission)
            return;
        MissionsStorage.Instance.GiveReward(mission);
        SaveGame.SaveGameService.Instance.SaveUserData("Mission Reward");
    }
}
