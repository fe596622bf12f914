using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Shows the result of an event: the player among his neighbours in the list, and his prize, which is given when the window closes.
/// </summary>
[BundleMenu]
public sealed class WeeklyEventRewardMenu : WindowMenu
{
    const int MaxRows = 5;
    const float ListWidth = 264, PrizeWidth = WeeklyEventHead.Width - ListWidth - 6, Spacing = LeaderboardRow.Height + 1;

    WeeklyEventHead head = null!;
    SceneObject body = null!;
    RewardPanel? rewardPanel;
    QuestReward? rewardForEvent;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -4, WeeklyEventHead.Width + 20, 256);
        head = WeeklyEventHead.Add(window);
        body = window.AddStretched("body").Object;
        ButtonClose = window.AddGreenButton(Texts.GetUpper("gui.btn.ok"), TextAnchor.LowerCenter, 0, -16, 140, 44, size: 20);
    }

    /// <param name="position">from 1; 0 or less if the player has no place</param>
    public void Init(int position, int? serverScore, int? playersCount, WeeklyEvent.Neighbour[]? neighbours)
    {
        int? score = serverScore ?? Events.EventScoreForGiveRewardByTop;
        var type = Events.EventTypeForGiveRewardByTop;
        head.SetupManual(score, type, eventId: null);
        body.DestroyChildren();

        var own = new LeaderboardRow.Entry(position, LeaderboardService.Instance.PlayerAlias, score, IsMe: true);
        AddPlaces(own, neighbours ?? [], type);
        rewardForEvent = Events.EventRewardsByTop.GetReward(position, type);
        AddPrize(playersCount);
    }

    void AddPlaces(LeaderboardRow.Entry own, WeeklyEvent.Neighbour[] neighbours, EventTypes type)
    {
        var others = neighbours.Select(it => new LeaderboardRow.Entry(it.Position, it.Nick, it.Score));
        // A player without a place comes last.
        var entries = others.Append(own).OrderBy(it => it.Place < 1 ? int.MaxValue : it.Place).ToList();

        var tray = body.AddSunkenPanel(TextAnchor.LowerLeft, 10, 36, ListWidth, MaxRows * Spacing + 5);
        // The player is in the middle, unless there are too few entries after him.
        int first = Math.Min(entries.IndexOf(own) - MaxRows / 2, entries.Count - MaxRows);
        foreach (var (i, entry) in entries.Skip(first).Take(MaxRows).Index())
            LeaderboardRow.Add(tray, entry, WeeklyEventHead.GetIconPath(type), 3 + i * Spacing, ListWidth - 6);
    }

    void AddPrize(int? playersCount)
    {
        var side = body.AddRect("prize", TextAnchor.LowerRight, -10, 36, PrizeWidth, 110).Object;
        string players = Texts.Format("gui.menu.weeklyEvent.main.bottomPanel.totalSurvivors", playersCount?.ToString() ?? "???");
        side.AddCaption(players, TextAnchor.UpperCenter, 0, -9, PrizeWidth, size: 10);

        if (rewardForEvent == null)
        {
            side.AddSentence(Texts.Get("weeklyevent.RewardMenu.noReward"), TextAnchor.MiddleCenter, 0, 0, PrizeWidth - 20);
            return;
        }

        rewardPanel =
            RewardPanel.AddWithHeading(side, Texts.Get("weeklyevent.RewardMenu.yourReward"), TextAnchor.LowerCenter, 0, 0, PrizeWidth);
        rewardPanel.SetAndExplain(rewardForEvent);

        float fittingScale = (PrizeWidth - 16) / Math.Max(1, rewardPanel.Object.Rect.PreferredWidth);
        rewardPanel.Object.Scale = new Vector2(Math.Min(1, fittingScale));
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        EventSystem.Select(ButtonClose!.Object);
        if (rewardForEvent != null)
            Confetti.Burst(body);
    }

    public override void Hide()
    {
        // The prize is given and the claim cleared in the same frame, so that no save contains both or neither.
        if (rewardForEvent != null)
        {
            rewardForEvent.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
            rewardPanel!.AnimateFlyingReward(rewardForEvent);
        }

        rewardForEvent = null;
        Events.CleanRewardByTop();
        SaveGameService.Instance.SaveUserData("Event prize");
        NeedSyncOnHide = true;
        base.Hide();
    }
}
