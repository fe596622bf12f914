using System.Diagnostics.CodeAnalysis;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The tiles of one set, and the order in which the player has opened them. The fog is derived from that order, so it isn't saved.
/// </summary>
public sealed partial class CellCollection
{
    /// <summary>A mission that was won, or a tile that was bought.</summary>
    /// <param name="MissionId">null for a plain tile</param>
    /// <param name="TileCoord">only for a plain tile</param>
    public readonly record struct TappedTileInfo(int? MissionId, Coord TileCoord)
    {
        [MemberNotNullWhen(true, nameof(MissionId))]
        public bool IsMission => MissionId != null;

        public override string ToString() => IsMission ? $"{MissionId}" : $"{TileCoord.X}:{TileCoord.Y}";
    }

    readonly int setId;
    readonly SetLayout layout;
    readonly OrderedDictionary<Coord, Cell> mainTiles = [];
    readonly List<TappedTileInfo> tappedTiles = [];
    readonly List<Coord> collectedRewardTiles = [];

    /// <summary>All tiles of the set, with or without a mission.</summary>
    public IReadOnlyCollection<Cell> MainTiles => mainTiles.Values;
    public Coord StartingTile => layout.StartingTile;

    public IReadOnlyDictionary<int, Coord> MissionCoords => layout.Missions;

    /// <summary>What the player has opened, in order.</summary>
    public IReadOnlyList<TappedTileInfo> RawTappedTiles => tappedTiles;

    /// <summary>The positions of the tiles that the player has opened, in order.</summary>
    public IEnumerable<Coord> TappedTiles => tappedTiles.Select(GetCoord);

    /// <summary>Throws if the player hasn't opened any.</summary>
    public Coord LastTappedTile => GetCoord(tappedTiles[^1]);

    public CellCollection(int setId, SetLayout layout)
    {
        this.setId = setId;
        this.layout = layout;

        var missionIds = layout.Missions.ToDictionary(it => it.Value, it => it.Key);
        foreach (var (coord, tileId) in layout.Tiles)
        {
            int? missionId = missionIds.TryGetValue(coord, out int id) ? id : null;
            mainTiles.Add(coord, new Cell(coord, tileId, missionId));
        }

        foreach (var (missionId, coord) in layout.Missions)
        {
            if (!mainTiles.ContainsKey(coord))
                throw new FormatException($"Cell not found for mission id: {missionId}; X: {coord.X}; Y: {coord.Y}");
        }
    }

    /// <summary>Copies the map to simulate the next step. The copy has no views and no rewards.</summary>
    public CellCollection Clone()
    {
        var clone = new CellCollection(setId, layout);
        foreach (var (coord, cell) in mainTiles)
            clone.mainTiles[coord] = cell.Clone();

        clone.tappedTiles.AddRange(tappedTiles);
        return clone;
    }

    public Cell? GetCell(Coord coord) => mainTiles.GetValueOrDefault(coord);

    /// <summary>Returns the tile of a mission, which must be on this map.</summary>
    public Cell RequireMissionCell(int missionId) => mainTiles[layout.Missions[missionId]];

    /// <summary>Returns null if the mission is on another map.</summary>
    public Cell? GetCellByMission(int missionId) => layout.Missions.TryGetValue(missionId, out var coord) ? GetCell(coord) : null;

    /// <summary>Whether there is a tile that is visible, at least as a dark shape.</summary>
    public bool IsCellVisible(Coord coord) => GetCell(coord) is { CellColor: > Cell.Color.None };

    /// <summary>Returns the position of the mission with the greatest y, which is the one farthest to the upper left.</summary>
    public Coord GetCoordForHighestMission() => layout.Missions.Values.MaxBy(coord => coord.Y);

    Coord GetCoord(TappedTileInfo tile) => tile.IsMission ? layout.Missions[tile.MissionId.Value] : tile.TileCoord;

    /// <summary>Records that the player has bought this tile.</summary>
    public void AddTappedTileByCoord(Coord coord) => AddOnce(tappedTiles, new TappedTileInfo(MissionId: null, coord));

    /// <summary>Records that the player has won this mission, which opens its tile.</summary>
    public void AddTappedTileByMissionId(int missionId)
    {
        if (layout.Missions.ContainsKey(missionId))
            AddOnce(tappedTiles, new TappedTileInfo(missionId, TileCoord: default));
        else
            Log.Warning($"Not found mission for tapped tile, missionId: {missionId}. Ignore this, if mission was deleted in map editor. "
                + "Tapped tile will not be added. This message should appear only once.");
    }

    public void AddCollectedRewardTileCoord(Coord coord) => AddOnce(collectedRewardTiles, coord);

    public bool IsRewardCollected(Coord coord) => collectedRewardTiles.Contains(coord);

    static void AddOnce<T>(List<T> list, T element)
    {
        if (!list.Contains(element))
            list.Add(element);
    }

    /// <summary>Returns the missions that the player has discovered, won or not.</summary>
    public IEnumerable<int> FindClickableMissionIds()
    {
        var currentGrid = Clone();
        currentGrid.ReplayTappedTiles();
        return layout.Missions.Keys.Where(id => currentGrid.RequireMissionCell(id).IsClickableMission);
    }

    /// <summary>Shows shadows below the tiles' lower edges where no neighbour is visible.</summary>
    public void UpdateShadows()
    {
        foreach (var cell in mainTiles.Values.Where(cell => cell.CellColor != Cell.Color.None))
        {
            bool hasLeftShadow = !IsCellVisible(TileUtils.GetDownLeftCoord(cell.Coord));
            bool hasRightShadow = !IsCellVisible(TileUtils.GetDownRightCoord(cell.Coord));
            cell.Viewer?.UpdateShadows(hasLeftShadow, hasRightShadow);
        }
    }

    string TappedKey => $"TilesStorage.TappedTiles.Set{setId}";
    string CollectedKey => $"TilesStorage.CollectedRewardTiles.Set{setId}";

    public void OnSave(ISaver saverServer)
    {
        saverServer.SaveItem(TappedKey, string.Join(' ', tappedTiles));
        saverServer.SaveItem(CollectedKey, string.Join(' ', collectedRewardTiles.Select(coord => $"{coord.X}*{coord.Y}")));
    }

    /// <summary>Skips unreadable entries. The player can open those tiles again.</summary>
    public void OnLoad(ILoader loaderServer)
    {
        tappedTiles.Clear();

        foreach (string word in SavedLists.ParseStrings(loaderServer.LoadItem(TappedKey, ""), ' '))
        {
            var numbers = SavedLists.ParseInts(word, ':');
            if (numbers is [var missionId])
                AddTappedTileByMissionId(missionId);
            else if (numbers is [var x, var y])
                AddTappedTileByCoord(new Coord(x, y));
            else
                Log.Warning($"{TappedKey}: \"{word}\" isn't a tile");
        }

        collectedRewardTiles.Clear();

        foreach (string word in SavedLists.ParseStrings(loaderServer.LoadItem(CollectedKey, ""), ' '))
        {
            if (SavedLists.ParseInts(word, '*') is [var x, var y])
                collectedRewardTiles.Add(new Coord(x, y));
        }
    }
}
