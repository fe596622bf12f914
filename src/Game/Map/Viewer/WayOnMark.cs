namespace Skelmoor;

/// <summary>
/// Tells the tile where the player drives on from all others that wait for him: it is lit, and an arrow bounces above it.
/// </summary>
public sealed class WayOnMark : Component, ILate
{
    const float Hop = 7;

    /// <summary>Above the price of a tile, and above the sign of a mission.</summary>
    const float PriceTop = 58, SignTop = 66;

    /// <summary>Of all that the player has to see of it, from the tile's lowest corner.</summary>
    static readonly Vector2 middle = new(0, 45);

    /// <summary>Units: known land counts the less for the picture, the farther away it lies.</summary>
    const float Near = 130;

    SceneObject arrow = null!;
    TileLight? light;

    /// <summary>The tile at which it points; none while there is no way on.</summary>
    public Cell? Cell { get; private set; }

    public static WayOnMark Add(SceneObject parent)
    {
        var place = new SceneObject("way on", parent, active: false);
        return place.Add(new WayOnMark { arrow = new SceneObject("arrow", place) });
    }

    protected override void OnCreate()
    {
        Map.AddPicture(arrow, "map/way-on", 0, 0, Map.SignOrder).Object.TweenY(Hop, 0.5f).Relative().Eased(Ease.OutQuad).BackAndForth();
    }

    /// <param name="to">none hides it</param>
    public void Move(Cell? to)
    {
        Light(to);
        Cell = to;
        Object.Active = to != null;
        if (to == null)
            return;
        // nearer than all that stands on the tile
        Object.Position = Map.PlaceOf(to.Coord) - new Vector3(0, 0, 2);
        arrow.Active = !IsExplained(to);
        PlaceArrow(to);
    }

    /// <summary>The price may have to give way to the HUD.</summary>
    public void OnLate()
    {
        if (Cell != null)
            PlaceArrow(Cell);
    }

    void PlaceArrow(Cell on) =>
        arrow.Position =
            new Vector3(0, on.IsMission ? SignTop : PriceTop, 0) + new Vector3((on.Viewer as CellViewer)?.PriceOffset ?? default, 0);

    void Light(Cell? to)
    {
        if (to == Cell && light.Lasts())
            return;
        if (light.Exists())
            light.Object.Destroy();
        light = (to?.Viewer as CellViewer)?.AddPulse(Color.FromHex("ffd34e50"));
    }

    /// <summary>For a new player a balloon stands in the arrow's place.</summary>
    static bool IsExplained(Cell it) => it.IsMission
        ? TutorialStorage.Instance.StartMission.WaitingMission == it.MissionId
        : !TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialStaminaTile);

    /// <summary>
    /// The map comes to rest with the tile and its price clear of the bars, and the land that the player knows in the picture.
    /// </summary>
    public void BringIntoView()
    {
        if (Cell != null)
            MapController.Instance.MapScroller.BringIntoView(TileUtils.Map2RealCoords(Cell.Coord) + middle,
                MiddleOfKnownLand(TileUtils.MiddleOf(Cell.Coord)));
    }

    static Vector2 MiddleOfKnownLand(Vector2 around)
    {
        var (sum, weights) = (around, 1f);
        foreach (var cell in TilesStorage.Instance.CellCollection.MainTiles
            .Where(static it => it.CellColor >= Skelmoor.Cell.Color.PreGreen))
        {
            var place = TileUtils.MiddleOf(cell.Coord);
            float weight = MathF.Exp(-Vector2.DistanceSquared(place, around) / (2 * Near * Near));
            sum += place * weight;
            weights += weight;
        }
        return sum / weights;
    }
}
