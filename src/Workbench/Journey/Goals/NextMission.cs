namespace Skelmoor.Workbench;

/// <summary>
/// Opens the tile or enters the mission that the map marks as next. Sometimes replays missions for stars: as often as the campaign's
/// player, when the next set needs more stars, and after several defeats.
/// </summary>
sealed class NextMission : Goal
{
    const int DefeatsInARow = 3;

    /// <summary>The most tiles that are opened before a mission, twice as many as there are between any two.</summary>
    const int MaxTilesInARow = 4;

    /// <summary>Tiles opened since the map last marked a mission.</summary>
    readonly HashSet<Cell> tiles = [];

    static MissionsStorage Missions => MissionsStorage.Instance;
    static CellCollection Grid => TilesStorage.Instance.CellCollection;

    public override int Order => 90;
    public override int MaxTries => int.MaxValue;

    public override void OnRestart() => tiles.Clear();

    /// <summary>Returns the mission that the player wants to fight next; null if every open one has all stars.</summary>
    /// <param name="battles">battles fought so far</param>
    public static MissionInfo? Choose(int battles)
    {
        var next = FindNext();
        bool wantsReplay = next == null || NeedsRest(next) || Campaign.IsReplayDue(battles);
        if (wantsReplay && FindReplay() is { } replay)
            return replay;

        return next;
    }

    /// <summary>Finds the next mission of the campaign. No mission can be skipped.</summary>
    static MissionInfo? FindNext()
    {
        var openSets = SetManager.AllVisibleSetsIds.Where(SetManager.IsSetUnlocked);
        return openSets.Select(set => TilesStorage.Instance[set].FindNextMission()).FirstOrDefault(it => it != null);
    }

    /// <summary>Whether the player should fight elsewhere first: after the second defeat in this mission, the fifth and so on.</summary>
    static bool NeedsRest(MissionInfo mission) =>
        Missions.LastPlayedMissionId == mission.Id && Missions[mission.Id].Attempts % DefeatsInARow == DefeatsInARow - 1;

    /// <summary>Finds the least tried mission in the set with the fewest missing stars.</summary>
    static MissionInfo? FindReplay()
    {
        var missions = Campaign.SortMissions(GameContent.Missions)
            .Where(it => Missions.IsMissionCompleted(it.Id) && Missions.GetStarCount(it.Id) < MissionsStorage.MaxStars);
        return missions.MinBy(it => (CountMissingStars(it.SetId), Missions[it.Id].Attempts));
    }

    static int CountMissingStars(int set) => MissionsStorage.GetMaxStars(set) - Missions.GetEarnedStars(set);

    public override bool Begin()
    {
        if (Player.Destination is not { } mission || mission.SetId != SetManager.Instance.ActiveSet)
            return false;

        var tile = Missions.IsMissionCompleted(mission.Id) ? Grid.RequireMissionCell(mission.Id) : GetMarkedTile(mission);
        int price = tile.IsMission ? mission.FuelPrice : WebConfigParams.Instance.StaminaSpendTile;
        return StaminaManager.Instance.Stamina >= price && Player.TapTile(tile);
    }

    Cell GetMarkedTile(MissionInfo mission)
    {
        var tile = Grid.FindNextTile() ?? throw new DeadEndException($"the map marks no tile on the way to mission {mission.Id}");
        if (tile.IsMission)
            tiles.Clear();
        else if (tiles.Add(tile) && tiles.Count > MaxTilesInARow)
            throw new DeadEndException($"the map marks {tiles.Count} tiles in a row, but not mission {mission.Id}");

        return tile;
    }

    /// <summary>Returns to the map after a defeat, to look for units that can level up.</summary>
    public override bool HandleScreen(CommonMenu screen) => screen is DefeatMenu && Player.PressText("gui.btn.map", screen.Object);
}
