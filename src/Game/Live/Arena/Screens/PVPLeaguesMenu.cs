namespace Skelmoor;

/// <summary>Lists all ten leagues, the highest on top, and scrolls to the player's own.</summary>
[BundleMenu]
public sealed class PVPLeaguesMenu : WindowMenu
{
    const string KeyPrefix = "gui.menu.pvp.leagues.";
    const float Width = 540, ViewHeight = 236, Spacing = PVPLeaguesMenuPanel.Height + 2;

    ScrollRect scroll = null!;
    TextV2 bottomText = null!;
    InfoToggle infoButton = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, Width, 304);
        scroll = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -20, Width - 26, ViewHeight + 4).AddVerticalList(new Padding(2, 2, 2, 2));
        scroll.AddScrollbar();
        bottomText = window.AddSentence("", TextAnchor.LowerCenter, 0, 16, Width - 80, TextColorPalette.Note);
        infoButton = InfoToggle.AddRoundButton(window, TextAnchor.LowerRight, -14, 10);
        window.Add<PointerEvents>().PointerDown += _ => infoButton.CloseBalloonInfoMessage();
        window.AddTitle(Texts.GetUpper(KeyPrefix + "title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    /// <param name="seasonEnds">in Unix seconds, as is the end of the period</param>
    public void Init(int currentLeague, int currentRank, int seasonEnds, int roomEnds)
    {
        const int count = PVPManager.TotalLeaguesCount;
        PVPManager.Instance.LeaguesMenuBalloonState.TrySetState(PVPManager.BalloonState.State.CloseForever);

        int leagueResetTo = Math.Max(1, PVPRewards.Instance.GetSeasonLeaguesReset(currentLeague));
        bottomText.Text = Texts.Format(KeyPrefix + "bottomText", leagueResetTo);
        infoButton.SetupRoundButton(Texts.Format(KeyPrefix + "balloonText", leagueResetTo), Object);

        var rows = scroll.Content;
        rows.Object.DestroyChildren();

        for (int league = 1; league <= count; league++)
        {
            float y = -2 - (count - league) * Spacing;
            var row = rows.Object.AddRect("league", TextAnchor.UpperLeft, 2, y, PVPLeaguesMenuPanel.Width, PVPLeaguesMenuPanel.Height);
            row.Object.Add<PVPLeaguesMenuPanel>().Init(league, currentLeague, currentRank, seasonEnds, roomEnds);
        }

        rows.SizeDelta = new Vector2(0, count * Spacing + 2);

        float center = (count - currentLeague + 0.5f) * Spacing;
        rows.AnchoredPosition = new Vector2(0, Math.Clamp(center - ViewHeight / 2, 0, rows.SizeDelta.Y - ViewHeight));
    }
}
