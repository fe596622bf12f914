namespace Skelmoor;

/// <summary>
/// The painted land behind a road: strips that repeat from side to side, and what stands beside the road. The farther a strip lies, the
/// more it goes along with the camera. The road's near edge is at height 0.
/// </summary>
public sealed class BackgroundManager : Component, ILate
{
    /// <summary>One strip.</summary>
    /// <param name="Key">its picture, unless a mission has its own</param>
    /// <param name="Follows">share of the camera's way that the strip goes along</param>
    /// <param name="Start">where its first piece begins when the camera stands at 0</param>
    sealed record ParallaxObject(string Key, int LayerOrder, float Follows, float Start);

    /// <summary>How high over the near edge the camera looks: the road fills the lower third.</summary>
    public const float EyeHeight = 112;

    const int SkyLayerOrder = -105, FarForestsLayerOrder = -104, ForestsLayerOrder = -103, RoadsLayerOrder = -102;
    const float Width = 768;

    static readonly ParallaxObject sky = new("part0", SkyLayerOrder, 1, -440);
    static readonly ParallaxObject farForest = new("part1", FarForestsLayerOrder, 0.875f, -474);
    static readonly ParallaxObject forest = new("part2", ForestsLayerOrder, 0.75f, -580);
    static readonly ParallaxObject road = new("road", RoadsLayerOrder, 0, -450);

    /// <summary>It hangs in the sky, before the strip.</summary>
    static readonly Vector3 sunAt = new(158, 142, -1);

    readonly List<(SceneObject Object, float Follows)> layers = [];

    public required Camera Camera { get; init; }

    /// <summary>Of the highest strip; weather reaches as high.</summary>
    public int MaxHeight { get; private set; }

    /// <summary>The land of a mission, with what stands there beside the road.</summary>
    public void InitCampaign(MissionInfo mission)
    {
        Build(road);
        // A sandstorm lets nothing be seen beyond the road.
        if (mission.WeatherType != MissionInfo.WeatherTypes.Sandstorm)
            BuildLand();
        GroundPictures.Build(mission.BackgroundName, Object);
        GroundPictures.Build(mission.ForegroundName, Object);
    }

    /// <summary>The land alone.</summary>
    public void InitCutscene()
    {
        BuildLand();
        Build(road);
    }

    void BuildLand()
    {
        var heaven = Build(sky);
        Show(new SceneObject("sun", heaven) { Position = sunAt }, Assets.GetSprite("stage/sun"), SkyLayerOrder);
        Build(farForest);
        Build(forest);
    }

    SceneObject Build(ParallaxObject strip)
    {
        var layer = new SceneObject(strip.Key, Object);
        layers.Add((layer, strip.Follows));
        if (!Assets.TryGetSprite("stage/" + strip.Key, out var picture))
        {
            Log.Error($"Parallax sprite '{strip.Key}' was not found.");
            return layer;
        }
        MaxHeight = Math.Max(MaxHeight, (int)picture.Size.Y);
        float pieceWidth = picture.Size.X;
        for (float x = strip.Start; x < Width / 2 + pieceWidth; x += pieceWidth)
            Show(new SceneObject("piece", layer) { Position = new(x, picture.Notes["base"][0], 0) }, picture, strip.LayerOrder);
        return layer;
    }

    static void Show(SceneObject on, Sprite? picture, int order) => on.Add(new SpriteRenderer { Sprite = picture, Order = order });

    public void OnLate()
    {
        if (!Camera.Exists())
            return;
        float x = Camera.Object.WorldPosition.X;
        foreach (var (layer, follows) in layers)
            layer.Position = layer.Position with { X = x * follows };
    }
}
