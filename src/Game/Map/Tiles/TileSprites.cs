namespace Skelmoor;

/// <summary>Finds a tile's picture: the set's own, or else the first set's.</summary>
public static class TileSprites
{
    /// <summary>Tiles are numbered from 1.</summary>
    public const int Count = 17;

    /// <summary>Whether the road on the near half of the tile leads to the left instead of the right.</summary>
    public static bool HasRoadOnLeft(int tileId) => tileId is 3 or 8 or 10 or 15;

    public static Sprite? Get(int set, int tileId)
    {
        if (Assets.TryGetSprite($"set{set}-map/tile{tileId}", out var ownSprite))
            return ownSprite;
        if (Assets.TryGetSprite($"map/tile{tileId}", out var commonSprite))
            return commonSprite;

        return Assets.GetSprite("map/tile1");
    }
}
