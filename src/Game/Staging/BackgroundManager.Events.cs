using static Skelmoor.MissionsStorage;

namespace Skelmoor;

/// <summary>Builds the scenery of weekly events. Each event has its own folder of pictures.</summary>
public sealed partial class BackgroundManager
{
    const int XmasPictureCount = 3;

    /// <summary>The houses beside the road, which move with it.</summary>
    static readonly ParallaxObject xmasStreet = new(ParallaxLayer.Sky, SkyLayerOrder, ParallaxFactor: 0);

    /// <summary>Negative, because the foreground is closer than the road and passes faster.</summary>
    const float XmasForegroundParallax = -0.2f;

    /// <summary>The background and the foreground of the current street. The number is that of the picture.</summary>
    (int Number, SceneObject? Layer) xMasBg, xMasFg;

    /// <summary>A picture that hides the enemy's side while the player places his people.</summary>
    public SceneObject? XmasPrepareMask { get; private set; }

    /// <summary>Builds the road and its foreground.</summary>
    /// <param name="foregroundParallax">the foreground's parallax factor</param>
    public void InitEvent(string folder, string foreground, float foregroundParallax = 0)
    {
        InstantiateParallaxObject(SetBattleResourcesAsset.First, road, folder + "/road");
        AddForeground($"{folder}/{foreground}", foregroundParallax);
    }

    /// <summary>Adds a single picture behind the road.</summary>
    public void AddBackground(string picture) =>
        ShowRoadsidePicture(AddRoadsideLayer("background", FarRoadsideDepth), Assets.RequireSprite(picture));

    /// <summary>Adds the strips behind the road.</summary>
    public void AddLandscape(string folder)
    {
        foreach (var strip in landscape)
            InstantiateParallaxObject(SetBattleResourcesAsset.First, strip, $"{folder}/{GetDefaultParallax(strip.Layer)}");
    }

    /// <summary>Builds a random street with a different background and foreground.</summary>
    public void RandomizeXmas()
    {
        layers.RemoveAll(it => it.Object == xMasBg.Layer || it.Object == xMasFg.Layer);
        xMasBg = Replace(xMasBg, number => InstantiateParallaxObject(SetBattleResourcesAsset.First, xmasStreet, $"xmas/bg_{number}"));
        xMasFg = Replace(xMasFg, number => AddForeground($"xmas/fg_{number}", XmasForegroundParallax));
    }

    /// <summary>Destroys a layer, and builds one with another picture.</summary>
    static (int, SceneObject) Replace((int Number, SceneObject? Layer) old, Func<int, SceneObject> build)
    {
        old.Layer?.Destroy();
        int[] others = [.. Enumerable.Range(1, XmasPictureCount).Where(it => it != old.Number)];
        int number = others.GetRandomElement();
        return (number, build(number));
    }

    public void InitXmas()
    {
        InitEvent("xmas", "xmas1", XmasForegroundParallax);
        RandomizeXmas();
        XmasPrepareMask =
            new SceneObject("prepare mask", Object) { Position = new Vector3(30, CameraHeight, -300), Scale = new Vector2(10, 50) };
        XmasPrepareMask.Add(new SpriteRenderer { Sprite = Assets.GetSprite("xmas/xmas_prepareMask") });
    }

    SceneObject AddForeground(string name, float parallaxFactor)
    {
        var layer = AddRoadsideLayer("foreground", NearRoadsideDepth);
        var picture = Assets.RequireSprite(name);
        AddTiled(layer, picture, y: 0, order: 0);
        AddMovingScenery(layer, picture, y: 0, order: 0);
        layers.Add((layer, parallaxFactor, picture.Size.X));
        return layer;
    }

    /// <summary>Adds a parent for objects beside the road.</summary>
    public SceneObject AddRoadsideLayer(string name, float z = FarRoadsideDepth) =>
        new(name, Object) { Position = new Vector3(0, ApplySpriteOffsetY.Get(z), z) };
}
