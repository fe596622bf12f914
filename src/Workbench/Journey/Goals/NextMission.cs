namespace Skelmoor.Workbench;

/// <summary>
/// Drives on: opens the tiles that lie on the way, and enters the next mission. As often as the campaign's player, and where the road needs
/// more stars or the player has lost too often, it goes back for missing stars.
/// </summary>
sealed class NextMission : Goal
{
    const int DefeatsInARow = 3;

    static MissionsStorage Missions => MissionsStorage.Instance;
    static CellCollection Grid => TilesStorage.Instance.CellCollection;

    public override int Order => 90;
    public override int MostTries => int.MaxValue;

    /// <param name="battles">that the player has fought so far</param>
    public static MissionInfo? Choose(int battles)
    {
        var next = FindNext();
        bool isGoingBack = next == null || NeedsRest(next) || Campaign.IsReplayDue(battles);
        return isGoingBack ? FindReplay() ?? next : next;
    }

    /// <summary>A mission that the player can't win can't be passed by.</summary>
    static MissionInfo? FindNext() => Campaign.InOrder(GameContent.Missions).Find(static it =>
        !Missions.IsMissionCompleted(it.Id) && SetManager.IsSetUnlocked(it.SetId) && !MissionsStorage.IsMissionLocked(it));

    /// <summary>The player has just lost it once more.</summary>
    static bool NeedsRest(MissionInfo mission) =>
        Missions.LastPlayedMissionId == mission.Id && Missions[mission.Id].Attempts % DefeatsInARow == DefeatsInARow - 1;

    /// <summary>In the set that lacks the fewest stars, the mission that was tried least.</summary>
    static MissionInfo? FindReplay() => Campaign.InOrder(GameContent.Missions)
        .Where(static it => Missions.IsMissionCompleted(it.Id) && Missions.GetStarCount(it.Id) < MissionsStorage.MaxStars)
        .MinBy(static it => (MissionsStorage.GetMaxStars(it.SetId) - Missions.GetEarnedStars(it.SetId), Missions[it.Id].Attempts));

    public override bool Begin()
    {
        if (Player.Destination is not { } mission || mission.SetId != SetManager.Instance.ActiveSet)
            return false;
        var goal = Grid.GetCellByMission(mission.Id)!;
        int fuel = StaminaManager.Instance.Stamina;
        if (goal.IsClickableMission)
            return fuel >= mission.FuelPrice && Player.TapTile(goal);
        var next = Grid.MainTiles.Where(static cell => cell.CanBeOpenedForFuel).MinBy(cell => Distance(cell.Coord, goal.Coord));
        return next != null && fuel >= WebConfigParams.Instance.StaminaSpendTile && Player.TapTile(next);
    }

    static int Distance(Coord a, Coord b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y);

    /// <summary>After a defeat the player first looks for units that can get a level.</summary>
    public override bool GoOn(CommonMenu screen) => screen is DefeatMenu && Player.PressWords("gui.btn.map", screen.Object);
}
