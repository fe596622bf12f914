using Element = Skelmoor.SingleQuestReward.Element;
using Resource = Skelmoor.RewardPanel.Resource;

namespace Skelmoor.Tests;

/// <summary>The panel with the parts of a reward, the card that shows a single one, and the button that claims them.</summary>
public sealed class RewardPanelTests : EngineTest
{
    readonly SceneObject canvas;
    readonly RewardPanel panel;

    public RewardPanelTests()
    {
        FreshStart.LoadContent();
        canvas = new SceneObject("canvas");
        canvas.Add(new Canvas { Camera = new SceneObject("camera").Add<Camera>() });
        panel = canvas.AddRect("panel", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object.Add<RewardPanel>();
    }

    string VisibleCounters => string.Join(", ", Enum.GetValues<Resource>().SkipLast(1)
        .Where(it => panel.GetTextForResource(it).IsActiveInScene).Select(it => $"{it} {panel.GetTextForResource(it).Text}"));

    float GetX(Resource resource) => panel.GetTextForResource(resource).Object.Parent.Position.X;

    [Theory]
    [InlineData("Coins 1500;RandomItems 2;paint blue;unit h_cop", "Coins +1 500, Boxes +3, Default ", true)]
    [InlineData("buff EnergyDrink 3;RandomBuffs 2;Spins 4;stamina 5", "Stamina +5, Buffs +5", false)]
    [InlineData("legbox 2;Pumpkin 7;item_bread 2;carpart_Pipe1", "LegBox +2, Boxes +3, SeasonalEventCurrency +7", true)]
    [InlineData("XmasGifts 2", "Default 2", false)]
    public void A_reward_replaces_the_counters_of_the_previous_one(string bundle, string shown, bool hasInfo)
    {
        panel.Set(QuestReward.Parse("xp 9;item_stew 1;Feature.PVP"), showInfoButton: true);
        panel.Set(QuestReward.Parse(bundle), showInfoButton: true, showPlusSign: true);
        Assert.Equal((shown, hasInfo), (VisibleCounters, panel.ToggleInfo.IsActiveInScene));
    }

    [Fact]
    public void A_portrait_is_shown_until_the_panel_is_filled_again()
    {
        panel.Set(QuestReward.Parse("Prem 5;unit h_cop"));
        Assert.Equal(CreatureType.h_cop, Assert.Single(canvas.GetInChildren<Portrait>()).Unit.CreatureType);
        panel.Set(QuestReward.Parse("Prem 5;XmasGifts 1"));
        Frames(1);
        Assert.Empty(canvas.GetInChildren<Portrait>());
    }

    [Fact]
    public void A_random_amount_is_rejected_and_a_price_of_0_can_be_shown()
    {
        Assert.Throws<NotSupportedException>(() => panel.Set(QuestReward.Parse("Coins 1-5")));
        panel.DisplayZeroForCurrency(InGameCurrencies.Prem, display: true);
        panel.Reset();
        Assert.Equal("Prem 0", VisibleCounters);
    }

    [Fact]
    public void Counters_appear_one_by_one_in_their_final_positions_and_never_show_0()
    {
        int calls = 0;
        panel.Set(QuestReward.Parse("Coins 50;xp 10"));
        Frames(1);

        float place = GetX(Resource.Coins);
        panel.AnimateNumbers(() => calls++);
        Assert.Equal("Coins 1", VisibleCounters);
        Frames(30);

        // ignored, because the first animation is still running
        panel.AnimateNumbers(() => calls += 100);
        Assert.Equal(("Coins 50", place, 0), (VisibleCounters, GetX(Resource.Coins), calls));
        Frames(15);
        Assert.Equal(1, calls);
        Frames(60);
        Assert.Equal(("Coins 50, XP 10", 1), (VisibleCounters, calls));
    }

    [Fact]
    public void A_counter_added_after_the_animation_gets_its_own_position()
    {
        panel.Set(QuestReward.Parse("Coins 50"));
        panel.AnimateNumbers(lastItemAppearedCallback: null);
        Frames(60);
        panel.AddResource(Resource.Coins, 5);
        panel.AddResource(Resource.Prem, 3);
        Frames(30);
        Assert.Equal("Coins 55, Prem 3", VisibleCounters);
        Assert.InRange(GetX(Resource.Prem) - GetX(Resource.Coins), 55, 70);
    }

    [Fact]
    public void A_reused_card_keeps_nothing_of_the_previous_reward()
    {
        var card = SingleQuestReward.Add(canvas, TextAnchor.MiddleCenter, 0, 0);
        card.Init(QuestReward.Parse("legbox 1"));

        var stars = Assert.Single(card.Object.GetInChildren<StarParticles>());
        card.AppearAnimation();
        Frames(3);

        card.Init(QuestReward.Parse("Prem 5"), showTopTitle: false, isFree: true);
        Assert.Equal(["5"], card.Object.GetInChildren<TextV2>().Select(it => it.Text));
        Assert.Equal("lights/Yellow", card.UI.GetElement<Image>(Element.itemLight)!.Sprite!.Name);
        Assert.False(stars.IsActiveInScene);

        card.Init(QuestReward.Parse("legbox 1"));
        Assert.Same(stars, Assert.Single(card.Object.GetInChildren<StarParticles>()));
        card.AppearAnimation();
        Frames(5);
        card.AppearAnimation();

        var icon = card.UI.GetElement<Rect>(Element.itemIconRect)!;
        // a repeated animation begins at its start again
        Assert.Equal(12, icon.AnchoredPosition.Y);
        Frames(70);
        Assert.Equal(0, icon.AnchoredPosition.Y);
    }

    [Fact]
    public void A_claim_button_restores_its_default_text_when_shown_again()
    {
        LocalizationManager.Instance.Apply(Assets.ReadBytes("texts/localization.json"), Language.English);
        var button = ClaimButton.Add(canvas, TextAnchor.MiddleCenter, 0, 0, 100, 40);
        button.Object.Require<ClaimButton>().SetText("gui.btn.open");
        Assert.Equal("Open", button.Text.Text);
        button.Object.Active = false;
        button.Object.Active = true;
        Assert.Equal("Collect", button.Text.Text);
    }
}
