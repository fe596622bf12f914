namespace Skelmoor;

/// <summary>
/// A window with one piece of news and one button. The prize has already been given, and flies to the bars when the window closes.
/// </summary>
public abstract class PVPResultMenu(string titleKey, float width, float height) : WindowMenu
{
    QuestReward? rewardToAnimate;
    RewardPanel? rewardPanel;

    /// <summary>Holds the window's content. Cleared each time the window has been shown.</summary>
    protected SceneObject Body { get; private set; } = null!;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar;

    /// <summary>False while there is a prize, because the bars don't include it yet: in the shop they would show too little.</summary>
    public override bool CanLeaveByTappingBar => rewardToAnimate == null && base.CanLeaveByTappingBar;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, width, height);
        Body = window.AddStretched("body").Object;
        window.AddTitle(Texts.GetUpper(titleKey));
        ButtonClose = window.AddGreenButton(Texts.GetUpper("gui.btn.ok"), TextAnchor.LowerCenter, 0, -16, 140, 44, size: 20);
    }

    protected void AddPrize(string titleKey, QuestReward reward, float x, float maxWidth)
    {
        rewardPanel = RewardPanel.AddWithHeading(Body, Texts.Get(titleKey), TextAnchor.LowerCenter, x, 36, maxWidth);
        rewardPanel.SetAndExplain(reward);
        rewardToAnimate = reward;
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        EventSystem.Select(ButtonClose!.Object);
    }

    public override void Hide()
    {
        if (rewardToAnimate != null)
            rewardPanel!.AnimateFlyingReward(rewardToAnimate);

        rewardToAnimate = null;
        base.Hide();
    }

    protected override void OnDisable() => Body.DestroyChildren();
}

/// <summary>Announces the end of a period without a promotion: the player among his neighbours, and his reward.</summary>
[BundleMenu]
public sealed class PVPLeagueEndedMenu() : PVPResultMenu("gui.menu.pvp.leagueEnded.title", width: 460, height: 226)
{
    const int MaxRows = 3;

    public void Init(QuestReward reward, StatusData statusData, int league)
    {
        LeagueBadge.Add(Body, TextAnchor.MiddleLeft, 88, 26).Show(league);

        var tray = Body.AddSunkenPanel(TextAnchor.UpperCenter, 74, -26, 280, MaxRows * 21 + 5);
        foreach (var (i, nick) in statusData.Nicks.Take(MaxRows).Index())
        {
            int tagCount = statusData.Medals.ElementAtOrDefault(i);
            var entry = new LeaderboardRow.Entry(statusData.TopPlace + i, nick, tagCount, IsMe: i == statusData.PlayerIndex);
            LeaderboardRow.Add(tray, entry, PVPUserPanel.TagPicture, 3 + i * 21, 274);
        }

        AddPrize("quest.reward", reward, 74, maxWidth: 280);
    }
}

/// <summary>Announces the end of the season: the league in which the next one begins, a new rank if any, and the prize.</summary>
[BundleMenu]
public sealed class PVPSeasonEndedMenu() : PVPResultMenu(KeyPrefix + "title", width: 460, height: 226)
{
    const string KeyPrefix = "gui.menu.pvp.seasonHasEnded.";

    public void Init(QuestReward reward, int currentLeague, int currentRank, bool rankIncremented)
    {
        LeagueBadge.Add(Body, TextAnchor.MiddleLeft, 88, 42).Show(currentLeague);
        Body.AddSentence(Texts.Get(KeyPrefix + "start"), TextAnchor.UpperCenter, -142, -150, width: 126, TextColorPalette.Note);

        string congratulations = Texts.GetUpper("gui.menu.pvp.main.rewardView.congratulations");
        Body.AddCaption(
            congratulations, TextAnchor.UpperCenter, 74, rankIncremented ? -39 : -60, maxWidth: 270, size: 24, TextColorPalette.Title);

        if (rankIncremented)
        {
            Body.AddLight(Color.FromHex("ffd98a"), TextAnchor.UpperCenter, 114, -76, scale: 0.5f);
            Body.AddCaption(Texts.GetUpper("gui.menu.pvp.leagues.panel.rank"), TextAnchor.UpperRight, -138, -76, maxWidth: 130, size: 15);
            LeagueBadge.AddRankIcon(Body, currentRank, TextAnchor.UpperCenter, 114, -76, scale: 1.2f);
        }

        AddPrize(KeyPrefix + "yourReward", reward, 74, maxWidth: 280);
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        Confetti.Burst(Body);
    }
}

/// <summary>Lists the players who left the room because a series promoted them at once.</summary>
[BundleMenu]
public sealed class PVPInstaPromotedPlayers() : PVPResultMenu("gui.menu.pvp.promotedPlayers.Title", width: 300, height: 180)
{
    public void Init(IReadOnlyList<PromotedUser> users)
    {
        Body.AddSentence(Texts.Get("gui.menu.pvp.promotedPlayers.Text"), TextAnchor.UpperCenter, 0, -26, width: 260);

        var tray = Body.AddSunkenPanel(TextAnchor.LowerCenter, 0, 36, 260, 82);
        int count = Math.Min(3, users.Count);
        foreach (var (i, user) in users.Take(count).Index())
        {
            float y = ((count - 1) / 2f - i) * 25;
            tray.AddIcon("ui/glyph-up", TextAnchor.MiddleRight, -22, y);
            LeagueBadge.AddRankIcon(tray, user.Rank, TextAnchor.MiddleLeft, 22, y, scale: 0.7f);
            tray.AddCaption(user.Nick, TextAnchor.MiddleCenter, 0, y, maxWidth: 176, size: 15);
        }
    }
}
