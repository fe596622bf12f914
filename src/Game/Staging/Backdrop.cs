namespace Skelmoor;

/// <summary>
/// The painted land behind a road, in strips that repeat from side to side. The farther a strip lies, the more it goes along
/// with the camera. The road's near edge is at height 0.
/// </summary>
public sealed class Backdrop : Component, ILate
{
    /// <param name="Follows">share of the camera's way that the strip goes along</param>
    /// <param name="Start">where its first piece begins when the camera stands at 0</param>
    readonly record struct Strip(string Picture, int Order, float Follows, float Start);

    /// <summary>How high over the near edge the camera looks: the road fills the lower third.</summary>
    public const float EyeHeight = 112;

    const float Width = 768;

    static readonly Strip[] strips =
    [
        new("stage/part0", -105, 1, -440),
        new("stage/part1", -103, 0.875f, -474),
        new("stage/part2", -102, 0.75f, -580),
        new("stage/road", -101, 0, -450),
    ];

    static readonly Vector3 sunAt = new(158, 142, 0);

    readonly List<(SceneObject Object, float Follows)> layers = [];

    public Camera? Camera { get; set; }

    protected override void OnCreate()
    {
        foreach (var strip in strips)
            layers.Add((Lay(strip), strip.Follows));
        var sky = new SceneObject("sun's way", Object);
        Show(new SceneObject("sun", sky) { Position = sunAt }, "stage/sun", -104);
        layers.Add((sky, 1));
    }

    SceneObject Lay(Strip strip)
    {
        var layer = new SceneObject(strip.Picture, Object);
        if (Assets.GetSprite(strip.Picture) is not { } picture)
            return layer;
        float pieceWidth = picture.Size.X;
        for (float x = strip.Start; x < Width / 2 + pieceWidth; x += pieceWidth)
        {
            var piece = new SceneObject("piece", layer) { Position = new(x, picture.Notes["base"][0], 0) };
            Show(piece, strip.Picture, strip.Order);
        }
        return layer;
    }

    static void Show(SceneObject on, string picture, int order)
    {
        var renderer = on.Add<SpriteRenderer>();
        renderer.Sprite = Assets.GetSprite(picture);
        renderer.Order = order;
    }

    public void OnLate()
    {
        if (!Camera.Exists())
            return;
        float x = Camera.Object.WorldPosition.X;
        foreach (var (layer, follows) in layers)
            layer.Position = layer.Position with { X = x * follows };
    }
}
