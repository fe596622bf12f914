using static Skelmoor.MissionsStorage;

namespace Skelmoor;

/// <summary>
/// The scenery of a road: strips that repeat horizontally with parallax, and objects beside the road. The road's near edge is at height 0.
/// </summary>
public sealed partial class BackgroundManager : Component, ILateFrameHandler
{
    /// <param name="ParallaxFactor">the share of the camera's movement that the strip follows; higher for distant strips</param>
    sealed record ParallaxObject(ParallaxLayer Layer, int LayerOrder, float ParallaxFactor);

    /// <summary>The tint of objects behind the road, so that they aren't mistaken for units.</summary>
    static readonly Color haze = Color.FromHex("3b2f4a66");

    /// <summary>The camera's height above the road's near edge. The road then fills the lower third of the picture.</summary>
    public const float CameraHeight = 112;

    const int SkyLayerOrder = -105, FarForestsLayerOrder = -104, ForestsLayerOrder = -103, RoadsLayerOrder = -102;

    /// <summary>The width that the strips cover, not counting the piece that is added at each end.</summary>
    const float Width = 768;

    /// <summary>The depth of objects behind the road: behind all units, in front of the strips.</summary>
    const float FarRoadsideDepth = 110;

    /// <summary>The depth of objects in front of the road. The cards cover that area, so only the tips of dark weeds are visible.</summary>
    const float NearRoadsideDepth = -186;

    static readonly ParallaxObject sky = new(ParallaxLayer.Sky, SkyLayerOrder, 1);
    static readonly ParallaxObject farForest = new(ParallaxLayer.FarForest, FarForestsLayerOrder, 0.875f);
    static readonly ParallaxObject forest = new(ParallaxLayer.Forest, ForestsLayerOrder, 0.75f);
    static readonly ParallaxObject road = new(ParallaxLayer.Road, RoadsLayerOrder, 0);
    static readonly ParallaxObject[] landscape = [sky, farForest, forest], sandstormLandscape = [farForest, forest];

    readonly List<(SceneObject Object, float ParallaxFactor, float PieceWidth)> layers = [];

    public required Camera Camera { get; init; }

    /// <summary>The clock of the moving scenery. An unscaled one continues while the battle is paused.</summary>
    public TweenClock LandscapeClock { get; init; } = TweenClock.Frame;

    /// <summary>How far the scenery has moved past a stationary camera, as in a cutscene.</summary>
    public float TravelledDistance { get; set; }

    /// <summary>The height of the highest strip, rounded down to an even number.</summary>
    public int MaxHeight { get; private set; }

    /// <summary>Builds the scenery of a mission. A sandstorm hides the sky and veils the rest.</summary>
    public void InitCampaign(MissionInfo mission)
    {
        var strips = mission.WeatherType == MissionInfo.WeatherTypes.Sandstorm ? sandstormLandscape : landscape;
        Build(mission, [road, .. strips]);
    }

    /// <summary>Builds only the road and the objects beside it, for a place with walls that hide the rest.</summary>
    public void InitRoadOnly(MissionInfo mission) => Build(mission, [road]);

    void Build(MissionInfo mission, IReadOnlyList<ParallaxObject> strips)
    {
        TexturesBySet.KeepOnly(mission.SetId);

        var resources = new SetBattleResourcesAsset(mission.SetId);
        bool isSandstorm = mission.WeatherType == MissionInfo.WeatherTypes.Sandstorm;
        foreach (var strip in strips)
        {
            string key = MissionsStorage.Instance.GetMissionParallax(mission.Id, strip.Layer);
            var layer = InstantiateParallaxObject(resources, strip, key);
            if (isSandstorm && strip != road)
                TintWithDust(layer, strip == farForest ? 0.8f : 0.6f);
        }

        BuildRoadsides(resources, mission);
    }

    /// <summary>Builds the scenery without objects beside the road. The default is that of the first set.</summary>
    public void InitCutscene(SetBattleResourcesAsset? resources = null)
    {
        foreach (var strip in landscape.Append(road))
            InstantiateParallaxObject(resources ?? SetBattleResourcesAsset.First, strip, GetDefaultParallax(strip.Layer));

        // Scrolling scenery restarts with each piece, and unique objects would jump back then.
        foreach (var moving in Object.GetInChildren<MovingScenery>())
            moving.Visible = !moving.IsUnique;
    }

    /// <summary>Fades out scenery that disappears at the end of the campaign.</summary>
    public void OnCampaignEnded()
    {
        foreach (var moving in Object.GetInChildren<MovingScenery>())
            moving.OnCampaignEnded();
    }

    /// <summary>Adds a strip. It stays empty if there is no picture with this key.</summary>
    SceneObject InstantiateParallaxObject(SetBattleResourcesAsset resources, ParallaxObject strip, string key)
    {
        var layer = new SceneObject($"{strip.Layer}", Object);
        if (resources.Find(key) is not { } picture)
        {
            string message = $"Parallax sprite '{key}' was not found.";
            NativeAlert.Instance.Show(message);
            Log.Error(message);
            return layer;
        }

        layers.Add((layer, strip.ParallaxFactor, picture.Size.X));

        int evenHeight = 2 * (int)(picture.Size.Y / 2);
        MaxHeight = Math.Max(MaxHeight, evenHeight);

        // The notes of a picture list positions in it. Most are pairs of X and Y.
        float lowerEdgeY = picture.Metadata["base"][0];
        AddTiled(layer, picture, lowerEdgeY, strip.LayerOrder);

        foreach (float[] perch in picture.Metadata.GetValueOrDefault("perches", []).Chunk(2))
            BackgroundCrow.Create(layer, new Vector2(perch[0], perch[1]), strip.LayerOrder);

        foreach (var (i, lamp) in picture.Metadata.GetValueOrDefault("lamps", []).Chunk(2).Index())
            FxXmasLight.Create(layer, new Vector2(lamp[0], lamp[1]), strip.LayerOrder, i);

        // A sky that repeats within the picture can't have its sun painted in.
        if (picture.Metadata.GetValueOrDefault("sun") is [var x, var y])
            Show(new SceneObject("sun", layer) { Position = new(x, y, -1) }, resources.Find("sun")!, strip.LayerOrder);

        AddMovingScenery(layer, picture, lowerEdgeY, strip.LayerOrder);
        return layer;
    }

    /// <summary>Tints a strip with the dust in front of it.</summary>
    static void TintWithDust(SceneObject layer, float thickness)
    {
        foreach (var piece in layer.GetInChildren<Renderer>())
            piece.Mix = SandEffect.Dust.WithAlpha(thickness);
    }

    void BuildRoadsides(SetBattleResourcesAsset resources, MissionInfo mission)
    {
        if (mission.BackgroundName != "")
        {
            var layer = AddRoadsideLayer("background", FarRoadsideDepth);
            ShowRoadsidePicture(layer, RequireRoadsidePicture(mission.BackgroundName));
            foreach (var piece in layer.GetInChildren<Renderer>())
                piece.Mix = haze;
        }

        if (mission.ForegroundName != "")
            AddTiled(AddRoadsideLayer("foreground", NearRoadsideDepth), RequireRoadsidePicture(mission.ForegroundName), y: 0, order: 0);

        Sprite RequireRoadsidePicture(string name) =>
            resources.Find(name) ?? throw new KeyNotFoundException($"There is no ground picture \"{name}\".");
    }

    /// <summary>Shows a picture of objects beside the road, including their moving parts.</summary>
    public static void ShowRoadsidePicture(SceneObject parent, Sprite sprite)
    {
        parent.Add(new SpriteRenderer { Sprite = sprite });
        MovingScenery.Create(parent, sprite, [0], new Vector3(0, 0, -1));
    }

    /// <summary>Returns the start of a strip's first piece when the camera is at 0.</summary>
    public static float GetStartX(Sprite strip) => strip.Metadata.GetValueOrDefault("start")?[0] ?? -Width / 2;

    static void AddTiled(SceneObject layer, Sprite sprite, float y, int order)
    {
        foreach (float x in GetPiecePositions(sprite))
            Show(new SceneObject("piece", layer) { Position = new(x, y, 0) }, sprite, order);
    }

    void AddMovingScenery(SceneObject layer, Sprite sprite, float y, int order) =>
        MovingScenery.Create(layer, sprite, [.. GetPiecePositions(sprite)], new Vector3(0, y, -1), order, clock: LandscapeClock);

    static IEnumerable<float> GetPiecePositions(Sprite strip)
    {
        for (float x = GetStartX(strip) - strip.Size.X; x < Width / 2 + strip.Size.X; x += strip.Size.X)
            yield return x;
    }

    static void Show(SceneObject container, Sprite sprite, int order)
    {
        // The strips are large, so they are loaded in parallel.
        if (Window.IsOpen)
            sprite.Texture.Prepare();

        container.Add(new SpriteRenderer { Sprite = sprite, Order = order });
    }

    public void OnLateFrame()
    {
        if (!Camera.Exists())
            return;

        float x = Camera.Object.WorldPosition.X;
        foreach (var (layer, parallaxFactor, pieceWidth) in layers)
        {
            // each time a whole piece has passed, the strip starts again, which looks the same
            float passedDistance = TravelledDistance * (1 - parallaxFactor) % pieceWidth;
            layer.Position = layer.Position with { X = x * parallaxFactor - passedDistance };
        }
    }
}
