namespace Skelmoor;

/// <summary>
/// The visual parts of a battle. Without a window most of them are missing, so nothing that decides the fight may need them.
/// </summary>
public sealed partial class GameController
{
    /// <summary>The range of depths for effects on the ground, and how many fit in before all have to move back.</summary>
    public const float StackEffectsZoneSize = 10;
    public const int StackEffectsCapacity = 1000;

    /// <summary>Depth of the nearest effect on the ground, behind all units.</summary>
    const float StackEffectsNearZ = 200;

    OffsetsStack? stackedEffects;

    /// <summary>The battle's interface. Throws without a window.</summary>
    public CanvasHudBattle Hud
    {
        get => HudOrNull ?? throw Missing();
        internal set => HudOrNull = value;
    }

    public CanvasHudBattle? HudOrNull { get; private set; }
    public Stripes? Stripes => HudOrNull?.Stripes;

    /// <summary>The colour that tints the picture, such as an evening's; null in plain daylight.</summary>
    public ScreenColorOverlay? MainCameraOverlay => BattleEffects.Camera?.Object.Get<ScreenColorOverlay>();

    /// <summary>Keeps effects on the ground in the order in which they appeared.</summary>
    public OffsetsStack StackedEffects => stackedEffects ??= CreateStackedEffects();

    OffsetsStack CreateStackedEffects()
    {
        var stack = new SceneObject("TimeOrderEffectsParent", BattleEffects.EffectsParent).Add<OffsetsStack>();
        stack.Init(StackEffectsCapacity, new Vector3(0, 0, StackEffectsNearZ), new Vector3(0, 0, StackEffectsNearZ + StackEffectsZoneSize));
        return stack;
    }

    /// <summary>Puts bus and camera in place without playing their arrival. Call it before the first step.</summary>
    public void SkipBusSlowingAnimation()
    {
        (LeftTeam.BattleBus as BattleBus)?.SkipSlowingAnimation();
        HudOrNull?.Scroll.SkipInitialCameraMovement();
    }

    /// <summary>Records that the final wave has begun, and blows leaves across the picture where there are trees.</summary>
    public void InitFinalWave()
    {
        WasFinalWave = true;
        foreach (var leaves in Object.GetInChildren<LeafManager>())
            leaves.SpawnForFinalWave();
    }

    /// <summary>Enables distortion of the camera's picture, which most battles never need.</summary>
    public void InitDisplacementShader()
    {
        if (BattleEffects.Camera is { } camera && camera.Exists() && camera.Object.Get<DisplacementShader>() == null)
            camera.Object.Add(new DisplacementShader { Layer = SceneLayers.Displacement });
    }
}
