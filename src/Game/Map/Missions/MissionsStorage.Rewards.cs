namespace Skelmoor;

/// <summary>What missions bring. A battle draws the items, and the map gives everything once the bus is back.</summary>
public sealed partial class MissionsStorage
{
    /// <summary>Returns the items that the mission can still bring, with their chances at the next win.</summary>
    public PossibleMissionReward CalcPossibleMissionReward(int missionId)
    {
        var data = this[missionId];
        return new PossibleMissionReward(Missions[missionId].RewardItems, data.Wins, data.GivenRewardItems);
    }

    /// <summary>Draws the items of a win. To be called before the win is recorded, which raises the chances.</summary>
    public ActualMissionReward CalcActualMissionReward(int missionId) => ActualMissionReward.Draw(CalcPossibleMissionReward(missionId));

    /// <summary>Finds the first mission that the player can enter and that may bring such an item.</summary>
    public MissionInfo? FindMissionForItemSearch(Func<CollectableItem, bool> isWanted) =>
        FindOpenMission(id => CalcPossibleMissionReward(id).Items.Any(it => it != null && isWanted(it.Item)));

    /// <summary>Finds the first mission that the player can enter and hasn't won with all stars.</summary>
    public MissionInfo? FindMissionForStars() => FindOpenMission(id => GetStarCount(id) < MaxStars);

    MissionInfo? FindOpenMission(Func<int, bool> isWanted) => TilesStorage.Instance.FindClickableMissionIds()
        .Where(isWanted).Select(id => Missions[id]).FirstOrDefault(static it => !IsMissionLocked(it));

    /// <summary>Finds the won mission that pays most of this currency when it is won again; null if none pays any.</summary>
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

    /// <summary>Returns what the mission's last win brought: coins, XP, items, and what was in an opened vehicle.</summary>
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
    /// Gives what the mission's last win brought, with the bonus for a video. On a first win it also gives the XP for tiles that open, so
    /// the map must still be as it was before.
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
