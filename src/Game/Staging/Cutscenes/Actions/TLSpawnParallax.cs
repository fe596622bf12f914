namespace Skelmoor;

/// <summary>The land of a set that moves past a driving bus: its strips, and what stands beside and on the road.</summary>
public sealed class TLSpawnParallax(SetBattleResourcesAsset resources, Camera camera) : Component, IFrame
{
    /// <summary>Where the things beside the road stand: behind all units, in front of the strips.</summary>
    const float VergeDepth = 190, VergeHeight = 55;

    const float SceneryDistance = 520;

    BackgroundManager backgroundManager = null!;

    /// <summary>How fast the land moves past, in units a second.</summary>
    public float Speed { get; set; }

    /// <summary>The pictures of what stands beyond the road, one after another.</summary>
    public IReadOnlyList<string> EnvironmentSprites { get; init; } = [];

    /// <summary>The parent of all that moves with the road.</summary>
    public SceneObject Road { get; } = new("road", active: false);

    protected override void OnCreate()
    {
        backgroundManager = Object.Add(new BackgroundManager { Camera = camera });
        backgroundManager.InitCutscene(resources);
        Road.SetParent(Object, keepWorld: false);
        Road.Active = true;
        for (int i = 0; i < EnvironmentSprites.Count; i++)
        {
            var place = new SceneObject("scenery", Road) { Position = new Vector3(i * SceneryDistance, VergeHeight, VergeDepth) };
            BackgroundManager.ShowGround(place, resources.Find(EnvironmentSprites[i])!);
        }
    }

    public void OnFrame()
    {
        backgroundManager.Travelled += Speed * Clock.Delta;
        Road.Position = new Vector3(-backgroundManager.Travelled, 0, 0);
    }
}
