namespace Skelmoor;

/// <summary>The scenery of a set moving past a driving bus: its strips, and objects beside and on the road.</summary>
public sealed class TLSpawnParallax(SetBattleResourcesAsset resources, Camera camera) : Component, IFrameHandler
{
    /// <summary>The position of objects beside the road: behind all units, in front of the strips.</summary>
    const float RoadsideDepth = 190, RoadsideY = 55;

    const float SceneryDistance = 520;

    BackgroundManager backgroundManager = null!;

    /// <summary>The speed of the scenery, in units per second.</summary>
    public float Speed { get; set; }

    /// <summary>The pictures of objects behind the road, in order.</summary>
    public IReadOnlyList<string> SceneryNames { get; init; } = [];

    /// <summary>The parent of everything that moves with the road.</summary>
    public SceneObject Road { get; } = new("road", active: false);

    protected override void OnCreate()
    {
        backgroundManager = Object.Add(new BackgroundManager { Camera = camera });
        backgroundManager.InitCutscene(resources);
        Road.SetParent(Object, keepWorld: false);
        Road.Active = true;

        for (int i = 0; i < SceneryNames.Count; i++)
        {
            var container = new SceneObject("scenery", Road) { Position = new Vector3(i * SceneryDistance, RoadsideY, RoadsideDepth) };
            BackgroundManager.ShowRoadsidePicture(container, resources.Find(SceneryNames[i])!);
        }
    }

    public void OnFrame()
    {
        backgroundManager.TravelledDistance += Speed * Clock.DeltaTime;
        Road.Position = new Vector3(-backgroundManager.TravelledDistance, 0, 0);
    }
}
