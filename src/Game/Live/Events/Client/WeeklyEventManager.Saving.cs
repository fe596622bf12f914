using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>Saves the schedule and the player's progress, but not the top list.</summary>
public sealed partial class WeeklyEventManager : ISaveable
{
    // Every season uses the saved items of the first one.
    const string Items = "WeeklyEventManager.", SeasonPrefix = Items + "Halloween2021.";
    const string RewardEventIdKey = Items + "eventIdForGiveReward", ServerStateKey = Items + nameof(ServerState);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        void Save(string name, int? value)
        {
            if (value != null)
                saverServer.SaveItem(name, value.Value);
        }

        void SaveFlag(string name, bool isSet)
        {
            if (isSet)
                saverServer.SaveItem(name, true);
        }

        // The finished event whose prize the player hasn't received yet.
        Save(RewardEventIdKey, EventIdForGiveRewardByTop);
        if (EventTypeForGiveRewardByTop != EventTypes.None)
            saverServer.SaveItem(Items + nameof(EventTypeForGiveRewardByTop), EventTypeForGiveRewardByTop.ToString());

        // Saved games have a text here, not a number.
        if (EventScoreForGiveRewardByTop is { } score)
            saverServer.SaveItem(Items + nameof(EventScoreForGiveRewardByTop), score.ToString(CultureInfo.InvariantCulture));

        PersonalScore?.OnSave(saverServer, ScoreData.PersonalKey);
        SpecialScore?.OnSave(saverServer, ScoreData.SpecialScoreKey);
        RunScore?.OnSave(saverServer, ScoreData.RunScoreKey);
        Save(Items + nameof(BarricadeLevelsPassed), BarricadeLevelsPassed);
        Save(Items + nameof(BarricadeLevelsPassedEventId), BarricadeLevelsPassedEventId);
        Save(Items + nameof(WelcomeRewardClaimedEventId), WelcomeRewardClaimedEventId);

        if (ServerState is { } state)
            saverServer.SaveItem(ServerStateKey, ServiceJson.ToNode(new { state.Current, state.Next }).AsObject());

        Save(SeasonPrefix + "End", storedSeasonEnd == 0 ? null : storedSeasonEnd);
        SaveFlag(SeasonPrefix + "Played", SeasonalEventPlayed);
        SaveFlag(SeasonPrefix + "PresentationShowed", SeasonalEventPresentationShowed);
        SaveFlag(SeasonPrefix + "GiftsBought", SeasonalEventCurrencyBought);
        Communication.OnSave(saverLocal, saverServer);
    }

    public void CleanupBeforeOnLoad() => Communication.CleanupBeforeOnLoad();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        int? Load(string name)
        {
            const int defaultValue = int.MaxValue;
            int value = loaderServer.LoadItem(name, defaultValue);
            return value == defaultValue ? null : value;
        }

        CreateCommunication();
        Communication.OnLoad(loaderLocal, loaderServer);

        // Older versions saved this flag instead of the unit itself.
        if (!loaderServer.LoadItem(Items + "EventUnitLocked", true))
            UnitsManager.Instance.SetUnitOwned(CreatureType.h_berserker);

        EventIdForGiveRewardByTop = Load(RewardEventIdKey);
        EventTypeForGiveRewardByTop = ParseType(loaderServer.LoadItem(Items + nameof(EventTypeForGiveRewardByTop), ""));

        string? scoreText = loaderServer.LoadItem(Items + nameof(EventScoreForGiveRewardByTop), "");
        bool hasScore = int.TryParse(scoreText, CultureInfo.InvariantCulture, out int score);
        EventScoreForGiveRewardByTop = hasScore ? score : null;

        PersonalScore = ScoreData.OnLoad(loaderServer, ScoreData.PersonalKey);
        SpecialScore = ScoreData.OnLoad(loaderServer, ScoreData.SpecialScoreKey);
        RunScore = ScoreData.OnLoad(loaderServer, ScoreData.RunScoreKey);
        BarricadeLevelsPassed = Load(Items + nameof(BarricadeLevelsPassed));
        BarricadeLevelsPassedEventId = Load(Items + nameof(BarricadeLevelsPassedEventId));
        WelcomeRewardClaimedEventId = Load(Items + nameof(WelcomeRewardClaimedEventId));

        var savedState = loaderServer.LoadItem(ServerStateKey, (JsonObject?)null);
        ServerState = savedState == null ? null : WECommunication.TryRead<EventServerState>(savedState);

        SeasonalEventPlayTimeEnd = loaderServer.LoadItem(SeasonPrefix + "End", 0);
        SeasonalEventPlayed = loaderServer.LoadItem(SeasonPrefix + "Played", false);
        SeasonalEventPresentationShowed = loaderServer.LoadItem(SeasonPrefix + "PresentationShowed", false);
        SeasonalEventCurrencyBought = loaderServer.LoadItem(SeasonPrefix + "GiftsBought", false);

        // Set first, so that SetEvent doesn't announce a known event as new.
        CurrentEvent = ServerState?.Current;
        SetEvent(Now);
    }
}
