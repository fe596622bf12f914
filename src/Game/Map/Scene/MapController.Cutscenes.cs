namespace Skelmoor;

/// <summary>Cutscenes on the map. They play far below the tiles, with their own camera.</summary>
public sealed partial class MapController
{
    static readonly Vector3 cutscenePosition = new(0, -4096, 0);

    public CutsceneManager CutsceneManager { get; private set; } = null!;

    /// <summary>The camera for cutscenes, active only while a main one plays. Its view is as large as in a battle.</summary>
    public Camera CutsceneCamera { get; private set; } = null!;

    void AddCutscenes()
    {
        CutsceneManager = new CutsceneManager(Object);
        CutsceneManager.Root.Position = cutscenePosition;

        var cameraObject = new SceneObject("cutscene camera", CutsceneManager.Root, active: false)
        {
            Position = new Vector3(0, BackgroundManager.CameraHeight, 0),
        };

        CutsceneCamera = cameraObject.Add(new Camera
        {
            Layers = 1 << SceneLayers.World,
            // drawn first, because a screen shows this camera's picture
            Order = -1,
            Zoom = ScreenUtils.GetZoomForBattleCamera(),
        });

        CutsceneManager.OwnShaker = cameraObject.Add<CameraController>();
        CutsceneManager.MainCutscenePlayStateChanged += isPlaying => cameraObject.Active = isPlaying;
        Game.FlyingRewardAnimator.TryIntroduceSet = CutsceneMenu.TryPlayIntro;
    }

    void RemoveCutscenes()
    {
        Game.FlyingRewardAnimator.TryIntroduceSet = null;
        CutsceneManager.Dispose();
    }
}
