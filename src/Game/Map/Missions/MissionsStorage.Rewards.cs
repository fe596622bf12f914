namespace Skelmoor;

/// <summary>What missions bring. A battle draws the items, and the map gives everything once the bus is back.</summary>
public sealed partial class MissionsStorage
{
    /// <summary>Returns the items still to be found there, with their chances at the next win.</summary>
    public PossibleMissionReward CalcPossibleMissionReward(int missionId)
    {
        var data = this[missionId];
        return new PossibleMissionReward(Missions[missionId].RewardItems, data.Wins, data.GivenRewardItems);
    }

    /// <summary>Draws the items of a win that isn't booked yet, for that raises the chances.</summary>
    public ActualMissionReward CalcActualMissionReward(int missionId) => ActualMissionReward.Draw(CalcPossibleMissionReward(missionId));

    /// <summary>Finds the first mission that the player can enter and that may bring such an item.</summary>
    public MissionInfo? FindMissionForItemSearch(Func<CollectableItem, bool> isWanted) =>
        FindOpenMission(id => CalcPossibleMissionReward(id).Items.Any(it => it != null && isWanted(it.Item)));

    /// <summary>Finds the first mission that the player can enter and hasn't won with all stars.</summary>
    public MissionInfo? FindMissionForStars() => FindOpenMission(id => GetStarCount(id) < MaxStars);

    MissionInfo? FindOpenMission(Func<int, bool> isWanted) => TilesStorage.Instance.FindClickableMissionIds()
        .Where(isWanted).Select(id => Missions[id]).FirstOrDefault(static it => !IsMissionLocked(it));

    /// <summary>Finds the mission that pays most of it when it is won again.</summary>
    public MissionInfo? FindCompletedMissionForLootCurrency(InGameCurrencies currency)
    {
        var won = missionsData.Values.Where(static data => data.Wins > 0).Select(data => Missions[data.Id]);
        return won.Where(it => AmountIn(it) > 0).MaxBy(AmountIn);

        int AmountIn(MissionInfo mission) => mission.GetReward(isFirstWin: false).Currencies[currency];
    }

    /// <summary>Returns the won mission that still owes its reward, and forgets it; null if none does.</summary>
    public MissionInfo? TakeMissionToReward()
    {
        int id = MissionIdToGiveReward;
        MissionIdToGiveReward = 0;
        return GetMission(id);
    }

    /// <summary>Returns all that the last win there brought: coins and XP, items, what was in the boot of a van.</summary>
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
    /// Gives what the last win there brought, with the bonus for a video. On a first win the tiles that open pay their XP, too, so the map
    /// must still be as it was before.
    /// </summary>
    /// <returns>what to show now: all but that XP</returns>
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
