using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Gives and shows the rewards of missions and tiles. They are given first and shown afterwards, so that nothing is lost or given twice if
/// the game ends in between.
/// </summary>
public sealed partial class MapViewer
{
    /// <summary>Time for the screen to fade in, and for the player to find the tile.</summary>
    const float RewardDelaySeconds = 0.9f;

    const float SecondsPerWaveStep = 0.2f;

    /// <summary>Whether a tile is opening, or its XP is still flying.</summary>
    public bool IsAnimatingTileReward { get; private set; }

    /// <summary>Gives and shows the reward for a mission that was just won. A first win then opens its tile.</summary>
    public IEnumerator<float> CoAnimateCompletedMission()
    {
        if (Missions.TakeMissionToReward() is not { } mission)
            yield break;

        if (Grid.GetCellByMission(mission.Id) is not { } cell)
        {
            Log.Warning("Last played cell not found for mission: " + mission.Id);
            yield break;
        }

        yield return Timing.WaitFor(CoAnimateAndGiveMissionReward(mission, cell));
        if (Missions[mission.Id].Wins == 1)
            yield return Timing.WaitFor(CoAnimateLastOpenedTile());
    }

    IEnumerator<float> CoAnimateAndGiveMissionReward(MissionInfo mission, Cell cell)
    {
        var mapObject = cell.MapObject as MissionMapObject;
        mapObject?.HideStars();

        var reward = Missions.GiveAllRewardsForCompletedMission(mission);
        if (!IsMissionPasserOn)
            yield return Timing.WaitForSeconds(RewardDelaySeconds);

        cell.Viewer?.Jump(isBigJump: true);
        if (mapObject.Exists())
            this.RunRoutineOnSceneObject(mapObject.AnimateStars());

        cell.UpdateRewardIcon();

        var start = GetHudPosition(cell);
        if (StarsManager.Instance.StashedStars is > 0 and int stars)
            Controller.MenuManager.FlyingMoney.AnimateStars(stars, start, new FlyingMoney.AnimPosition(Controller.StarBar.StarImage));

        bool hasLanded = false;
        Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = start, () => hasLanded = true);

        while (!hasLanded)
            yield return Timing.WaitForFrame;
    }

    /// <summary>Opens the last tile that was won or bought. A wave runs clockwise over the tiles that change with it.</summary>
    public IEnumerator<float> CoAnimateLastOpenedTile()
    {
        IsAnimatingTileReward = true;

        var grid = Grid;
        var previousNextTile = nextTileMarker?.Cell;
        var opening = TileOpening.ForLastTile();
        int xpFlightCount = 0;
        Show(opening.Opened, jump: false);

        var view = opening.Opened.Cell.Viewer;
        foreach (var step in opening.Changed.GroupBy(it => it.Order))
        {
            yield return Timing.WaitForSeconds(SecondsPerWaveStep);

            if (IsSetReplaced())
                break;

            foreach (var tile in step)
                Show(tile, jump: true);

            foreach (var cell in grid.MainTiles)
                (cell.Viewer as CellViewer)?.UpdateStaminaTutorialBalloon();

            Controller.MapScroller.RequireScrollZoneUpdate();
        }

        while (xpFlightCount > 0 && !IsSetReplaced())
            yield return Timing.WaitForFrame;

        IsAnimatingTileReward = false;

        // the new set marks its own next tile
        if (IsSetReplaced())
            yield break;

        // a player who has opened another tile than the marked one is looking there
        if (opening.Opened.Cell.IsMission || opening.Opened.Cell == previousNextTile)
            ShowNextTile();
        else
            MarkNextTile();

        bool IsSetReplaced() => opening.Opened.Cell.Viewer != view;

        void Show(TileOpening.AnimatedCell tile, bool jump)
        {
            tile.Cell.Animate(tile.FutureCell, grid, jump);
            // At the last rank, there is nothing left to gain.
            if (!tile.GivesExp || RankStorage.Instance.XP == RankStorage.Instance.MaxXP)
                return;

            xpFlightCount++;
            AnimateExperienceFromTile(tile.Cell, opening.ExpForTile, () => xpFlightCount--);
        }
    }

    static void AnimateExperienceFromTile(Cell cell, int xp, Action onLanded)
    {
        var start = GetHudPosition(cell);
        Game.FlyingRewardAnimator.AnimateReward(new QuestReward { XP = xp }, (_, positions) => positions.StartPosition = start, onLanded);
    }

    static FlyingMoney.AnimPosition GetHudPosition(Cell cell) => Controller.ToHud(TileUtils.GetCenter(cell.Coord));
}
