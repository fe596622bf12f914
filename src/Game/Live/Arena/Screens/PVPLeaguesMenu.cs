namespace Skelmoor;

/// <summary>
/// Lists all ten leagues with their rewards, the highest on top. The player's own is highlighted and counts down the season.
/// </summary>
[BundleMenu]
public sealed class PVPLeaguesMenu : WindowMenu
{
    const string Keys = "gui.menu.pvp.leagues.";
    const float Width = 540, ViewHeight = 236, RowWidth = Width - 42, Spacing = 62;

    ScrollRect scroll = null!;
    TextV2 bottomText = null!;
    InfoToggle infoButton = null!;
    Caption? timerText;
    DateTime seasonEndsAt;

    /// <summary>Whether the current period is the last of the season.</summary>
    bool isLastPeriod;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, Width, 304);
        scroll = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -20, Width - 26, ViewHeight + 4).AddVerticalList(new Padding(2, 2, 2, 2));
        scroll.AddScrollbar();
        bottomText = window.AddSentence("", TextAnchor.LowerCenter, 0, 16, Width - 80, TextColorPalette.Note);
        infoButton = InfoToggle.AddRoundButton(window, TextAnchor.LowerRight, -14, 10);
        window.AddTitle(Texts.GetUpper(Keys + "title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    /// <param name="seasonEnds">in Unix seconds, as is the end of the period</param>
    public void Init(int currentLeague, int currentRank, int seasonEnds, int roomEnds)
    {
        const int count = PVPManager.TotalLeaguesCount;
        const float rankX = 200;
        PVPManager.Instance.LeaguesMenuBalloonState.TrySetState(PVPManager.BalloonState.State.CloseForever);
        seasonEndsAt = DateTime.UnixEpoch.AddSeconds(seasonEnds);
        isLastPeriod = roomEnds > seasonEnds;

        int leagueResetTo = Math.Max(1, PVPRewards.Instance.GetSeasonLeaguesReset(currentLeague));
        bottomText.Text = Texts.Format(Keys + "bottomText", leagueResetTo);
        infoButton.SetupRoundButton(Texts.Format(Keys + "balloonText", leagueResetTo), Object);

        var rows = scroll.Content;
        rows.Object.DestroyChildren();

        for (int league = 1; league <= count; league++)
        {
            float y = -2 - (count - league) * Spacing;
            AddLeague(rows.Object.AddRect("league", TextAnchor.UpperLeft, 2, y, RowWidth, Spacing - 2).Object, league);
        }

        rows.SizeDelta = new Vector2(0, count * Spacing + 2);

        float center = (count - currentLeague + 0.5f) * Spacing;
        rows.AnchoredPosition = new Vector2(0, Math.Clamp(center - ViewHeight / 2, 0, rows.SizeDelta.Y - ViewHeight));
        ShowTimeLeft(ConfigAndDateLoader.BestKnownDate);

        void AddLeague(SceneObject row, int league)
        {
            bool isOwn = league == currentLeague;
            string othersColor = league < currentLeague ? "00000066" : "ffffff14";
            row.Add(new ImageWithoutTexture { Color = Color.FromHex(isOwn ? "4f7d1a" : othersColor) });
            row.AddIcon("league/league-" + league, TextAnchor.MiddleLeft, 38, 0, 0.76f);

            string number = LeagueBadge.GetNumberText(league).ToLocalUpper();
            row.AddCaption(number, TextAnchor.MiddleLeft, 78, 17, 110, 10, TextColorPalette.Title);
            row.AddCaption(LeagueBadge.GetName(league), TextAnchor.MiddleLeft, 78, 1, 104, 15);

            if (isOwn)
                timerText = row.AddCaption("", TextAnchor.MiddleLeft, 78, -17, 102, 10);

            AddPrize(row, "panel.promotionReward", PVPRewards.RewardType.CoolReward, league, 14);
            AddPrize(row, isOwn ? "panel.currentSeasonReward" : "panel.seasonReward", PVPRewards.RewardType.SeasonReward, league, -14);

            // The top league also raises the player's rank at the end of the season.
            if (league != count)
                return;

            LeagueBadge.AddRankIcon(row, currentRank + 1, TextAnchor.MiddleLeft, rankX, 8, 1);
            row.AddCaption(Texts.GetUpper(Keys + "panel.rank"), TextAnchor.MiddleCenter, rankX - RowWidth / 2, -17, 52, 8);
        }
    }

    static void AddPrize(SceneObject row, string key, PVPRewards.RewardType prize, int league, float y)
    {
        var strip = row.AddRowStripe(TextAnchor.MiddleRight, -5, y, 268, 24);
        strip.AddSentence(Texts.Get(Keys + key), TextAnchor.MiddleLeft, 8, 0, paletteIndex: TextColorPalette.Note);
        strip.AddRect("reward", TextAnchor.MiddleRight, -8, 0, 0, 0).Object
            .Add(new RewardPanel { Style = RewardPanel.PanelStyle.Line }).Set(PVPRewards.Instance.GetReward(prize, league));
    }

    protected override void OnEnable() => ConfigAndDateLoader.Instance.NTPDateChanged += ShowTimeLeft;

    protected override void OnDisable() => ConfigAndDateLoader.Instance.NTPDateChanged -= ShowTimeLeft;

    void ShowTimeLeft(DateTime now) =>
        timerText?.Text = Texts.FormatDuration(Keys + (isLastPeriod ? "panel.seasonEnds" : "panel.seasonTimer"), seasonEndsAt - now);
}
