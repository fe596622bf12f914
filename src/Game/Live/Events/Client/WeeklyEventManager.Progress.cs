using Skelmoor.SaveGame;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>An event's loot box, and the score that earns it.</summary>
public sealed record RangedPersonalReward(int Score, QuestReward Reward);

/// <summary>The player's scores in an event, and the rewards for them.</summary>
public sealed partial class WeeklyEventManager
{
    /// <summary>Whether to look for the next box, or for the one that the score has already reached.</summary>
    public enum GetRewardMode { Next, Prev }

    /// <summary>How long after the season's last day its goods are still sold.</summary>
    public const int SeasonalEventVisibleAfterEndHours = 48;

    /// <summary>How far ahead the end of a season can be. If a saved end is later, the clock was wrong then, or is behind now.</summary>
    static readonly TimeSpan maxSeasonDuration = TimeSpan.FromDays(7);

    /// <summary>The season's end as saved, in Unix seconds; 0 before the first season.</summary>
    int storedSeasonEnd;

    /// <summary>Raised when the scores are ready and the map should load this event's battle.</summary>
    public event Action<EventTypes> BattleRequested = delegate { };

    /// <summary>A copy of <see cref="PersonalScore"/> from before the last battle; null until the player has begun one.</summary>
    public ScoreData? BeforeBattleScore { get; internal set; }

    /// <summary>The total score of all the player's runs.</summary>
    public ScoreData? PersonalScore { get; internal set; }

    /// <summary>The scores of the player's last run, and of the best run in this event.</summary>
    public ScoreData? RunScore { get; private set; }

    /// <summary>The event's best run before the current battle.</summary>
    public int BestRunBeforeBattle { get; private set; }

    /// <summary>Today's pumpkins or gifts, which have a daily limit.</summary>
    public ScoreData? SpecialScore { get; private set; }

    public WEXmasDeck? LastReceivedXMasDeck { get; set; }

    /// <summary>The event for which the player has posted a score, but not yet received the prize.</summary>
    public int? EventIdForGiveRewardByTop { get; internal set; }

    public EventTypes EventTypeForGiveRewardByTop { get; internal set; }
    public int? EventScoreForGiveRewardByTop { get; private set; }

    /// <summary>The highest barricade that the player has destroyed in this corn farm event.</summary>
    public int? BarricadeLevelsPassed { get; set; }

    public int? BarricadeLevelsPassedEventId { get; private set; }
    public int? WelcomeRewardClaimedEventId { get; private set; }
    public bool SeasonalEventPlayed { get; private set; }
    public bool SeasonalEventPresentationShowed { get; set; }
    public bool SeasonalEventCurrencyBought { get; private set; }

    /// <summary>The end of the season's last day of play, in Unix seconds; 0 before the first season.</summary>
    public int SeasonalEventPlayTimeEnd
    {
        get => storedSeasonEnd == 0 ? 0 : CorrectSeasonEnd();
        internal set => storedSeasonEnd = value;
    }

    /// <summary>When the season's products disappear from the shop, in Unix seconds.</summary>
    public int HideSeasonalEventDate => SeasonalEventPlayTimeEnd + SeasonalEventVisibleAfterEndHours * 3600;
    public bool IsSeasonalEventTime => SeasonalEventPlayTimeEnd != 0 && Now < HideSeasonalEventDate && IsFeatureAvailable;

    public int PumpkinsLeft => GetRemaining(Config.Halloween.PumpkinDailyCap);
    public int XmasGiftsLeft => GetRemaining(Config.Xmas.MaxGiftsPerDay);

    public bool CanClaimWelcomeReward => ActiveEvent != null && WelcomeRewardClaimedEventId != ActiveEvent.ID && IsFeatureAvailable;
    public bool CanClaimRewardByTop => CommuncationHelper.CanClaimRewardByTop && IsFeatureAvailable;

    /// <summary>Whether the event's button has a mark, because the player can claim something.</summary>
    public bool IsRequireNotification => CanClaimWelcomeReward || CanClaimRewardByTop;

    /// <summary>Returns the saved end of the season, but at most <see cref="maxSeasonDuration"/> from now.</summary>
    int CorrectSeasonEnd()
    {
        var storedEnd = TimeUtils.ConvertToDateTime(storedSeasonEnd);
        var end = StoredDate.CorrectDistantEnd(ref storedEnd, maxSeasonDuration, ConfigAndDateLoader.BestKnownDate);
        storedSeasonEnd = TimeUtils.ConvertToUnixTimestamp(storedEnd);
        return TimeUtils.ConvertToUnixTimestamp(end);
    }

    /// <summary>
    /// Sets the season's end. While this machine's clock is behind, the service's dates are too early, so a later end is kept.
    /// </summary>
    void UpdateSeasonEnd(int end)
    {
        if (SeasonalEventPlayTimeEnd < end || TimeManager.Default.WasClockAhead)
            SeasonalEventPlayTimeEnd = end;
    }

    int GetRemaining(int dailyCap)
    {
        int collectedToday = IsScoreActual(SpecialScore) ? SpecialScore.Score : 0;
        return Math.Max(0, dailyCap - collectedToday);
    }

    public static bool CanGetUnitByEvent(CreatureType unit) => UnitsManager.GetTraits(unit).IsEventReward;

    public ScoreData CreateScoreForActiveEvent() => new(ActiveEvent!.ID, score: 0, bestScore: 0, ActiveEvent.EventType);

    /// <summary>Remembers the scores before an attempt, or starts new ones for a new event, and makes the map load the battle.</summary>
    public void LoadGameByEventType(EventTypes eventType)
    {
        var active = ActiveEvent ?? throw new InvalidOperationException("Trying to load game by eventType but active event is null");
        if (eventType == EventTypes.None)
            throw new ArgumentException("Failed to get gameMode for event: " + eventType);

        if (!IsScoreActual(PersonalScore))
            PersonalScore = CreateScoreForActiveEvent();
        if (EventKind.Find(active.EventType) is { IsDaily: true } && !IsScoreActual(SpecialScore))
            SpecialScore = CreateScoreForActiveEvent();

        BeforeBattleScore = new ScoreData(PersonalScore);

        // An older save has no RunScore. Its best run is at most the total.
        if (!IsScoreActual(RunScore))
        {
            int bestScore = Math.Min(PersonalScore.BestScore, PersonalScore.Score);
            RunScore = new ScoreData(active.ID, score: 0, bestScore, active.EventType);
        }

        BestRunBeforeBattle = RunScore.BestScore;

        if (BarricadeLevelsPassedEventId != active.ID)
        {
            BarricadeLevelsPassedEventId = active.ID;
            BarricadeLevelsPassed = 0;
        }

        SeasonalEventPlayed |= eventType == SeasonalEventType;
        BattleRequested(eventType);
    }

    /// <returns>the event's box: with Next if the score hasn't reached it yet, with Prev if it has; otherwise null</returns>
    public RangedPersonalReward? GetPersonalReward(EventTypes eventType, int currentScore, GetRewardMode mode)
    {
        if (Config.GetScoreForSimpleLootBox(eventType) is not { } threshold)
            return null;

        var boxMode = currentScore < threshold ? GetRewardMode.Next : GetRewardMode.Prev;
        return boxMode == mode ? new RangedPersonalReward(threshold, Config.GetSimpleLootBoxReward(eventType)) : null;
    }

    /// <summary>Adds a battle's score, gives the box if this battle has reached its threshold, and saves.</summary>
    public void GivePersonalReward(int scoreDelta)
    {
        var personal = PersonalScore!;
        int total = personal.Score + scoreDelta;
        var nextBox = GetPersonalReward(personal.EventType, personal.Score, GetRewardMode.Next);
        if (nextBox != null && total >= nextBox.Score)
            nextBox.Reward.Give(animate: false, markAsGiven: false, DropManager.RandomSeed.Common);

        personal.ApplyScore(total);
        RunScore?.ApplyScore(scoreDelta);
        Communication.SaveResults(scoreDelta);
        SaveGameService.Instance.SaveUserData("Event fight");
    }

    /// <returns>what was given; null if already claimed in this event</returns>
    public QuestReward? TryClaimWelcomeReward(bool animate)
    {
        if (!CanClaimWelcomeReward)
            return null;

        var reward = Config.WelcomeReward.Clone();
        WelcomeRewardClaimedEventId = ActiveEvent!.ID;
        reward.Give(animate, markAsGiven: false, DropManager.RandomSeed.Common);
        Log.SafeInvoke(NotificationUpgraded);
        return reward;
    }

    /// <summary>
    /// Saves that a prize is due for the player's score. Called before the score is posted, so that the prize can be claimed even if the
    /// game is killed.
    /// </summary>
    /// <returns>false, after an alert, if the score's event has closed</returns>
    internal bool TrySaveRewardByTop()
    {
        if (PersonalScore is not { } score || !IsScoreActual(score))
        {
            NativeAlert.Instance.Show(Texts.Get("weeklyevent.menu.error.sendBattleResult.invalidEvent"));
            CommunicationEvents.RaiseSendResultsFail(isNetworkError: false);
            return false;
        }

        EventIdForGiveRewardByTop = score.EventID;
        EventTypeForGiveRewardByTop = score.EventType;
        EventScoreForGiveRewardByTop = score.Score;
        SaveGameService.Instance.SaveUserData("Event score");

        return true;
    }

    /// <summary>Forgets that a prize is due.</summary>
    public void CleanRewardByTop()
    {
        EventIdForGiveRewardByTop = null;
        EventTypeForGiveRewardByTop = EventTypes.None;
        EventScoreForGiveRewardByTop = null;
        Log.SafeInvoke(NotificationUpgraded);
    }

    /// <summary>Removes leftover pumpkins once the season is over.</summary>
    public void RemoveObsoleteSeasonEventCurrency()
    {
        int left = MoneyManager.Instance.CurrencyAmount(InGameCurrencies.Pumpkin);
        if (left > 0 && ActiveEventType != SeasonalEventType && !IsSeasonalEventTime)
            MoneyManager.Instance.RemoveCurrency(QuestRewardFactory.FromCurrency(InGameCurrencies.Pumpkin, left), "SeasonalEventEnded");
    }

    /// <summary>
    /// Returns the player's rank and deck in the format of <see cref="TopListPlayer"/>. Skins are null if all are the default.
    /// </summary>
    /// <param name="needUnitsDeck">false returns only the rank</param>
    public static (int[] Deck, int[]? Skins) GetBattleDeckInfo(bool needUnitsDeck)
    {
        CreatureType[] units = needUnitsDeck ? [.. UnitsManager.Instance.UnitsSelectedForBattle] : [];
        List<int> deck = [RankStorage.Instance.PlayerLevel];
        foreach (var unit in units)
        {
            deck.Add((int)unit);
            deck.Add(UnitsManager.GetPersonOrItemLevel(unit));
        }

        int[] skins = [.. units.Select(UnitSkinsManager.Instance.GetCurrentSkin)];
        return ([.. deck], skins.Any(skin => skin != 0) ? skins : null);
    }
}
