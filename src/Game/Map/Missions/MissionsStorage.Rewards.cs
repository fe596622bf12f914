namespace Skelmoor;

/// <summary>Mission rewards. A battle decides the items, and the map gives the whole reward afterwards.</summary>
public sealed partial class MissionsStorage
{
    /// <summary>Returns the items still available in the mission, with their chances at the next win.</summary>
    public PossibleMissionReward CalcPossibleMissionReward(int missionId)
    {
        var data = this[missionId];
        return new PossibleMissionReward(Missions[missionId].RewardItems, data.Wins, data.GivenRewardItems);
    }

    /// <summary>Picks the items for a win at random. Must be called before the win is recorded, which raises the chances.</summary>
    public ActualMissionReward CalcActualMissionReward(int missionId) =>
        ActualMissionReward.PickItems(CalcPossibleMissionReward(missionId));

    /// <summary>Finds the first accessible mission that may give a wanted item.</summary>
    public MissionInfo? FindMissionForItemSearch(Func<CollectableItem, bool> predicate) =>
        FindOpenMission(id => CalcPossibleMissionReward(id).Items.Any(it => it != null && predicate(it.Item)));

    /// <summary>Finds the first accessible mission that still has stars to earn.</summary>
    public MissionInfo? FindMissionForStars() => FindOpenMission(id => GetStarCount(id) < MaxStars);

    MissionInfo? FindOpenMission(Func<int, bool> predicate) => TilesStorage.Instance.FindClickableMissionIds()
        .Where(predicate).Select(id => Missions[id]).FirstOrDefault(it => !IsMissionLocked(it));

    /// <summary>Finds the won mission that gives the most of this currency when repeated; null if none gives any.</summary>
    public MissionInfo? FindCompletedMissionForLootCurrency(InGameCurrencies currency)
    {
        var won = missionsData.Values.Where(data => data.Wins > 0).Select(data => Missions[data.Id]);
        return won.Where(it => GetAmount(it) > 0).MaxBy(GetAmount);

        int GetAmount(MissionInfo mission) => mission.GetReward(isFirstWin: false).Currencies[currency];
    }

    /// <summary>Returns the mission with the pending reward, and clears it; null for none.</summary>
    public MissionInfo? TakeMissionToReward()
    {
        int id = MissionIdToGiveReward;
        MissionIdToGiveReward = 0;

        var mission = GetMission(id);
        if (mission == null && id != 0)
            Log.Warning($"Mission data not found for id: {id}");

        return mission;
    }

    /// <summary>Returns the reward for the mission's last win: coins, XP, items, and the contents of an opened vehicle.</summary>
    public QuestReward GetPendingReward(MissionInfo mission)
    {
        // the win has already been counted
        var reward = mission.GetReward(isFirstWin: this[mission.Id].Wins <= 1);
        if (GetFoundItems(mission) is { } foundItems)
            reward += foundItems.Reward;
        if (NeedGiveExtraCarReward)
            reward += QuestReward.Parse(mission.ExtraCarInfo.ExtraReward);

        return reward;
    }

    /// <summary>Returns the items picked for the last win. Earlier wins and finds no longer matter.</summary>
    ActualMissionReward? GetFoundItems(MissionInfo mission) => ItemIndicesToGiveAfterMission is { } indices
        ? ActualMissionReward.Restore(new PossibleMissionReward(mission.RewardItems, wins: 0, foundIndices: []), indices)
        : null;

    /// <summary>
    /// Gives the reward for the mission's last win, with the bonus for a video. On a first win this includes the XP for tiles that open,
    /// so the map must not have been updated yet.
    /// </summary>
    /// <returns>the reward to show now, without that XP</returns>
    public QuestReward GiveAllRewardsForCompletedMission(MissionInfo mission)
    {
        var data = this[mission.Id];
        if (data.Wins == 1)
            TileOpening.ForLastTile().GiveExpFromOpenedTiles();

        var reward = GetPendingReward(mission);
        GetFoundItems(mission)?.RegisterRewardItemsGiven(data);
        if (NeedGiveExtraCarReward)
            data.SetExtraCarOpen(mission.ExtraCarInfo.Name ?? "");

        ItemIndicesToGiveAfterMission = null;
        NeedGiveExtraCarReward = false;

        var video = SpecialQuestManager.Instance.VictoryVideo;
        var bonus = video.IsWaitingForClaim ? video.ClaimReward(animate: true) : new QuestReward();
        // the bonus has already been given, except for the coins that it adds to the safe
        reward += SafeManager.CalculateSafeCoinsReward(bonus.CurrencyAmount);
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);

        return reward + bonus;
    }
}
