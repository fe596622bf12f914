namespace Skelmoor;

/// <summary>The product on the left; its contents or use on the right, with the price below.</summary>
public sealed partial class BuyMenu
{
    const float Width = 392, Height = 188, Border = 14, Top = 22, PictureWidth = 146, ColumnWidth = 210;
    const int BoxInfoWidth = 250;

    Caption textTitle = null!;
    SceneObject stage = null!, contents = null!;
    TextV2 textDescription = null!;
    RewardPanel rewardPanel = null!;
    InfoToggle toggleInfo = null!;
    GreenButton buttonBuy = null!;
    BalloonMessage? boxBalloon;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 4, Width, Height);
        window.Add(new Button { Clicked = CloseBalloons, IsSkippedByKeys = true });

        var panel = window.AddRaisedPanel(TextAnchor.UpperLeft, Border, -Top, PictureWidth, Height - Top - Border - 3);
        stage = panel.AddStretched("stage", new Padding(3, 3, 3, 5)).Object;
        stage.Add<ClipRect>();
        toggleInfo = InfoToggle.AddRoundButton(panel, TextAnchor.UpperRight, -5, -5);
        toggleInfo.RequestCloseBalloons += CloseBalloons;

        var tray = window.AddSunkenPanel(TextAnchor.UpperRight, -Border, -Top, ColumnWidth, 93);
        textDescription = tray.AddSentence("", TextAnchor.MiddleLeft, 14, 0, ColumnWidth - 28, TextColorPalette.Sentence);

        contents = tray.AddStretched("contents").Object;
        contents.AddCaption(Texts.GetUpper("contains"), TextAnchor.UpperCenter, 0, -11, maxWidth: 120, size: 11, TextColorPalette.Title);
        rewardPanel = contents.AddRect("goods", TextAnchor.MiddleCenter, 0, -7, 0, 0).Object.Add<RewardPanel>();
        rewardPanel.ToggleInfoClicked += ToggleBoxBalloon;

        buttonBuy = window.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.LowerRight, -Border, Border + 3, ColumnWidth, 50);
        buttonBuy.RequireGlow = true;
        buttonBuy.Clicked = OnBuyClicked;

        textTitle = window.AddTitle("", width: 220);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void ShowCost(QuestReward cost) => buttonBuy.ShowPrice(cost.CurrencyType, cost.CurrencyAmount);

    void ShowSingle(string title, QuestReward reward, string description)
    {
        stage.DestroyChildren();

        if (reward.UnitSkins.Count == 1)
        {
            var (unit, skins) = reward.UnitSkins.First();
            ShowSkin(unit, skins[0]);
        }
        else
        {
            SingleQuestReward.Add(stage, TextAnchor.MiddleCenter, 0, 0).Init(reward, showTopTitle: false);
        }

        textTitle.Text = title.ToLocalUpper();
        textDescription.Text = description;
        toggleInfo.Object.Active = false;
        contents.Active = false;
    }

    /// <summary>Shows the person in the new skin, with a smaller one in the default skin.</summary>
    void ShowSkin(CreatureType unit, int skin)
    {
        stage.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.MiddleCenter, 14, 0, size: 190);
        UnitAnimatedImage.Add(stage, TextAnchor.LowerCenter, -44, feetY: 28, scale: 1.1f).SetUnit(new SkinnedCreature(unit, Skin: 0));
        UnitAnimatedImage.Add(stage, TextAnchor.LowerCenter, 18, feetY: 12, scale: 2.1f).SetUnit(new SkinnedCreature(unit, skin));
    }

    /// <summary>Lists the contents of a bundle or a box. People are only shown in the picture.</summary>
    void ShowBundle(string title, QuestReward reward, string? info)
    {
        var extras = reward.IsOneShopBox() ? Shop.Instance.GetBoxRewardsAsQuestReward(reward.OneShopBoxBoxType) : reward.Clone();
        extras.Units.Clear();
        extras.UnitSkins.Clear();
        rewardPanel.Set(extras, showInfoButton: reward.IsOneShopBox());
        textTitle.Text = title.ToLocalUpper();
        contents.Active = !extras.IsEmpty;
        textDescription.Text = "";
        toggleInfo.Object.Active = false;

        // The contents take the place of the text, which then moves to the balloon of the info button.
        if (extras.IsEmpty)
            textDescription.Text = info ?? "";
        else if (info != null)
            toggleInfo.SetupRoundButton(info, Object);
    }

    /// <param name="people">the people in the product, who are shown instead of a sprite</param>
    /// <param name="sprite">null if there are people</param>
    void ShowPicture(List<CreatureType> people, Sprite? sprite, Sprite? light, bool hasSparkles)
    {
        stage.DestroyChildren();
        stage.AddRays(light, TextAnchor.MiddleCenter, 0, 0, size: 190);

        var container = stage.AddRect("picture", TextAnchor.MiddleCenter, 0, 0, 70, 70).Object;
        float scale = people.Count > 1 ? 1.15f : 1.7f;
        foreach (var (i, unit) in people.Index())
        {
            float x = (i - (people.Count - 1) / 2f) * 64;
            Portrait.AddTile(container, new SkinnedCreature(unit, Skin: 0), TextAnchor.MiddleCenter, x, 0, scale);
        }

        if (people.Count == 0)
            container.AddFittedImage(sprite, TextAnchor.MiddleCenter, 0, 0, Math.Clamp(sprite!.Size.X * 1.6f, 72, 104));
        if (hasSparkles)
            container.Add(new StarParticles { Size = 0.5f });
    }

    void ToggleBoxBalloon(Toggle toggle)
    {
        bool isOn = toggle.IsOn;
        CloseBalloons();
        if (!isOn)
            return;

        // Closing an old balloon of this toggle switches the toggle off.
        toggle.SetIsOnWithoutNotify(true);

        var box = product!.Reward.OneShopBoxBoxType;
        var chances = PackRewardsGenerator.GetRewardsChances(Shop.Instance.GetBoxRewards(box).Data)
            .Select(chance => chance.ToString("0.0", LocalizationManager.Instance.Culture));
        boxBalloon = BalloonMessageManager.SpawnBalloon(
            Texts.Format("shop.boxInfo." + box, [.. chances]), toggle.Object, Object, Corners.CornerType.Bottom,
            closeOnClick: true, overlap: 3, closeOnScroll: false);
        boxBalloon.SetMaxWidth(BoxInfoWidth);
        boxBalloon.Closed += () => toggle.SetIsOnWithoutNotify(false);
    }

    void CloseBalloons()
    {
        toggleInfo.CloseBalloonInfoMessage();
        boxBalloon?.Close();
        boxBalloon = null;
    }
}
