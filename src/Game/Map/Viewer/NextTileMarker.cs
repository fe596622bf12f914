namespace Skelmoor;

/// <summary>Marks the tile at which the player continues, with a light and a bouncing arrow.</summary>
public sealed class NextTileMarker : Component, ILateFrameHandler
{
    const float HopHeight = 7;

    /// <summary>The height of the arrow, above a tile's price or a mission's sign.</summary>
    const float PriceArrowY = 58, SignArrowY = 66;

    /// <summary>The centre of the tile and everything on it, relative to its lowest corner.</summary>
    static readonly Vector2 middle = new(0, 45);

    /// <summary>Distance at which a known tile has a weight of 0.6 in centring the view. Farther tiles weigh less.</summary>
    const float FalloffDistance = 130;

    SceneObject arrow = null!;
    TileLight? light;

    /// <summary>The marked tile; null if there is none.</summary>
    public Cell? Cell { get; private set; }

    public static NextTileMarker Add(SceneObject parent)
    {
        var root = new SceneObject("next tile", parent, active: false);
        return root.Add(new NextTileMarker { arrow = new SceneObject("arrow", root) });
    }

    protected override void OnCreate()
    {
        var sprite = Map.AddSprite(arrow, "map/way-on", 0, 0, Map.SignOrder);
        sprite.Object.TweenY(HopHeight, 0.5f).Relative().WithEase(Ease.OutQuad).WithYoyo();
    }

    /// <summary>Marks another tile, or none.</summary>
    public void Move(Cell? to)
    {
        UpdateLight(to);
        Cell = to;
        Object.Active = to != null;

        if (to == null)
            return;

        // in front of everything on the tile
        Object.Position = Map.GetPosition(to.Coord) - new Vector3(0, 0, 2);
        arrow.Active = !HasTutorialBalloon(to);
        PlaceArrow(to);
    }

    public void OnLateFrame()
    {
        if (Cell != null)
            PlaceArrow(Cell);
    }

    void PlaceArrow(Cell cell)
    {
        // the price may have moved to keep clear of the HUD
        var offset = (cell.Viewer as CellViewer)?.PriceOffset ?? default;
        arrow.Position = new Vector3(0, cell.IsMission ? SignArrowY : PriceArrowY, 0) + new Vector3(offset, 0);
    }

    void UpdateLight(Cell? to)
    {
        if (to == Cell && light.IsValid())
            return;

        if (light.Exists())
            light.Object.Destroy();

        light = (to?.Viewer as CellViewer)?.AddPulsingLight(Color.FromHex("ffd34e50"));
    }

    /// <summary>Whether the arrow is visible at this point of the map.</summary>
    public bool HasArrowAt(Vector2 point) =>
        arrow.GetInChildren<SpriteRenderer>().Exists(it => it.IsActiveInScene && it.Bounds.Contains(point));

    /// <summary>Whether a balloon for new players takes the arrow's place.</summary>
    static bool HasTutorialBalloon(Cell cell) => cell.IsMission
        ? TutorialStorage.Instance.StartMission.WaitingMission == cell.MissionId
        : !TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialStaminaTile);

    /// <summary>Scrolls smoothly until the tile is clear of the HUD, with as much known land around it as possible.</summary>
    public void BringIntoView()
    {
        if (Cell == null)
            return;

        var target = TileUtils.Map2RealCoords(Cell.Coord) + middle;
        var center = GetKnownLandCenter(TileUtils.GetCenter(Cell.Coord));
        MapController.Instance.MapScroller.BringIntoView(target, center);
    }

    /// <summary>Returns the mean position of the known tiles, in which nearer ones count more.</summary>
    static Vector2 GetKnownLandCenter(Vector2 around)
    {
        var sum = around;
        float totalWeight = 1;
        var tiles = TilesStorage.Instance.CellCollection.MainTiles;
        foreach (var cell in tiles.Where(it => it.CellColor >= Skelmoor.Cell.Color.PreGreen))
        {
            var tileCenter = TileUtils.GetCenter(cell.Coord);
            float weight = MathF.Exp(-Vector2.DistanceSquared(tileCenter, around) / (2 * FalloffDistance * FalloffDistance));
            sum += tileCenter * weight;
            totalWeight += weight;
        }

        return sum / totalWeight;
    }
}
