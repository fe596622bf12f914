namespace Skelmoor;

/// <summary>Contains the views of a set's tiles, and the objects on them.</summary>
public sealed class Map : Component
{
    /// <summary>Drawing orders, from back to front. Within the same order, tiles lower on the screen are in front.</summary>
    public const int BackgroundOrder = -1, FogOrder = 1, TintOrder = 2, SignOrder = 3;

    FarLand? farLand;

    public SceneObject Cells { get; private set; } = null!;
    public SceneObject Tiles { get; private set; } = null!;
    public ShadowBehindTile ShadowBehindTile { get; private set; } = null!;

    protected override void OnCreate()
    {
        Cells = new SceneObject("cells", Object);
        Tiles = new SceneObject("objects", Object);
        ShadowBehindTile = new SceneObject("shadow behind tile", Object, active: false).Add<ShadowBehindTile>();
    }

    public void AddFarLand(CellCollection grid, int set) =>
        farLand = new SceneObject("far land", Object) { Position = new Vector3(0, 0, MapBackground.LandDepth) }.Add(new FarLand(grid, set));

    public void Clear()
    {
        farLand?.Object.Destroy();
        Cells.DestroyChildren();
        Tiles.DestroyChildren();
        MapController.Instance.MapGUI.DestroyChildren();
    }

    /// <summary>Returns a tile's lowest corner, at its depth.</summary>
    public static Vector3 GetPosition(Coord coord) => new(TileUtils.Map2RealCoords(coord), coord.X + coord.Y);

    public static SpriteRenderer AddSprite(SceneObject parent, string spriteName, float x, float y, int order) =>
        new SceneObject(spriteName, parent) { Position = new Vector3(x, y, 0) }
            .Add(new SpriteRenderer { Sprite = Assets.GetSprite(spriteName), Order = order });

    /// <summary>Adds an object on the map for UI texts and icons. It ignores taps.</summary>
    public static CanvasGroup AddCanvas(SceneObject parent, string name, float x, float y)
    {
        var sign = new SceneObject(name, parent);
        sign.Add(new Canvas { IsWorldSpace = true, Camera = MapController.Instance.MainCamera, Order = SignOrder });
        sign.Rect.SizeDelta = Vector2.Zero;
        sign.Position = new Vector3(x, y, -1);
        return sign.Add(new CanvasGroup { BlocksRaycasts = false });
    }

    /// <summary>Adds the dashed line around a tile that waits for the player.</summary>
    public static SpriteRenderer AddRing(SceneObject parent)
    {
        var ring = AddSprite(parent, "map/tile-ring", 0, 0, TintOrder);
        ring.Tint = Color.FromHex("ffd98f");
        ring.TweenAlpha(0.55f, 1.1f).WithEase(Ease.InOutSine).WithYoyo();
        return ring;
    }
}
