using static Skelmoor.MissionsStorage;

namespace Skelmoor;

/// <summary>Builds the scenery of weekly events. Each event has its own folder of pictures.</summary>
public sealed partial class BackgroundManager
{
    const int XmasPictures = 3;

    /// <summary>Negative, because the foreground is closer than the road and passes faster.</summary>
    const float XmasForegroundFollows = -0.2f;

    (int Number, SceneObject? Layer) xMasBg, xMasFg;

    /// <summary>A picture that hides the enemy's side while the player places his people.</summary>
    public SceneObject? XmasPrepareMask { get; private set; }

    /// <summary>Builds the road and its foreground.</summary>
    /// <param name="foregroundFollows">the foreground's parallax factor</param>
    public void InitEvent(string folder, string foreground, float foregroundFollows = 0)
    {
        Build(SetBattleResourcesAsset.First, road, folder + "/road");
        AddForeground($"{folder}/{foreground}", foregroundFollows);
    }

    /// <summary>Adds a single picture behind the road.</summary>
    public void AddBackground(string picture) => ShowGround(Verge("background", FarVerge), Assets.RequireSprite(picture));

    /// <summary>Adds the strips behind the road.</summary>
    public void AddLand(string folder) =>
        Array.ForEach(land, strip => Build(SetBattleResourcesAsset.First, strip, $"{folder}/{GetDefaultParallax(strip.Layer)}"));

    /// <summary>Builds a random street with a different background and foreground.</summary>
    public void RandomizeXmas()
    {
        layers.RemoveAll(it => it.Object == xMasBg.Layer || it.Object == xMasFg.Layer);
        xMasBg = Replace(xMasBg, number =>
        {
            Build(SetBattleResourcesAsset.First, sky, $"xmas/bg_{number}");
            return layers[^1].Object;
        });
        xMasFg = Replace(xMasFg, number => AddForeground($"xmas/fg_{number}", XmasForegroundFollows));
    }

    static (int, SceneObject) Replace((int Number, SceneObject? Layer) old, Func<int, SceneObject> build)
    {
        old.Layer?.Destroy();
        int[] others = [.. Enumerable.Range(1, XmasPictures).Where(it => it != old.Number)];
        int number = others[Luck.Shared.Next(others.Length)];
        return (number, build(number));
    }

    public void InitXmas()
    {
        InitEvent("xmas", "xmas1", XmasForegroundFollows);
        RandomizeXmas();
        XmasPrepareMask =
            new SceneObject("prepare mask", Object) { Position = new Vector3(30, EyeHeight, -300), Scale = new Vector2(10, 50) };
        XmasPrepareMask.Add(new SpriteRenderer { Sprite = Assets.GetSprite("xmas/xmas_prepareMask") });
    }

    SceneObject AddForeground(string name, float follows)
    {
        var verge = Verge("foreground", NearVerge);
        var picture = Assets.RequireSprite(name);
        Repeat(verge, picture, 0, 0);
        LetMove(verge, picture, 0, 0);
        layers.Add((verge, follows, picture.Size.X));
        return verge;
    }

    /// <summary>Adds a parent for objects beside the road.</summary>
    public SceneObject Verge(string name, float z = FarVerge) =>
        new(name, Object) { Position = new Vector3(0, ApplySpriteOffsetY.Get(z), z) };
}
