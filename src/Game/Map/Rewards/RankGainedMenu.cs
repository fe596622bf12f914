using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Shows the next rank with an unclaimed reward: badge, text, reward and new units appear one after the other, and OK gives the reward.
/// </summary>
public sealed class RankGainedMenu : WindowMenu, IRevealingScreen
{
    const float PanelHeight = 92, TrayWidth = 64, TileWidth = 58;

    SceneObject star = null!, textPanel = null!, panels = null!;
    Image badge = null!;
    TextV2 rankNumber = null!, desc = null!;
    GreenButton buttonOk = null!;
    RewardPanel rewardPanel = null!;
    QuestReward questReward = null!;

    public override MenuManager.Bar RequiredFrontBars =>
        MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar | MenuManager.Bar.RankBar;

    public bool CanContinue => buttonOk.Object.Active;

    /// <summary>OK, once everything is shown. Another screen may be in front by then, and must keep the keyboard focus.</summary>
    public override SceneObject? MainButton => CanContinue ? buttonOk.Object : null;

    protected override void Build(SceneObject content)
    {
        var sheet = content.AddSheet();
        star = sheet.AddRect("star", TextAnchor.UpperCenter, 0, -86, 0, 0).Object;
        star.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Magenta), TextAnchor.MiddleCenter, 0, 0, size: 260);
        badge = star.AddIcon("ui/badge-rank", TextAnchor.MiddleCenter, 0, 0, scale: 2.5f);
        rankNumber = star.AddCaption("", TextAnchor.MiddleCenter, 0, 1, maxWidth: 46, size: 36);
        star.AddRect("sparkles", TextAnchor.MiddleCenter, 0, 0, 170, 130).Object.Add<StarParticles>();

        textPanel = sheet.AddRect("words", TextAnchor.UpperCenter, 0, -142, 0, 0).Object;
        textPanel.AddBanner(Texts.GetUpper("gui.menu.gainrank.newRank"), TextAnchor.MiddleCenter, 0, 0, size: 20);
        textPanel.AddCaption(Texts.Get("gui.menu.gainrank.congratulations"), TextAnchor.MiddleCenter, 0, -27, maxWidth: 400, size: 15);
        desc = textPanel.AddSentence("", TextAnchor.MiddleCenter, 0, -43, paletteIndex: TextColorPalette.Note);

        panels = sheet.AddRect("panels", TextAnchor.LowerCenter, 0, 64 + PanelHeight / 2, 0, 0).Object;
        buttonOk = sheet.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, 10, 164, 48);
        buttonOk.RequireGlow = true;
        buttonOk.Clicked = TakeReward;
    }

    public override void Show()
    {
        base.Show();
        int rank = RankStorage.Instance.LevelToTakeReward;
        questReward = RankStorage.Instance.Reward;
        rankNumber.Text = $"{rank}";
        desc.Text = Texts.Format("gui.menu.gainrank.desc", rank);
        FillPanels([.. UnitsManager.Instance.GetUnitsUnlockedAtPlayerRank(rank)]);
        this.RunRoutineOnSceneObject(CoReveal());
    }

    /// <summary>Claims the reward like the button, because the player can't leave without it.</summary>
    public override void OnBackKeyPressed()
    {
        if (buttonOk.IsActiveInScene && !Locked)
            TakeReward();
    }

    void FillPanels(CreatureType[] units)
    {
        panels.DestroyChildren();

        int rewardCount = Game.RewardResources.GetRewards(questReward, hideResolved: true).Count;
        // the panel shows all random items in one tray
        int trayCount = rewardCount - Math.Max(0, questReward.TotalRandomItems - 1);
        float rewardWidth = trayCount * TrayWidth + 16;
        float unitsWidth = units.Length == 0 ? 0 : Math.Max(140, units.Length * TileWidth + 22);

        var rewards = AddPanel("quest.reward", -unitsWidth / 2, rewardWidth);
        rewardPanel = rewards.AddRect("rewards", TextAnchor.MiddleCenter, 0, -6, 0, 0).Object.Add<RewardPanel>();
        rewardPanel.SetAndExplain(questReward);

        if (units.Length == 0)
            return;

        // narrower, to leave a gap between the two panels
        var row = AddPanel("gui.menu.gainrank.newunits", rewardWidth / 2, unitsWidth - 6);
        foreach (var (i, unit) in units.Index())
        {
            var skinnedUnit = new SkinnedCreature(unit, UnitSkinsManager.Instance.GetCurrentSkin(unit));
            float indexFromMiddle = i - (units.Length - 1) / 2f;
            Portrait.AddTile(row, skinnedUnit, TextAnchor.MiddleCenter, indexFromMiddle * TileWidth, -9);
        }
    }

    SceneObject AddPanel(string titleKey, float x, float width)
    {
        var panel = panels.AddRaisedPanel(TextAnchor.MiddleCenter, x, 0, width, PanelHeight);
        panel.AddCaption(Texts.GetUpper(titleKey), TextAnchor.UpperCenter, 0, -11, width - 16, size: 10, TextColorPalette.Title);
        return panel;
    }

    IEnumerator<float> CoReveal()
    {
        foreach (var part in (SceneObject[])[buttonOk.Object, panels, textPanel, rankNumber.Object, star])
            part.Active = false;

        SoundManager.TryPlayOn<SoundsMap>(it => it.GainRankOrUnit());
        yield return Timing.WaitForSeconds(0.1f);

        star.Active = true;
        star.Scale = new Vector2(2);
        new Sequence().Append(star.TweenScale(0.5f, 0.1f)).Append(star.TweenScale(1, 0.1f));
        yield return Timing.WaitForSeconds(0.2f);

        rankNumber.Object.Active = true;
        // a white flash
        badge.Mix = Color.White;
        yield return Timing.WaitForSeconds(0.1f);
        badge.Mix = Color.Clear;
        yield return Timing.WaitForSeconds(0.4f);

        Pop(textPanel);
        yield return Timing.WaitForSeconds(0.5f);

        Pop(panels);
        yield return Timing.WaitForSeconds(0.5f);

        Pop(buttonOk.Object);
        IgnoreEarlyInput();
    }

    static void Pop(SceneObject part)
    {
        part.Active = true;
        part.Scale = new Vector2(0.8f);
        part.TweenScale(1, 0.3f).WithEase(Ease.OutBack, overshoot: 3);
    }

    void TakeReward()
    {
        RankStorage.Instance.TakeReward();
        questReward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        rewardPanel.AnimateFlyingReward(questReward);
        RaiseMenuClosed();
    }
}
