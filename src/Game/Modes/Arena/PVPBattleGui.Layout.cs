namespace Skelmoor;

/// <summary>The layout: the two names are in the upper corners, and the state of the series is below the road.</summary>
public sealed partial class PVPBattleGui
{
    const float NameWidth = 160, NameHeight = 26, Margin = 10;

    /// <summary>The x of the player's name, beside the pause button.</summary>
    const float LeftNameX = 46;

    Graphic fade = null!;

    /// <summary>Covers the screen before the first fight, so that a click anywhere starts it.</summary>
    SceneObject locker = null!;

    /// <summary>The banner with <see cref="fightText"/>. Its scale is 0 while there is nothing to announce.</summary>
    SceneObject announcement = null!;
    SceneObject seriesPanel = null!;
    TextV2 fightText = null!, winsText = null!, tapToStartText = null!;

    /// <summary>Goes on to the next battle, by giving this one up.</summary>
    GreenButton buttonNextBattle = null!;
    Rect dogTag = null!;
    Image dogTagIcon = null!;

    void Build()
    {
        winsBefore = series.WonBattles.Count;
        fade = Object.AddStretched("fade").Object.Add(new ImageWithoutTexture { Color = Color.Clear, IsRaycastTarget = false });
        locker = Object.AddStretched("locker").Object;
        locker.Add<RaycastableGraphic>();
        locker.Add(new Button { Clicked = OnTapToStart });
        AddSides();
        AddSeries();
        tapToStartText = Object.AddBold(GetText("tapToStart").ToLocalUpper(), TextAnchor.LowerCenter, 0, 32, size: 20);
        tapToStartText.TweenAlpha(0.45f, 0.7f).WithYoyo();

        string number = IsRoomFight ? $" {series.CurrentBattleNumber + 1}" : "";
        fightText = Object.AddBanner(GetText("fight").ToLocalUpper() + number, TextAnchor.MiddleCenter, 0, 40, size: 30, height: 46);
        announcement = fightText.Object.Parent;
        announcement.Scale = Vector2.Zero;

        dogTag = Object.AddRect("tag", TextAnchor.MiddleCenter, 0, -21, 0, 0);
        dogTag.Object.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, 0, 0, scale: 1.8f);
        dogTag.Object.AddIcon("arena/tag", TextAnchor.MiddleCenter, 0, 6, scale: 1.5f);
        dogTag.Object.Active = false;
    }

    void AddSides()
    {
        string alias = Leaderboards.LeaderboardService.Instance.PlayerAlias;
        string ownName = alias == "" ? Settings.Instance.PlayerName : alias;
        Object.AddBanner(ownName, TextAnchor.UpperLeft, LeftNameX, -Margin, size: 15, NameWidth, NameHeight);
        Object.AddBanner(series.CurrentEnemy.Nick, TextAnchor.UpperRight, -Margin, -Margin, size: 15, NameWidth, NameHeight);
        SynergyBar.Add(Object, TextAnchor.UpperLeft, LeftNameX + 14, -50).Init(battle.LeftTeam.BattleSynergyManager);
        SynergyBar.Add(Object, TextAnchor.UpperRight, -Margin - 14, -50).Init(battle.RightTeam.BattleSynergyManager);
        dogTagIcon = Object.AddIcon("arena/tag", TextAnchor.UpperRight, -Margin - NameWidth - 13, -23, scale: 0.46f);
        // Only the first win against a rival gives a tag.
        dogTagIcon.Object.Active = !series.CurrentEnemy.AlreadyDefeated;
    }

    void AddSeries()
    {
        seriesPanel = Object.AddStretched("series").Object;
        seriesPanel.Active = false;

        var plate = seriesPanel.AddSunkenPanel(TextAnchor.LowerLeft, Margin, Margin, 250, 40);
        winsText = plate.AddBold("", TextAnchor.UpperLeft, 10, -13, size: 15, TextColorPalette.Title);

        // Negative in the top league, which has no promotion.
        if (series.InstaPromoteWins >= 0)
        {
            int lossCount = series.CurrentBattleNumber - winsBefore;
            int possibleWins = series.Enemies.Count - lossCount;
            string promotionKey = "promotion";
            if (series.Enemies.Count < series.InstaPromoteWins)
                promotionKey = "noPromotion";
            else if (possibleWins < series.InstaPromoteWins)
                promotionKey = "missed";

            string promotion = string.Format(GetText(promotionKey), series.InstaPromoteWins);
            plate.AddPlainCaption(promotion, TextAnchor.LowerLeft, 10, 11, maxWidth: 230);
        }

        buttonNextBattle =
            seriesPanel.AddBlueButton(GetText("lose").ToLocalUpper(), TextAnchor.LowerRight, -Margin, Margin, 140, 46, size: 16);
        buttonNextBattle.Text.Rect.AnchoredPosition = new Vector2(0, 8);
        buttonNextBattle.Face.AddSentence(GetText("loseNote"), TextAnchor.LowerCenter, 0, 7, width: 130, TextColorPalette.OnBlue);
        buttonNextBattle.Clicked = OnNextBattleClicked;
        // The player pays with a win, and may have clicked on and on at the same position to begin.
        buttonNextBattle.IsPriced = true;
    }
}
