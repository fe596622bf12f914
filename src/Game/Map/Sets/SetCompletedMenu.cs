namespace Skelmoor;

/// <summary>Congratulates the player on earning all stars of a set, and opens the list of sets, where he can claim the reward.</summary>
public sealed class SetCompletedMenu : WindowMenu
{
    const int StarCount = 7;

    SceneObject stage = null!;
    TextV2 clearedText = null!, barText = null!;
    GreenButton buttonOk = null!;

    protected override void Build(SceneObject content)
    {
        var sheet = content.AddSheet();
        sheet.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.MiddleCenter, 0, 22, size: 330);
        stage = sheet.AddRect("stage", TextAnchor.MiddleCenter, 0, 22, 0, 0).Object;
        sheet.AddBanner(Texts.GetUpper("gui.menu.setcompleted.congratulations"), TextAnchor.UpperCenter, 0, -16, size: 24, height: 38);

        var bar = sheet.AddBar("star", "", TextAnchor.LowerCenter, 0, 98, 170, 19, size: 13).WithIcon("ui/star-full", scale: 0.9f);
        bar.Value = 1;
        barText = bar.Label;
        clearedText = sheet.AddCaption("", TextAnchor.LowerCenter, 0, 80, maxWidth: 400, size: 15);
        buttonOk = sheet.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, 14, 164, 48);
        buttonOk.Clicked = Continue;
    }

    public override void Show()
    {
        base.Show();

        int set = SetManager.Instance.ActiveSet;
        SetManager.Instance.MarkSetCompletedMenuAsShowed(set);
        barText.Text = $"{MissionsStorage.Instance.GetEarnedStars(set)}/{MissionsStorage.GetMaxStars(set)}";
        clearedText.Text = Texts.Format("gui.menu.setcompleted.locationcleared", set);
        SoundManager.TryPlayOn<SoundsMap>(it => it.GainRankOrUnit());
        stage.DestroyChildren();

        var picture = stage.AddFittedImage(RewardResources.GetSetBackground(set), TextAnchor.MiddleCenter, 0, 8, size: 170);
        picture.Rect.TweenAnchoredY(12, 1.6f).WithEase(Ease.InOutQuad).WithYoyo();

        for (int i = 0; i < StarCount; i++)
            AddStar(i);
    }

    /// <summary>Adds a star to the arch above the picture. The stars land one after the other.</summary>
    void AddStar(int number)
    {
        // -1 at the left end of the arch, 1 at the right one, which are 1.75 radians from its top
        float side = number * 2f / (StarCount - 1) - 1;
        var (offsetX, up) = MathF.SinCos(side * 1.75f);
        float scale = 1.15f - 0.3f * MathF.Abs(side);
        var star = stage.AddStar(isWon: true, TextAnchor.MiddleCenter, offsetX * 124, up * 82 - 4, scale).Object;
        star.Angle = -30 * side;
        star.Scale = Vector2.Zero;
        star.TweenScale(1, 0.4f).WithEase(Ease.OutBack, overshoot: 3).WithDelay(0.3f + 0.11f * number)
            .OnStart(() => SoundManager.TryPlayOn<SoundsCommon>(it => it.RewardGained()));
    }

    public override void Focus() => EventSystem.Select(buttonOk.Object);

    void Continue()
    {
        MenuManager.Instance.EnqueuePresent<SetSelectMenu_v2>(menu => menu.Init());
        RaiseMenuClosed();
    }
}
