namespace Skelmoor;

/// <summary>Creates a battle's camera and its scenery, to which the battle mode adds its own objects.</summary>
public sealed class BattleStage : Component
{
    /// <summary>The layers visible to the camera: the world, and the six layers with everything that can hit or be hit.</summary>
    const uint VisibleLayers = 1 << SceneLayers.World | 0x3F << BattleLayers.LeftTeamVictim;

    /// <summary>The camera's initial position, with the bus and most of the barricade in view.</summary>
    const float StartX = -30;

    /// <summary>The height of the cards with a margin, in interface units.</summary>
    const float CardsHeight = 68;

    /// <summary>The camera's minimum height. Below it, the edge of the road's picture would be visible.</summary>
    const float MinCameraHeight = 90;

    public Camera Camera { get; private set; } = null!;
    public BackgroundManager Background { get; private set; } = null!;

    protected override void OnCreate()
    {
        var container = new SceneObject("camera", Object) { Position = new Vector3(StartX, BackgroundManager.CameraHeight, 0) };
        Camera = container.Add(new Camera { Layers = VisibleLayers });
        container.Add<CameraController>();
        GameController.Instance.BattleEffects.Camera = Camera;
        SoundManager.Instance?.SetListener(container);

        var mode = GameController.Instance.BattleMode;
        // the clouds also move while a fight is stopped between two waves
        var clock = mode.IsWaveByWaveGameplay ? TweenClock.Unscaled : TweenClock.Frame;
        Background = new SceneObject("background", Object).Add(new BackgroundManager { Camera = Camera, LandscapeClock = clock });

        // The water returns at the end of the campaign's last battle.
        GameController.Instance.BattleEffects.CampaignEnded += Background.OnCampaignEnded;
        if (mode.OverlayColor is { } color)
            ScreenColorOverlay.GetOrAdd(Camera).OverlayColor = color;

        mode.BuildStage(this);
        Object.Add<CrowdSpacing>();
        Object.Add<CrowdOutlines>();
        Screen.Resized += ApplyZoom;
        ApplyZoom();
        Log.Info($"ApplyBattleCameraZoom zoom:{Camera.Zoom} orthoSize:{ScreenUtils.GetCameraOrthographicSize(Camera.Zoom)}");
    }

    protected override void OnDestroy()
    {
        Screen.Resized -= ApplyZoom;
        SoundManager.Instance?.SetListener(null);
    }

    /// <summary>Fits the camera to the window. In a low window it looks further down, so that the road stays above the cards.</summary>
    void ApplyZoom()
    {
        Camera.Zoom = ScreenUtils.GetZoomForRoad();
        float heightAboveCards = (Screen.Height / 2f - CardsHeight * ScreenUtils.GetZoomForHUD()) / Camera.Zoom;
        float height = Math.Clamp(heightAboveCards, MinCameraHeight, BackgroundManager.CameraHeight);
        Camera.Object.Position = Camera.Object.Position with { Y = height };
    }
}
