using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// What the player is owed when the bus is back: what the last win brought, and gifts for his stars and XP. Each is saved when it is
/// given, and stays in the stash until somebody shows it.
/// </summary>
static class Homecoming
{
    /// <summary>Waits until it is taken, through a restart too.</summary>
    /// <param name="Main">what it is about; it may still be random</param>
    /// <param name="Give">returns what was given</param>
    public sealed record Gift(QuestReward Main, QuestReward Extra, Func<QuestReward> Give)
    {
        /// <summary>Set if the stars road brings it.</summary>
        public int? Stars { get; init; }

        /// <summary>Set if a rank brings it.</summary>
        public int? Rank { get; init; }

        /// <summary>It stands in for somebody whom the player has already.</summary>
        public bool IsAlternative { get; init; }

        /// <returns>what is to be shown</returns>
        public QuestReward Take()
        {
            var given = Give();
            SaveGameService.Instance.SaveUserData("Gift");
            return given;
        }
    }

    /// <returns>what is to be shown; empty if no win is unpaid</returns>
    public static QuestReward PayForLastWin()
    {
        var missions = MissionsStorage.Instance;
        if (missions.TakeMissionToReward() is not { } mission)
            return new QuestReward();
        var tiles = new QuestReward();
        if (missions[mission.Id].Wins == 1)
        {
            HideLastTile(TilesStorage.Instance.CellCollection);
            tiles.XP = TileOpening.OfLastTile().Exp;
        }
        var earned = missions.GiveReward(mission) + tiles;
        SaveGameService.Instance.SaveUserData("Mission Reward");
        return earned;
    }

    /// <summary>A first win is paid on the map as it was before it.</summary>
    static void HideLastTile(CellCollection grid)
    {
        grid.ClearCells();
        grid.InitStartingCell();
        foreach (var tile in grid.RawTappedTiles.SkipLast(1).ToList())
            grid.MakeCellCompleted(tile);
    }

    /// <param name="flyingMiles">ranks count them only when they have landed</param>
    public static bool IsGiftDue(int flyingMiles = 0)
    {
        var ranks = RankStorage.Instance;
        return FindGift() != null || ranks.GetPlayerLevel(Math.Min(ranks.XP + flyingMiles, ranks.MaxXP)) >= ranks.LevelToTakeReward;
    }

    /// <summary>None if all are taken.</summary>
    public static Gift? FindGift() => FindStarsGift() ?? FindRankGift();

    static Gift? FindStarsGift()
    {
        var road = StarsManager.Instance;
        if (road.NextToClaim(road.Stars ?? 0) is not { } element)
            return null;
        var alternative = road.GetAlternativeReward(element.ConfigIndex);
        return new Gift(alternative ?? element.MainReward, element.ExtraReward, Give)
        {
            Stars = element.Stars,
            IsAlternative = alternative != null,
        };

        QuestReward Give()
        {
            var given = alternative?.Clone() ?? new QuestReward();
            given.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.StarsRoad);
            road.ClaimProgress(element.ConfigIndex, animate: true, part => given += part);
            return given;
        }
    }

    static Gift? FindRankGift()
    {
        var ranks = RankStorage.Instance;
        return ranks.NeedTakeReward ? new Gift(ranks.Reward, new QuestReward(), Give) { Rank = ranks.LevelToTakeReward } : null;

        QuestReward Give()
        {
            var given = ranks.Reward;
            given.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
            ranks.TakeReward();
            return given;
        }
    }
}
