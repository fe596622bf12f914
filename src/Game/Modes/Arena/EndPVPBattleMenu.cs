using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The screen after an arena fight. Reports the wins, and shows the reward for new tags. Its button appears even if the arena doesn't
/// answer.
/// </summary>
public sealed class EndPVPBattleMenu : CommonMenu, IRevealingScreen
{
    const float FadeAlpha = 0.6f, FadeSeconds = 0.6f;

    Graphic fade = null!;
    Caption mainText = null!;
    TextV2 dogTagsAmountText = null!;
    SceneObject dogTagPlace = null!, headlineBanner = null!, sheet = null!;
    CanvasGroup panelReward = null!;
    RewardPanel rewardPanel = null!;
    GreenButton buttonOk = null!;

    public bool CanContinue => buttonOk.Object.Active;

    static string Text(string key) => Texts.GetUpper("gui.menu.pvp.endBattle." + key);

    protected override void OnCreate()
    {
        base.OnCreate();
        fade = Object.AddStretched("fade").Object.Add(new ImageWithoutTexture { Color = Color.FromHex("0d0a12").WithAlpha(FadeAlpha) });
        sheet = Object.AddSheet();

        dogTagPlace = sheet.AddRect("tag", TextAnchor.UpperCenter, 0, -128, 0, 0).Object;
        dogTagPlace.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, 0, 0, scale: 1.7f);
        dogTagPlace.AddIcon("arena/tag", TextAnchor.MiddleCenter, 0, 4, scale: 1.3f);
        dogTagsAmountText = dogTagPlace.AddBold("", TextAnchor.MiddleLeft, 34, -18, size: 30);

        mainText = sheet.AddBanner("", TextAnchor.UpperCenter, 0, -26, size: 30, width: 280, height: 46);
        headlineBanner = mainText.Object.Parent;

        var tray = sheet.AddWindow(TextAnchor.UpperCenter, 0, -184, 280, 108);
        tray.AddCaption(Texts.GetUpper("quest.reward"), TextAnchor.UpperCenter, 0, -18, maxWidth: 200, size: 12, TextColorPalette.Title);
        rewardPanel = tray.AddRect("rewards", TextAnchor.MiddleCenter, 0, -4, 0, 0).Object.Add<RewardPanel>();
        panelReward = tray.Add(new CanvasGroup { Opacity = 0 });

        buttonOk = sheet.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, 12, 164, 48);
        buttonOk.Clicked = () => GameController.Instance.ExitFromBattle();
        buttonOk.Object.Active = false;
        headlineBanner.Active = false;
        dogTagPlace.Active = false;
    }

    public override void OnBackKeyPressed() => CloseByPressing(buttonOk);

    /// <summary>Starts the screen after a fight against a single rival.</summary>
    public void UserFightInit(GameController.BattleStateEnum battleState)
    {
        if (battleState != GameController.BattleStateEnum.LeftTeamWon)
        {
            Play(CoShowDefeat(Text("Defeat"), secondsBefore: 0));
            return;
        }

        ShowHeadline(Text("Victory") + "!", tagCount: 1);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.Star());
        PVPManager.Instance.ReportFight(reward => OnFightReported(reward, tagCount: 1, headline: null));
    }

    /// <summary>Starts the screen after a series of fights against all rivals of a room.</summary>
    /// <param name="oldDefeated">rivals beaten before this series</param>
    public void RoomFightInit(IReadOnlyList<string> oldDefeated, List<string> newDefeated, bool lastRivalDefeated)
    {
        // After a win the road is usually dimmed already, behind the rival's tag.
        fade.Color = fade.Color.WithAlpha(lastRivalDefeated ? FadeAlpha : 0);

        string wins = Texts.FormatLabel(Text("Wins"), newDefeated.Count);
        int tagCount = newDefeated.Except(oldDefeated).Count();
        if (tagCount > 0)
        {
            PVPManager.Instance.ReportFight(reward => OnFightReported(reward, tagCount, wins));
        }
        else if (newDefeated.Count > 0)
        {
            PVPManager.Instance.ReportFight();
            Play(CoShowWithoutTags(wins, FadeSeconds, sounds => sounds.PVPStarWithoutWin()));
        }
        else
        {
            Play(CoShowDefeat(Text("Loser"), FadeSeconds));
        }
    }

    void Play(IEnumerator<float> show) => this.RunRoutineOnSceneObject(show);

    /// <param name="reward">null if it can't be given until the next visit</param>
    /// <param name="headline">null if it is already shown</param>
    void OnFightReported(QuestReward? reward, int tagCount, string? headline)
    {
        // The coins will fly to the bars in the room's menu.
        if (reward != null)
            PVPManager.Instance.SetEndBattleCoins(reward.Currencies.GetValueOrDefault(InGameCurrencies.Coins), reward.SafeCoins);
        if (IsActiveInScene)
            ShowTags(headline, tagCount, reward);
    }

    internal void ShowTags(string? headline, int tagCount, QuestReward? reward) => Play(CoShowTags(headline, tagCount, reward));

    IEnumerator<float> CoShowTags(string? headline, int tagCount, QuestReward? reward)
    {
        if (headline != null)
        {
            Timing.CallDelayed(0.4f, () => SoundManager.TryPlayOn<SoundsBattle>(it => it.Star()), cancelWith: Object);
            yield return Darken(FadeSeconds);
            ShowHeadline(headline, tagCount);
        }

        yield return Timing.WaitForSeconds(1);

        if (reward != null)
        {
            rewardPanel.Set(reward, showInfoButton: true);
            rewardPanel.AnimateNumbers(lastItemAppearedCallback: null);
            panelReward.TweenOpacity(1, 0.2f);
        }

        yield return Timing.WaitForSeconds(0.7f);
        ShowButton();
    }

    /// <summary>Shows a defeat with advice on the crew, which decides most fights.</summary>
    IEnumerator<float> CoShowDefeat(string headline, float secondsBefore)
    {
        // The headline is higher than usual, to make room for the advice.
        yield return Timing.WaitFor(CoShowWithoutTags(headline, secondsBefore, sounds => sounds.PlayBattleLose(), y: -68));
        CrewAdvicePanel.Add(sheet, GameController.Settings.PVPSettings!);
    }

    IEnumerator<float> CoShowWithoutTags(string headline, float secondsBefore, Action<SoundsBattle> sound, float y = -120)
    {
        headlineBanner.Rect.AnchoredPosition = new Vector2(0, y);
        yield return Darken(secondsBefore);
        ShowHeadline(headline, tagCount: 0);
        SoundManager.TryPlayOn(sound);
        yield return Timing.WaitForSeconds(1);
        ShowButton();
    }

    /// <returns>a wait until the screen is dark</returns>
    float Darken(float seconds)
    {
        fade.TweenAlpha(FadeAlpha, seconds);
        return Timing.WaitForSeconds(seconds);
    }

    void ShowHeadline(string headline, int tagCount)
    {
        headlineBanner.Active = true;
        mainText.Text = headline;
        dogTagPlace.Active = tagCount > 0;
        dogTagsAmountText.Text = $"{tagCount}";
    }

    void ShowButton()
    {
        buttonOk.Object.Active = true;
        IgnoreEarlyInput();
        EventSystem.Select(buttonOk.Object);
    }
}
