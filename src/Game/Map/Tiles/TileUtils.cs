namespace Skelmoor;

/// <summary>The geometry of the map. Tiles are diamonds, positioned by their lowest corner.</summary>
public static class TileUtils
{
    public const int TileWidth = 128, TileHeight = 64;

    /// <summary>Offsets to the neighbours, clockwise on the screen from the upper right.</summary>
    public static IReadOnlyList<Coord> NeighbourOffsetsClockwise { get; } =
        [new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1), new(0, 1), new(1, 1)];

    public static Coord GetUpLeftCoord(Coord coord) => coord + new Coord(0, 1);
    public static Coord GetUpRightCoord(Coord coord) => coord + new Coord(1, 0);
    public static Coord GetDownLeftCoord(Coord coord) => coord + new Coord(-1, 0);
    public static Coord GetDownRightCoord(Coord coord) => coord + new Coord(0, -1);

    /// <summary>Returns the position of the tile's lowest corner.</summary>
    public static Vector2 Map2RealCoords(Coord coord) =>
        new((coord.X - coord.Y) * TileWidth * 0.5f, (coord.X + coord.Y) * TileHeight * 0.5f);

    public static Vector2 GetCenter(Coord coord) => Map2RealCoords(coord) + new Vector2(0, TileHeight / 2);

    /// <summary>Returns the tile under a point of the map.</summary>
    public static Coord RealCoordsToMap(Vector2 point)
    {
        float up = point.Y / TileHeight;
        float right = point.X / TileWidth;
        return new Coord((int)MathF.Floor(up + right), (int)MathF.Floor(up - right));
    }

    public static Coord GetNextClockwiseOffset(Coord offset) => GetNextOffset(offset, isClockwise: true);

    public static Coord GetNextCounterclockwiseOffset(Coord offset) => GetNextOffset(offset, isClockwise: false);

    /// <summary>Returns the offset to the next neighbour around the tile.</summary>
    /// <exception cref="InvalidOperationException">the offset isn't that of a neighbour</exception>
    public static Coord GetNextOffset(Coord offset, bool isClockwise)
    {
        int count = NeighbourOffsetsClockwise.Count;
        int step = isClockwise ? 1 : count - 1;
        for (int i = 0; i < count; i++)
        {
            if (NeighbourOffsetsClockwise[i] == offset)
                return NeighbourOffsetsClockwise[(i + step) % count];
        }

        throw new InvalidOperationException($"{offset} isn't the offset of a neighbour");
    }

    /// <summary>Whether two tiles share an edge.</summary>
    public static bool AreSideNeighbours(Coord a, Coord b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y) == 1;

    /// <summary>Whether two tiles share an edge or a corner.</summary>
    public static bool AreNeighbours(Coord a, Coord b) => a != b && Math.Abs(a.X - b.X) <= 1 && Math.Abs(a.Y - b.Y) <= 1;
}
