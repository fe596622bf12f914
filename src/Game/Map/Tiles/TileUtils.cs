using System.Numerics;

namespace Skelmoor;

/// <summary>The geometry of the map: tiles are diamonds, and each stands on its lowest corner.</summary>
public static class TileUtils
{
    public const int TileWidth = 128, TileHeight = 64;

    /// <summary>The ways to the neighbours clockwise as they are seen, beginning at the upper right.</summary>
    public static IReadOnlyList<Coord> NeighbourOffsetsClockwise { get; } =
        [new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1), new(0, 1), new(1, 1)];

    public static Coord GetUpLeftCoord(Coord coord) => coord + new Coord(0, 1);
    public static Coord GetUpRightCoord(Coord coord) => coord + new Coord(1, 0);
    public static Coord GetDownLeftCoord(Coord coord) => coord + new Coord(-1, 0);
    public static Coord GetDownRightCoord(Coord coord) => coord + new Coord(0, -1);

    /// <summary>Where the tile's lowest corner stands.</summary>
    public static Vector2 Map2RealCoords(Coord coord) =>
        new((coord.X - coord.Y) * TileWidth * 0.5f, (coord.X + coord.Y) * TileHeight * 0.5f);

    public static Vector2 MiddleOf(Coord coord) => Map2RealCoords(coord) + new Vector2(0, TileHeight / 2);

    /// <summary>The tile under a point of the map.</summary>
    public static Coord RealCoordsToMap(Vector2 point)
    {
        float up = point.Y / TileHeight, right = point.X / TileWidth;
        return new Coord((int)MathF.Floor(up + right), (int)MathF.Floor(up - right));
    }

    /// <exception cref="InvalidOperationException">this leads to no neighbour</exception>
    public static Coord GetNextClockwiseOffset(Coord offset) => GetNextOffset(offset, isClockwise: true);

    /// <inheritdoc cref="GetNextClockwiseOffset"/>
    public static Coord GetNextCounterclockwiseOffset(Coord offset) => GetNextOffset(offset, isClockwise: false);

    /// <inheritdoc cref="GetNextClockwiseOffset"/>
    public static Coord GetNextOffset(Coord offset, bool isClockwise)
    {
        int count = NeighbourOffsetsClockwise.Count;
        for (int i = 0; i < count; i++)
        {
            if (NeighbourOffsetsClockwise[i] == offset)
                return NeighbourOffsetsClockwise[(i + (isClockwise ? 1 : count - 1)) % count];
        }
        throw new InvalidOperationException($"{offset} leads to no neighbour");
    }

    /// <summary>They share an edge.</summary>
    public static bool AreSideNeighbours(Coord a, Coord b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y) == 1;

    /// <summary>They share an edge or a corner.</summary>
    public static bool AreNeighbours(Coord a, Coord b) => a != b && Math.Abs(a.X - b.X) <= 1 && Math.Abs(a.Y - b.Y) <= 1;
}
