namespace Skelmoor;

/// <summary>What missions bring. A battle draws the items, and the map gives everything once the bus is back.</summary>
public sealed partial class MissionsStorage
{
    /// <summary>The items that are still to be found there, with their chances at the next win.</summary>
    public PossibleMissionReward CalcPossibleMissionReward(int missionId)
    {
        var data = this[missionId];
        return new PossibleMissionReward(Missions[missionId].RewardItems, data.Wins, data.GivenRewardItems);
    }

    /// <summary>To be drawn before the win is booked: the chances are those of the wins before it.</summary>
    public ActualMissionReward CalcActualMissionReward(int missionId) => ActualMissionReward.Draw(CalcPossibleMissionReward(missionId));

    /// <summary>The first mission on the way that the player can enter and where such an item may be found.</summary>
    public MissionInfo? FindMissionForItemSearch(Func<CollectableItem, bool> isWanted) => TilesStorage.Instance.FindClickableMissionIds()
        .Where(id => CalcPossibleMissionReward(id).Items.Any(it => it != null && isWanted(it.Item)))
        .Select(id => Missions[id]).FirstOrDefault(static it => !IsMissionLocked(it));

    /// <summary>The first mission on the way that the player can enter and hasn't won with all stars.</summary>
    public MissionInfo? FindMissionForStars() => TilesStorage.Instance.FindClickableMissionIds()
        .Where(id => GetStarCount(id) < MaxStars).Select(id => Missions[id]).FirstOrDefault(static it => !IsMissionLocked(it));

    /// <summary>Where it pays most to go again.</summary>
    public MissionInfo? FindCompletedMissionForLootCurrency(InGameCurrencies currency) => missionsData.Values
        .Where(static data => data.Wins > 0).Select(data => Missions[data.Id])
        .Select(mission => (Mission: mission, Amount: mission.GetReward(isFirstWin: false).Currencies[currency]))
        .Where(static it => it.Amount > 0).OrderByDescending(static it => it.Amount).FirstOrDefault().Mission;

    /// <summary>Which won mission still owes its reward; from now on none does. None if there was none.</summary>
    public MissionInfo? TakeMissionToReward()
    {
        int id = MissionIdToGiveReward;
        MissionIdToGiveReward = 0;
        return GetMission(id);
    }

    /// <summary>All that the last win there brought: coins and XP, what was found, what was in the boot of a van.</summary>
    public QuestReward GetOwedReward(MissionInfo mission)
    {
        var reward = mission.GetReward(isFirstWin: this[mission.Id].Wins <= 1);
        if (FoundItems(mission) is { } found)
            reward += found.Reward;
        if (NeedGiveExtraCarReward)
            reward += QuestReward.Parse(mission.ExtraCarInfo.ExtraReward);
        return reward;
    }

    ActualMissionReward? FoundItems(MissionInfo mission) => ItemIndicesToGiveAfterMission is { } indices
        ? ActualMissionReward.Restore(new PossibleMissionReward(mission.RewardItems, 0, []), indices)
        : null;

    /// <summary>
    /// Gives what the last win there brought. On a first win the tiles that open around the mission pay their XP too, so the map must
    /// stand as it was before it.
    /// </summary>
    /// <returns>what is to be shown</returns>
    public QuestReward GiveReward(MissionInfo mission)
    {
        var data = this[mission.Id];
        if (data.Wins == 1)
            TileOpening.OfLastTile().GiveExp();
        var reward = GetOwedReward(mission);
        foreach (int index in FoundItems(mission)?.Indices ?? [])
            data.SetGivenRewardItem(index);
        ItemIndicesToGiveAfterMission = null;
        if (NeedGiveExtraCarReward)
            data.SetOpenedCar(mission.ExtraCarInfo.Name ?? "");
        NeedGiveExtraCarReward = false;
        var video = SpecialQuestManager.Instance.VictoryVideo;
        var bonus = video.IsWaitingForClaim ? video.ClaimReward(animate: true) : new QuestReward();
        reward += SafeManager.CalculateSafeCoinsReward(bonus.CurrencyAmount);
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        return reward + bonus;
    }
}
