using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Gives the player all that he is owed when the bus is back: what the last win brought, and gifts for his stars and miles.</summary>
static class Homecoming
{
    /// <summary>Amounts stay in the stash until somebody shows them.</summary>
    /// <returns>a line about each gift</returns>
    public static IReadOnlyList<string> Settle()
    {
        bool isPaid = PayForLastWin();
        var news = new List<string>();
        TakeStarGifts(news);
        TakeRankRewards(news);
        if (isPaid || news.Count > 0)
            SaveGameService.Instance.SaveUserData("Mission Reward");
        return news;
    }

    static bool PayForLastWin()
    {
        var missions = MissionsStorage.Instance;
        if (missions.TakeMissionToReward() is not { } mission)
            return false;
        int tileMiles = 0;
        if (missions[mission.Id].Wins == 1)
        {
            HideLastTile(TilesStorage.Instance.CellCollection);
            tileMiles = TileOpening.OfLastTile().Exp;
        }
        // Ranks count the miles that are shown, and nothing here shows them one by one.
        RankStorage.Instance.AddXPFromStash(missions.GiveReward(mission).XP + tileMiles);
        return true;
    }

    /// <summary>A first win is paid on the map as it was before it.</summary>
    static void HideLastTile(CellCollection grid)
    {
        grid.ClearCells();
        grid.InitStartingCell();
        foreach (var tile in grid.RawTappedTiles.SkipLast(1).ToList())
            grid.MakeCellCompleted(tile);
    }

    static void TakeStarGifts(List<string> news)
    {
        var road = StarsManager.Instance;
        road.FlushVisualStars();
        while (road.NextToClaim(road.Stars ?? 0) is { } gift)
        {
            var inPlace = road.GetAlternativeReward(gift.ConfigIndex);
            inPlace?.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.StarsRoad);
            news.Add(Describe(inPlace ?? gift.MainReward));
            road.ClaimProgress(gift.ConfigIndex, animate: true);
        }
    }

    /// <summary>The depot lets nobody drive on who hasn't taken his.</summary>
    static void TakeRankRewards(List<string> news)
    {
        var ranks = RankStorage.Instance;
        while (ranks.NeedTakeReward)
        {
            news.Add(string.Format(LocalizationManager.Instance.Get("gui.menu.gainrank.desc"), ranks.LevelToTakeReward));
            ranks.Reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
            ranks.TakeReward();
        }
    }

    /// <summary>Main rewards are one thing each.</summary>
    static string Describe(QuestReward gift)
    {
        gift.Handle(QRLocalization.Instance);
        var words = QRLocalization.Instance.Extract();
        string key = gift.Units switch
        {
            [var unit, ..] when UnitsManager.IsAnyHumanPerson(unit) => "gui.map.gift.passenger",
            [_, ..] => "gui.map.gift.roof",
            _ => "gui.map.gift.thing",
        };
        string? what = words?.Element ?? words?.Category;
        return string.Format(LocalizationManager.Instance.Get(key), gift.CurrencyAmount > 0 ? $"{gift.CurrencyAmount} {what}" : what);
    }
}
