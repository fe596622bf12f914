namespace Skelmoor;

/// <summary>
/// The parts of a battle that are only seen. Without a window most of them are missing, so nothing that decides the fight may need them.
/// </summary>
public sealed partial class GameController
{
    public const float StackEffectsZoneSize = 10;
    public const int StackEffectsCapacity = 1000;

    /// <summary>Depth of the nearest thing that lies on the road: behind all who walk there.</summary>
    const float StackEffectsNearZ = 200;

    OffsetsStack? stackedEffects;

    /// <summary>What a player sees and presses over the battle. Throws without a window.</summary>
    public CanvasHudBattle Hud
    {
        get => HudOrNull ?? throw Missing();
        internal set => HudOrNull = value;
    }

    public CanvasHudBattle? HudOrNull { get; private set; }
    public Stripes? Stripes => HudOrNull?.Stripes;

    /// <summary>The colour that lies over the picture, such as an evening's; null in plain daylight.</summary>
    public ScreenColorOverlay? MainCameraOverlay => BattleEffects.Camera?.Object.Get<ScreenColorOverlay>();

    /// <summary>Keeps what lies on the road in the order in which it fell.</summary>
    public OffsetsStack StackedEffects => stackedEffects ??= MakeStackedEffects();

    OffsetsStack MakeStackedEffects()
    {
        var stack = new SceneObject("TimeOrderEffectsParent", BattleEffects.EffectsParent).Add<OffsetsStack>();
        stack.Init(StackEffectsCapacity, new Vector3(0, 0, StackEffectsNearZ), new Vector3(0, 0, StackEffectsNearZ + StackEffectsZoneSize));
        return stack;
    }

    /// <summary>Puts the bus at its stop and the camera in its place, without their arrival. Call it before the first step.</summary>
    public void SkipBusSlowingAnimation()
    {
        (LeftTeam.BattleBus as BattleBus)?.SkipSlowingAnimation();
        HudOrNull?.Scroll.SkipInitialCameraMovement();
    }

    /// <summary>Notes that the final wave is here, and blows a swarm of leaves through the picture where there are trees.</summary>
    public void InitFinalWave()
    {
        WasFinalWave = true;
        foreach (var leaves in Object.GetInChildren<LeafManager>())
            leaves.SpawnForFinalWave();
    }

    /// <summary>Lets the camera distort its picture. Most battles never need this.</summary>
    public void InitDisplacementShader()
    {
        if (BattleEffects.Camera is { } camera && camera.Exists() && camera.Object.Get<DisplacementShader>() == null)
            camera.Object.Add(new DisplacementShader { Layer = SceneLayers.Displacement });
    }
}
