using static Skelmoor.MissionsStorage;

namespace Skelmoor;

/// <summary>
/// The painted land behind a road: strips that repeat from side to side, and what stands beside the road. The farther a strip lies, the
/// more it goes along with the camera. The road's near edge is at height 0.
/// </summary>
public sealed class BackgroundManager : Component, ILate
{
    /// <summary>One strip.</summary>
    /// <param name="Follows">share of the camera's way that the strip goes along</param>
    /// <param name="Start">where its first piece begins when the camera stands at 0</param>
    sealed record ParallaxObject(ParallaxLayer Layer, int LayerOrder, float Follows, float Start);

    /// <summary>How high over the near edge the camera looks: the road fills the lower third.</summary>
    public const float EyeHeight = 112;

    const int SkyLayerOrder = -105, FarForestsLayerOrder = -104, ForestsLayerOrder = -103, RoadsLayerOrder = -102;
    const float Width = 768;

    static readonly ParallaxObject sky = new(ParallaxLayer.Sky, SkyLayerOrder, 1, -440);
    static readonly ParallaxObject farForest = new(ParallaxLayer.FarForest, FarForestsLayerOrder, 0.875f, -474);
    static readonly ParallaxObject forest = new(ParallaxLayer.Forest, ForestsLayerOrder, 0.75f, -580);
    static readonly ParallaxObject road = new(ParallaxLayer.Road, RoadsLayerOrder, 0, -450);
    static readonly ParallaxObject[] land = [sky, farForest, forest];

    /// <summary>It hangs in the sky, before the strip.</summary>
    static readonly Vector3 sunAt = new(158, 142, -1);

    /// <summary>On the wire and on a pole of the first set's hedge.</summary>
    static readonly Vector2[] perches = [new(-5.5f, 137), new(137, 156)];

    readonly List<(SceneObject Object, float Follows)> layers = [];

    public required Camera Camera { get; init; }

    /// <summary>Of the highest strip; weather reaches as high.</summary>
    public int MaxHeight { get; private set; }

    /// <summary>The land of a mission, with what stands there beside the road.</summary>
    public void InitCampaign(MissionInfo mission)
    {
        var resources = new SetBattleResourcesAsset(mission.SetId);
        Build(resources, road, KeyOf(road));
        // A sandstorm lets nothing be seen beyond the road, and neither do the walls of the arena.
        bool isWalled = GameController.Settings.Mode is GameController.Mode.PvP or GameController.Mode.DPS;
        if (mission.WeatherType != MissionInfo.WeatherTypes.Sandstorm && !isWalled)
        {
            foreach (var strip in land)
                Build(resources, strip, KeyOf(strip));
        }
        GroundPictures.Build(mission.BackgroundName, new SceneObject("background", Object));
        GroundPictures.Build(mission.ForegroundName, new SceneObject("foreground", Object));

        string KeyOf(ParallaxObject strip) => MissionsStorage.Instance.GetMissionParallax(mission.Id, strip.Layer);
    }

    /// <summary>The land alone; that of the first set unless another is named.</summary>
    public void InitCutscene(SetBattleResourcesAsset? resources = null)
    {
        foreach (var strip in land.Append(road))
            Build(resources ?? SetBattleResourcesAsset.First, strip, GetDefaultParallax(strip.Layer));
    }

    void Build(SetBattleResourcesAsset resources, ParallaxObject strip, string key)
    {
        var layer = new SceneObject($"{strip.Layer}", Object);
        layers.Add((layer, strip.Follows));
        if (resources.FindParallax(key) is not { } picture)
        {
            string message = $"Parallax sprite '{key}' was not found.";
            NativeAlert.Instance.Show(message);
            Log.Error(message);
            return;
        }
        MaxHeight = Math.Max(MaxHeight, 2 * (int)(picture.Size.Y / 2));
        float pieceWidth = picture.Size.X;
        for (float x = strip.Start; x < Width / 2 + pieceWidth; x += pieceWidth)
            Show(new SceneObject("piece", layer) { Position = new(x, picture.Notes["base"][0], 0) }, picture, strip.LayerOrder);
        Decorate(layer, picture, strip.LayerOrder);
    }

    /// <summary>What stands in a strip once, however often the strip repeats.</summary>
    static void Decorate(SceneObject layer, Sprite picture, int order)
    {
        if (picture.Name == "stage/part0")
            Show(new SceneObject("sun", layer) { Position = sunAt }, Assets.GetSprite("stage/sun"), order);
        if (picture.Name != "stage/part2")
            return;
        foreach (var perch in perches)
            PerchedCrow.Make(layer, perch, order);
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
