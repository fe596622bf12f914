/*
 * Shows the quest column for a player with ten missions won and the quests unlocked, and on top of
 * it the window that the page's action opens. PreparePlayer sets up the quests before the map is
 * created.
 */
namespace Skelmoor.Debugging;

/// <summary>The quest column with many entries, and each of its windows.</summary>
sealed class QuestPage(Action? open = null) : MapPage(wins: 10)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("quests", () => new QuestPage()),
        .. ((QuestType[])[QuestType.DailyQuest, QuestType.CoinsVideo, QuestType.StaminaVideo, QuestType.Roulette, QuestType.CrashSupport])
            .Select(type => new NamedPage("quest:" + type, () => new QuestPage(() => QuestUnitMenu.Open(type)))),
        new("quest:rate", () => new QuestPage(() => MenuManager.Instance.Present<RateGameMenu>())),
        new("quest:other-game", () => new QuestPage(() => MenuManager.Instance.Present<CrossPromoMenu>())),
    ];

    /// <summary>
    /// Without an action, the page shows the column itself and waits 6 seconds; with a window it
    /// keeps the map's 1.5 seconds.
    /// </summary>
    public override double ScreenshotDelaySeconds => open == null ? 6 : base.ScreenshotDelaySeconds;

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        Give("Feature.quest_ALL;Feature.ADVideo");
        // after its advert, the quest's reward waits to be collected
        SpecialQuestManager.Instance.StaminaVideo.PlayVideo();
        // Activated by hand, so the page for CrashSupport has a quest to show.
        SpecialQuestManager.Instance.CrashQuest.ActivateNew();
    }

    protected override void Open() => open?.Invoke();
}
