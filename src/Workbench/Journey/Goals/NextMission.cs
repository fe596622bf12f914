namespace Skelmoor.Workbench;

/// <summary>
/// Drives on: opens the tiles that lie on the way, and enters the next mission. Where the road needs more stars, or he has lost too often,
/// he goes back for the stars that he lacks.
/// </summary>
sealed class NextMission : Goal
{
    static MissionsStorage Missions => MissionsStorage.Instance;
    static CellCollection Grid => TilesStorage.Instance.CellCollection;

    public override int Order => 90;
    public override int MostTries => int.MaxValue;

    /// <summary>None at the end of the road, with all stars won.</summary>
    public static MissionInfo? Wanted => FindNext() ?? FindReplay();

    static MissionInfo? FindNext() => Campaign.InOrder(GameContent.Missions).Find(static it =>
        !Missions.IsMissionCompleted(it.Id) && SetManager.IsSetUnlocked(it.SetId) && !MissionsStorage.IsMissionLocked(it));

    /// <summary>The last one that still lacks a star.</summary>
    static MissionInfo? FindReplay() => Campaign.InOrder(GameContent.Missions).FindLast(static it =>
        Missions.IsMissionCompleted(it.Id) && Missions.GetStarCount(it.Id) < MissionsStorage.MaxStars);

    public override bool Begin()
    {
        if (Wanted is not { } mission || mission.SetId != SetManager.Instance.ActiveSet)
            return false;
        var goal = Grid.GetCellByMission(mission.Id)!;
        int fuel = StaminaManager.Instance.Stamina;
        if (goal.IsClickableMission)
            return fuel >= mission.FuelPrice && Player.TapTile(goal);
        var next = Grid.MainTiles.Where(static cell => cell.CanBeOpenedForFuel).MinBy(cell => Distance(cell.Coord, goal.Coord));
        return next != null && fuel >= WebConfigParams.Instance.StaminaSpendTile && Player.TapTile(next);
    }

    static int Distance(Coord a, Coord b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y);

    /// <summary>After a defeat he looks first whether somebody can be levelled.</summary>
    public override bool GoOn(CommonMenu screen) => screen is DefeatMenu && Player.PressWords("gui.btn.map", screen.Object);
}
