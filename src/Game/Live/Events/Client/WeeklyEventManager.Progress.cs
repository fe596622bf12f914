using Skelmoor.SaveGame;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>The score at which an event gives its box.</summary>
public sealed record RangedPersonalReward(int Score, QuestReward Reward);

/// <summary>What the player has scored in an event, and what that brings him.</summary>
public sealed partial class WeeklyEventManager
{
    public enum GetRewardMode { Next, Prev }

    /// <summary>How long after its last day the season's goods are still sold.</summary>
    const int SeasonalEventVisibleAfterEndSeconds = 48 * 3600;

    /// <summary>An end that lies farther ahead was noted while the clock was wrong.</summary>
    const int LongestSeasonSeconds = 7 * 24 * 3600;

    /// <summary>Raised when the scores are ready, and the map is to load this event's battle.</summary>
    public event Action<EventTypes> BattleReady = delegate { };

    public ScoreData? BeforeBattleScore { get; internal set; }

    /// <summary>What all of the player's runs have scored together.</summary>
    public ScoreData? PersonalScore { get; internal set; }

    /// <summary>What the player's last run has scored by itself, and the best one of this event.</summary>
    public ScoreData? RunScore { get; private set; }

    /// <summary>The score of the event's best run before the battle that is fought now.</summary>
    public int BestRunBeforeBattle { get; private set; }

    /// <summary>Today's pumpkins or gifts, of which each day has only so many.</summary>
    public ScoreData? SpecialScore { get; private set; }

    public WEXmasDeck? LastReceivedXMasDeck { get; set; }

    /// <summary>The event in which the player has posted a score, and for which the prize is still due.</summary>
    public int? EventIdForGiveRewardByTop { get; internal set; }

    public EventTypes EventTypeForGiveRewardByTop { get; internal set; }
    public int? EventScoreForGiveRewardByTop { get; private set; }
    public int? BarricadeLevelsPassed { get; set; }
    public int? BarricadeLevelsPassedEventId { get; private set; }
    public int? WelcomeRewardClaimedEventId { get; private set; }
    public bool SeasonalEventPlayed { get; private set; }
    public bool SeasonalEventPresentationShowed { get; set; }
    public bool SeasonalEventCurrencyBought { get; private set; }

    /// <summary>The end of the season's last day of play, in seconds since 1970; 0 before the first season.</summary>
    public int SeasonalEventPlayTimeEnd { get; internal set; }

    public int HideSeasonalEventDate => SeasonalEventPlayTimeEnd + SeasonalEventVisibleAfterEndSeconds;
    public bool IsSeasonalEventTime => SeasonalEventPlayTimeEnd != 0 && Now < HideSeasonalEventDate && IsFeatureAvailable;

    public int PumpkinsLeft => LeftOf(Config.Halloween.PumpkinDailyCap);
    public int XmasGiftsLeft => LeftOf(Config.Xmas.MaxGiftsPerDay);

    public bool CanClaimWelcomeReward => ActiveEvent != null && WelcomeRewardClaimedEventId != ActiveEvent.ID && IsFeatureAvailable;
    public bool CanClaimRewardByTop => CommuncationHelper.CanClaimRewardByTop && IsFeatureAvailable;
    public bool IsRequireNotification => CanClaimWelcomeReward || CanClaimRewardByTop;

    int LeftOf(int cap) => Math.Max(0, cap - (IsScoreActual(SpecialScore) ? SpecialScore.Score : 0));

    public static bool CanGetUnitByEvent(CreatureType unit) => UnitsManager.NatureOf(unit).ComesByEvent;

    public ScoreData CreateScoreForActiveEvent() => new(ActiveEvent!.ID, 0, 0, ActiveEvent.EventType);

    /// <summary>Makes the scores ready for an attempt, and has the map load its battle.</summary>
    public void LoadGameByEventType(EventTypes eventType)
    {
        var active = ActiveEvent ?? throw new InvalidOperationException("Trying to load game by eventType but active event is null");
        if (eventType == EventTypes.None)
            throw new ArgumentException("Failed to get gameMode for event: " + eventType);
        if (!IsScoreActual(PersonalScore))
            PersonalScore = CreateScoreForActiveEvent();
        if (EventKind.Of(active.EventType) is { IsDaily: true } && !IsScoreActual(SpecialScore))
            SpecialScore = CreateScoreForActiveEvent();
        BeforeBattleScore = new ScoreData(PersonalScore);
        // Older saves don't know the best run. It can't have scored more than all runs together.
        if (!IsScoreActual(RunScore))
            RunScore = new ScoreData(active.ID, 0, PersonalScore.Score, active.EventType);
        BestRunBeforeBattle = RunScore.BestScore;
        if (BarricadeLevelsPassedEventId != active.ID)
        {
            BarricadeLevelsPassedEventId = active.ID;
            BarricadeLevelsPassed = 0;
        }
        SeasonalEventPlayed |= eventType == SeasonalEventType;
        BattleReady(eventType);
    }

    /// <returns>with Next the event's box if this score hasn't reached it yet, with Prev if it has; otherwise null</returns>
    public RangedPersonalReward? GetPersonalReward(EventTypes eventType, int currentScore, GetRewardMode mode)
    {
        if (Config.GetScoreForSimpleLootBox(eventType) is not { } threshold)
            return null;
        var boxIs = currentScore < threshold ? GetRewardMode.Next : GetRewardMode.Prev;
        return boxIs == mode ? new RangedPersonalReward(threshold, Config.GetSimpleLootBoxReward(eventType)) : null;
    }

    /// <summary>Adds a battle's score, gives the box if this battle has reached its threshold, and saves.</summary>
    public void GivePersonalReward(int scoreDelta)
    {
        var personal = PersonalScore!;
        int total = personal.Score + scoreDelta;
        if (GetPersonalReward(personal.EventType, personal.Score, GetRewardMode.Next) is { } box && total >= box.Score)
            box.Reward.Give(animate: false, markAsGiven: false, DropManager.RandomSeed.Common);
        personal.ApplyScore(total);
        RunScore?.ApplyScore(scoreDelta);
        Communication.NoteResults(scoreDelta);
        SaveGameService.Instance.SaveUserData("Event fight");
    }

    /// <returns>what was given; null if the player has had it in this event</returns>
    public QuestReward? TryClaimWelcomeReward(bool animate)
    {
        if (!CanClaimWelcomeReward)
            return null;
        var reward = Config.WelcomeReward.Clone();
        WelcomeRewardClaimedEventId = ActiveEvent!.ID;
        reward.Give(animate, markAsGiven: false, DropManager.RandomSeed.Common);
        Log.Guard(NotificationUpgraded);
        return reward;
    }

    /// <summary>
    /// Notes and saves that a prize is due for the player's score. Comes before the score is posted, so that a game that is killed after
    /// that still claims the prize.
    /// </summary>
    /// <returns>false, and the player is told, if the score's event has closed</returns>
    internal bool TryNoteRewardByTop()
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
        Log.Guard(NotificationUpgraded);
    }

    /// <summary>Takes away the pumpkins that are left when the season is over.</summary>
    public void RemoveObsoleteSeasonEventCurrency()
    {
        int left = MoneyManager.Instance.CurrencyAmount(InGameCurrencies.Pumpkin);
        if (left > 0 && ActiveEventType != SeasonalEventType && !IsSeasonalEventTime)
            MoneyManager.Instance.RemoveCurrency(QuestReward.Parse($"{InGameCurrencies.Pumpkin} {left}"), "SeasonalEventEnded");
    }

    /// <summary>
    /// Returns the player's rank and deck in the form of <see cref="TopListPlayer"/>. The skins are null if all are the first.
    /// </summary>
    /// <param name="needUnitsDeck">false returns the rank alone</param>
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
        return ([.. deck], skins.Any(static skin => skin != 0) ? skins : null);
    }
}
