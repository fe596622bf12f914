using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>Only what has a value is written. The top list isn't.</summary>
public sealed partial class WeeklyEventManager : ISaveable
{
    const string Items = "WeeklyEventManager.", Season = Items + "Halloween2021.";
    const string RewardIdItem = Items + "eventIdForGiveReward", ServerStateItem = Items + nameof(ServerState);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        void Save(string name, int? value)
        {
            if (value != null)
                saverServer.SaveItem(name, value.Value);
        }

        Save(RewardIdItem, EventIdForGiveRewardByTop);
        if (EventTypeForGiveRewardByTop != EventTypes.None)
            saverServer.SaveItem(Items + nameof(EventTypeForGiveRewardByTop), EventTypeForGiveRewardByTop.ToString());
        if (EventScoreForGiveRewardByTop is { } score)
            saverServer.SaveItem(Items + nameof(EventScoreForGiveRewardByTop), score.ToString(CultureInfo.InvariantCulture));
        PersonalScore?.OnSave(saverServer, ScoreData.PersonalKey);
        SpecialScore?.OnSave(saverServer, ScoreData.SpecialScoreKey);
        Save(Items + nameof(BarricadeLevelsPassed), BarricadeLevelsPassed);
        Save(Items + nameof(BarricadeLevelsPassedEventId), BarricadeLevelsPassedEventId);
        Save(Items + nameof(WelcomeRewardClaimedEventId), WelcomeRewardClaimedEventId);
        if (ServerState is { } state)
            saverServer.SaveItem(ServerStateItem, ServiceJson.ToNode(new { state.Current, state.Next }).AsObject());
        Save(Season + "End", SeasonalEventPlayTimeEnd == 0 ? null : SeasonalEventPlayTimeEnd);
        (string, bool)[] flags =
            [("Played", SeasonalEventPlayed), ("PresentationShowed", SeasonalEventPresentationShowed),
                ("GiftsBought", SeasonalEventCurrencyBought)];
        foreach (var (name, _) in flags.Where(static it => it.Item2))
            saverServer.SaveItem(Season + name, true);
        Communication.OnSave(saverLocal, saverServer);
    }

    public void CleanupBeforeOnLoad() => Communication.CleanupBeforeOnLoad();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        int? Load(string name) => loaderServer.LoadItem(name, int.MaxValue) is not int.MaxValue and var value ? value : null;

        CreateCommunication();
        Communication.OnLoad(loaderLocal, loaderServer);
        // Older games kept this in place of the unit itself.
        if (!loaderServer.LoadItem(Items + "EventUnitLocked", true))
            UnitsManager.Instance.SetUnitOwned(CreatureType.h_berserker);
        EventIdForGiveRewardByTop = Load(RewardIdItem);
        EventTypeForGiveRewardByTop = ParseType(loaderServer.LoadItem(Items + nameof(EventTypeForGiveRewardByTop), ""));
        EventScoreForGiveRewardByTop =
            int.TryParse(loaderServer.LoadItem(Items + nameof(EventScoreForGiveRewardByTop), ""),
                CultureInfo.InvariantCulture, out int score) ? score : null;
        PersonalScore = ScoreData.OnLoad(loaderServer, ScoreData.PersonalKey);
        SpecialScore = ScoreData.OnLoad(loaderServer, ScoreData.SpecialScoreKey);
        BarricadeLevelsPassed = Load(Items + nameof(BarricadeLevelsPassed));
        BarricadeLevelsPassedEventId = Load(Items + nameof(BarricadeLevelsPassedEventId));
        WelcomeRewardClaimedEventId = Load(Items + nameof(WelcomeRewardClaimedEventId));
        ServerState = loaderServer.LoadItem(ServerStateItem, (JsonObject?)null) is { } saved
            ? WECommunication.TryRead<EventServerState>(saved) : null;
        SeasonalEventPlayTimeEnd = loaderServer.LoadItem(Season + "End", 0);
        SeasonalEventPlayed = loaderServer.LoadItem(Season + "Played", false);
        SeasonalEventPresentationShowed = loaderServer.LoadItem(Season + "PresentationShowed", false);
        SeasonalEventCurrencyBought = loaderServer.LoadItem(Season + "GiftsBought", false);
        // An event that the player has met before is no news.
        CurrentEvent = ServerState?.Current;
        SetEvent(Now);
    }
}
