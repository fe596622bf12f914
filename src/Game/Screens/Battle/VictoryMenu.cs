using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The battle is won: the stars land one by one, the reward counts up, and one button leads home. Nothing is given here; the map does
/// that when the bus is back.
/// </summary>
public sealed partial class VictoryMenu : CommonMenu
{
    /// <summary>Seconds in which the road grows dark.</summary>
    const float FadeSeconds = 0.6f;

    readonly GameController battle = GameController.Instance;
    readonly ShakeAnimation shakeAnimation = new();
    int starCount;
    QuestReward? currentReward;

    protected override void OnCreate()
    {
        base.OnCreate();
        Build();
        buttonOk.Clicked = OnButtonOkClicked;
    }

    public void Init() => starCount = battle.Stars;

    public override void Show()
    {
        if (currentReward != null)
            throw new InvalidOperationException("A victory is shown once.");
        ShowTime = FadeSeconds;
        base.Show();
        var mission = GameController.Settings.Mission!;
        currentReward = MissionsStorage.Instance.GetOwedReward(mission);
        textSafe.Text = mission.IsBusDamageGuaranteed ? Localize("gui.menu.victory.boss") : DescribeBus();
        rewardPanel.Set(currentReward);
        HideElements();
        this.RunRoutineOnSceneObject(CoAnimations());
    }

    public override void Hide()
    {
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }

    /// <summary>There is one way on.</summary>
    public override void OnBackKeyPressed() { }

    string DescribeBus()
    {
        int percent = (int)battle.HumanBase!.HealthPoints.CurrentInPercent;
        return percent == 100 ? Localize("gui.menu.victory.whole") : string.Format(Localize("gui.menu.victory.save"), percent);
    }

    IEnumerator<float> CoAnimations()
    {
        fade.TweenAlpha(Colors.FadeBlack.A, ShowTime);
        light.TweenOpacity(1, ShowTime);
        yield return Timing.WaitForSeconds(0.8f);
        for (int i = 0; i < starCount; i++)
        {
            var landing = LetStarFall(stars[i]);
            yield return Timing.WaitForSeconds(0.1f);
            SoundManager.TryPlayOn<SoundsBattle>(static it => it.Star());
            yield return Timing.WaitForSeconds(0.1f);
            landing.Kill(complete: true);
            OnStarLanded(stars[i]);
            yield return Timing.WaitForSeconds(0.2f);
        }
        yield return Timing.WaitForSeconds(0.4f);
        panelReward.TweenOpacity(1, 0.2f);
        rewardPanel.AnimateNumbers(() => Timing.CallDelayed(0.5f, ShowButton, Object));
    }

    void OnStarLanded(Image star)
    {
        shakeAnimation.Shake(content, default, loops: 1);
        battle.BattleEffects.Shaker?.ShakeOnBulletShot();
        Sparkle(star);
    }

    void OnButtonOkClicked()
    {
        Lock();
        battle.ExitFromBattle();
    }
}
