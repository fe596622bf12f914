namespace Skelmoor;

/// <summary>
/// What a battle has for the eye. Without a window most of it is missing, and nothing that decides the fight asks for it.
/// </summary>
public sealed partial class GameController
{
    public const float StackEffectsZoneSize = 10;
    public const int StackEffectsCapacity = 1000;

    /// <summary>Behind all who walk on the road.</summary>
    const float StackEffectsNearZ = 200;

    OffsetsStack? stackedEffects;

    /// <summary>It announces itself when it is put up.</summary>
    public CanvasHudBattle? Hud { get; internal set; }
    public Stripes? Stripes => Hud?.Stripes;

    /// <summary>The light of the set; none where it is plain day.</summary>
    public ScreenColorOverlay? MainCameraOverlay => BattleEffects.Camera?.Object.Get<ScreenColorOverlay>();

    /// <summary>What lies on the road, in the order in which it fell.</summary>
    public OffsetsStack StackedEffects => stackedEffects ??= MakeStackedEffects();

    OffsetsStack MakeStackedEffects()
    {
        var stack = new SceneObject("TimeOrderEffectsParent", BattleEffects.EffectsParent).Add<OffsetsStack>();
        stack.Init(StackEffectsCapacity, new Vector3(0, 0, StackEffectsNearZ), new Vector3(0, 0, StackEffectsNearZ + StackEffectsZoneSize));
        return stack;
    }

    /// <summary>Before the first step: the bus stands at its stop already, and the camera looks along the road.</summary>
    public void SkipBusSlowingAnimation()
    {
        (BattleBus as BattleBus)?.SkipSlowingAnimation();
        Hud?.Scroll.SkipInitialCameraMovement();
    }

    /// <summary>Its banner begins, and a gust goes before it where there are trees.</summary>
    public void InitFinalWave()
    {
        WasFinalWave = true;
        foreach (var leaves in Object.GetInChildren<LeafManager>())
            leaves.SpawnForFinalWave();
    }

    /// <summary>Most battles never bend their picture.</summary>
    public void InitDisplacementShader()
    {
        if (BattleEffects.Camera is { } camera && camera.Exists() && camera.Object.Get<DisplacementShader>() == null)
            camera.Object.Add(new DisplacementShader { Layer = SceneLayers.Displacement });
    }
}
