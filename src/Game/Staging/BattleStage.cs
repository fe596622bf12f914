namespace Skelmoor;

/// <summary>Lets a battle be seen: its camera, the land around it, and the small life there.</summary>
public sealed class BattleStage : Component
{
    /// <summary>The world, and everybody who can be hit or hits.</summary>
    const uint SeenLayers = 1 << SceneLayers.World | 0x3F << BattleLayers.LeftTeamVictim;

    /// <summary>The bus is seen, and nearly all of the barricade.</summary>
    const float StartX = -30;

    public Camera Camera { get; private set; } = null!;
    public BackgroundManager Background { get; private set; } = null!;

    protected override void OnCreate()
    {
        var eye = new SceneObject("camera", Object) { Position = new Vector3(StartX, BackgroundManager.EyeHeight, 0) };
        Camera = eye.Add(new Camera { Layers = SeenLayers });
        eye.Add<CameraController>();
        GameController.Instance.BattleEffects.Camera = Camera;
        Background = new SceneObject("background", Object).Add(new BackgroundManager { Camera = Camera });
        GameController.Instance.BattleMode.DressStage(this);
        Screen.Resized += ApplyZoom;
        ApplyZoom();
    }

    protected override void OnDestroy() => Screen.Resized -= ApplyZoom;

    void ApplyZoom() => Camera.Zoom = ScreenUtils.GetZoomForBattleCamera();
}
