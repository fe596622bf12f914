/*
 * Stages a promotion in a view that Add builds once and leaves inactive. Show stores the prize,
 * fills in league and prize, and starts CoReveal, which uncovers the parts one after another, the
 * OK button last. That button calls Close, which sends the prize to the bars, fades the view out
 * and raises ButtonOkClicked, which PVPMenu uses to bring the room back. The stored prize doubles
 * as the open state, so a second Close after the same Show does nothing.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows a promotion: the new league's sign is stamped down, moves aside for the text, and the prize appears.</summary>
public sealed class RewardView : Component
{
    const string KeyPrefix = "gui.menu.pvp.main.rewardView.";
    const float SignY = 22, SignEndX = -138, TextX = -18, TextWidth = 270;

    const float TextScale = 1.3f;

    CanvasGroup group = null!;
    SceneObject sign = null!, star = null!, texts = null!, rewardContainer = null!;
    LeagueBadge badge = null!;
    TextV2 infoText = null!;
    RewardPanel rewardPanel = null!;

    /// <summary>The prize that is shown; null once it flies to the bars.</summary>
    QuestReward? rewardToAnimate;
    /// <summary>
    /// The fade-out begun by Close, kept so that Show can stop it.
    /// </summary>
    Tweener? fade;

    public event Action ButtonOkClicked = delegate { };

    public GreenButton ButtonOk { get; private set; } = null!;

    /// <summary>
    /// Turns false as soon as Close runs, while the view still fades for 0.3 seconds.
    /// </summary>
    public bool IsShown => rewardToAnimate != null;

    public static RewardView Add(SceneObject content)
    {
        var container = content.AddStretched("promotion").Object;
        var view = new RewardView { group = container.Add<CanvasGroup>() };
        container.AddFade();
        view.Build(container.AddSheet());
        container.Active = false;
        return container.Add(view);
    }

    void Build(SceneObject sheet)
    {
        // Rays, star and badge are children of this object, so one tween moves them aside together
        // while the star turns by itself.
        sign = sheet.AddRect("sign", TextAnchor.MiddleCenter, 0, SignY, 0, 0).Object;
        sign.Scale = new Vector2(1.25f);
        sign.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.MiddleCenter, 0, 0, size: 330);
        star = sign.AddIcon("league/star", TextAnchor.MiddleCenter, 0, 0, scale: 1.3f).Object;
        badge = LeagueBadge.Add(sign, TextAnchor.MiddleCenter, 0, 0, scale: 1.3f);

        texts = sheet.AddRect("texts", TextAnchor.MiddleCenter, 0, SignY, 0, 0).Object;
        texts.AddCaption(
            Texts.GetUpper(KeyPrefix + "congratulations"), TextAnchor.MiddleLeft, TextX, 72, TextWidth, size: 34, TextColorPalette.Title);
        // The sentence is scaled up by 1.3, so it gets a width of 270 / 1.3, about 208 units, to
        // fill 270 in the end.
        infoText = texts.AddSentence("", TextAnchor.UpperLeft, TextX, 48, TextWidth / TextScale);
        infoText.Object.Scale *= TextScale;

        rewardContainer = sheet.AddRect("prize", TextAnchor.MiddleCenter, TextX + TextWidth / 2, SignY - 46, 0, 0).Object;
        rewardPanel = RewardPanel.AddWithHeading(rewardContainer, Texts.Get("quest.reward"), TextAnchor.MiddleCenter, 0, 0, width: 200);

        ButtonOk = sheet.AddGreenButton(Texts.GetUpper("gui.btn.ok"), TextAnchor.LowerCenter, 0, 12, 140, 44, size: 20);
        ButtonOk.Clicked = Close;
    }

    /// <param name="questReward">already given; it flies to the bars when claimed</param>
    public void Show(QuestReward questReward, int league)
    {
        // A fade still running from the last Close would end by deactivating the view that is
        // being shown.
        TweenUtils.KillAndNull(ref fade);
        Object.Active = true;
        group.Opacity = 1;
        rewardToAnimate = questReward;

        infoText.Text = Texts.Format(KeyPrefix + (league == PVPManager.TotalLeaguesCount ? "infoTextMaxLeague" : "infoText"), league);
        badge.Show(league);
        rewardPanel.Set(questReward);

        SoundManager.TryPlayOn<SoundsMap>(it => it.PVPNextLeague());
        this.RunRoutineOnSceneObject(CoReveal());
    }

    /// <summary>
    /// Resets what the last run moved or uncovered, then plays the steps between timed waits. These
    /// add up to 0.3 + 0.1 + 0.6 + 1 + 0.5 = 2.5 seconds before the OK button appears. PVPMenu
    /// ignores the back key meanwhile.
    /// </summary>
    IEnumerator<float> CoReveal()
    {
        badge.Object.Active = false;
        texts.Active = false;
        rewardContainer.Active = false;
        ButtonOk.Object.Active = false;
        sign.Rect.AnchoredPosition = new Vector2(0, SignY);
        star.Scale = new Vector2(3);
        star.Angle = 0;

        star.TweenScale(0.85f, 0.3f).WithEase(Ease.InCubic);
        star.TweenAngle(-54, 0.3f).WithEase(Ease.InCubic);
        yield return Timing.WaitForSeconds(0.3f);

        badge.Object.Active = true;
        badge.Icon.Mix = Color.White;
        star.TweenScale(1, 0.2f).WithEase(Ease.OutCubic);
        yield return Timing.WaitForSeconds(0.1f);

        badge.Icon.Mix = Color.Clear;
        yield return Timing.WaitForSeconds(0.6f);

        texts.Active = true;
        texts.Rect.AnchoredPosition = new Vector2(500, SignY);
        texts.Rect.TweenAnchoredX(0, 0.5f).WithEase(Ease.OutBack);
        sign.Rect.TweenAnchoredX(SignEndX, 0.5f).WithEase(Ease.OutBack);
        star.TweenAngle(-126, 0.5f).WithEase(Ease.OutBack);
        Confetti.Burst(sign);
        yield return Timing.WaitForSeconds(1);

        rewardContainer.Active = true;
        rewardContainer.Scale = new Vector2(0.6f);
        rewardContainer.TweenScale(1, 0.25f).WithEase(Ease.OutBack);
        yield return Timing.WaitForSeconds(0.5f);

        ButtonOk.Object.Active = true;
    }

    /// <summary>Flies the prize to the bars and closes this view, if it is shown.</summary>
    public void Close()
    {
        // PVPMenu.Hide calls this even when no prize is shown. Without the check, ButtonOkClicked
        // would slide the room in then.
        if (rewardToAnimate is not { } reward)
            return;

        rewardToAnimate = null;
        rewardPanel.AnimateFlyingReward(reward);
        fade = group.TweenOpacity(0, 0.3f).OnComplete(() => Object.Active = false);
        ButtonOkClicked();
    }
}
