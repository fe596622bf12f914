using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>The offer to fill up rage, opened by a tap on the rage bar. In the offer, the key T plays the advert.</summary>
public sealed class RageOfferTests : BottomRowTest
{
    static MoneyManager Money => MoneyManager.Instance;

    /// <summary>Begins a battle with the offer available from the start.</summary>
    void BeginWithOffer()
    {
        // rage is sold from the final wave on, which now comes after a second
        SettingsFile.Set("publisher.parameters", """{"missionTime": 1}""");
        BeginWithCards(final: "1 z_naked");
    }

    void TapBar()
    {
        Tap(MiddleOf(Hud.Canvas.GetInChildren<RageBar>().Single()));
        Hand.Wait(20);
    }

    /// <summary>Filling up costs 3.</summary>
    [Theory]
    [InlineData("pay", 4, true, 1)]
    [InlineData("pay twice", 7, true, 4)]
    [InlineData("pay", 2, false, 2)]
    [InlineData("advert", 4, true, 4)]
    [InlineData("advert, enter", 4, true, 4)]
    [InlineData("advert, escape", 4, false, 4)]
    [InlineData("escape", 4, false, 4, true)]
    public void Rage_is_filled_for_premium_currency_or_a_complete_advert_and_declining_costs_nothing(
        string how, int prem, bool isFilled, int premLeft, bool isDeclined = false)
    {
        BeginWithOffer();
        Money.CleanupBeforeOnLoad();
        Money.AddCurrency(InGameCurrencies.Prem, prem);
        TapBar();

        var offer = Assert.IsType<RageSure>(MenuManager.Instance.CurrentMenu);
        var payButton = MiddleOf(offer.Object.GetInChildren<GreenButton>().Single(it => it.CostNameplate != null));

        if (how.Contains("pay"))
            Tap(payButton);
        if (how.Contains("twice"))
            Tap(payButton);
        if (how.Contains("advert"))
            Press(Key.T, frames: 10);
        if (how.Contains("enter"))
            Press(Key.Enter);
        if (how.Contains("escape"))
            Press(Key.Escape);

        Seconds(AdvertCard.Seconds + 3);

        Assert.Equal(isFilled ? 100 : 50, Water.Rage.Resource);
        Assert.Equal(premLeft, Money.Prem);
        Assert.Equal(!isFilled && !isDeclined, Battle.IsBattlePaused);
        Assert.Equal(isFilled || isDeclined, MenuManager.Instance.AllMenusAreClosedAndNotBusy);
    }

    [Theory]
    [InlineData("pay")]
    [InlineData("advert")]
    public void Rage_is_sold_once_in_a_battle(string how)
    {
        BeginWithOffer();
        Money.CleanupBeforeOnLoad();
        Money.AddCurrency(InGameCurrencies.Prem, 2 * RageBar.PremPrice);
        TapBar();
        Press(how == "pay" ? Key.Enter : Key.T, frames: 10);
        Seconds(AdvertCard.Seconds + 3);
        Assert.Equal(WaterManager.MaxRage, Water.Rage.Resource);

        Water.Rage.Resource = 50;
        TapBar();
        Press(Key.T, frames: 10);
        Assert.True(MenuManager.Instance.AllMenusAreClosedAndNotBusy);

        int premLeft = how == "pay" ? RageBar.PremPrice : 2 * RageBar.PremPrice;
        Assert.Equal((50, premLeft), (Water.Rage.Resource, Money.Prem));
    }

    [Fact]
    public void A_double_press_of_T_opens_the_offer_but_plays_no_advert()
    {
        BeginWithOffer();
        Press(Key.T);
        Frames(8);
        Press(Key.T);
        Assert.IsType<RageSure>(MenuManager.Instance.CurrentMenu);
        Assert.False(MenuManager.IsAdvertOpen);
    }

    [Fact]
    public void Before_the_final_wave_no_rage_is_sold_and_a_tap_shows_when_it_will_be()
    {
        BeginWithCards(final: "1 z_naked");
        TapBar();
        Assert.False(Battle.IsBattlePaused);
        Assert.Contains(Hud.Canvas.GetInChildren<WarningMessage>(), it => it.Message.Text.Contains("2m"));

        // the message would cover the pause screen's buttons
        Press(Key.Escape);
        Assert.IsType<PauseMenu>(MenuManager.Instance.CurrentMenu);
        Assert.Empty(Hud.Canvas.GetInChildren<WarningMessage>());
    }

    [Fact]
    public void While_the_battle_stands_still_between_two_waves_nothing_counts_down_to_the_offer()
    {
        BeginWithCards(final: "1 z_naked");
        Battle.BattleSpeed = 0;
        TapBar();
        Assert.Empty(Hud.Canvas.GetInChildren<WarningMessage>());
        Assert.Empty(Hud.Canvas.GetInChildren<RageBar>().Single().Object.GetInChildren<GreenButton>());
    }

    [Theory]
    [InlineData(UnitTeam.Left)]
    [InlineData(UnitTeam.Right)]
    public void After_a_battle_is_decided_no_rage_is_offered_or_announced(UnitTeam loser)
    {
        BeginWithCards(final: "1 z_naked");
        var loserBase = Battle.GetTeam(loser).Base!;
        AttackManager.DoAttackPastShield(loserBase, loserBase, 99_999, DamageType.Melee, dmgDirX: 1);
        Press(Key.T);
        Assert.Empty(Hud.Canvas.GetInChildren<WarningMessage>());
        Assert.Empty(Hud.Canvas.GetInChildren<RageBar>().Single().Object.GetInChildren<GreenButton>());
    }

    [Fact]
    public void An_open_offer_takes_no_payment_if_the_event_closes_and_ends_the_battle()
    {
        BeginWithOffer();
        Money.CleanupBeforeOnLoad();
        Money.AddCurrency(InGameCurrencies.Prem, RageBar.PremPrice);
        TapBar();
        Battle.End(GameController.BattleStateEnum.RightTeamWon);
        Press(Key.Enter, frames: 10);
        Assert.Equal(RageBar.PremPrice, Money.Prem);
    }

    [Fact]
    public void No_rage_is_offered_while_it_is_full_or_the_minigun_fires()
    {
        BeginWithOffer();
        Water.Rage.Resource = WaterManager.MaxRage;
        TapBar();
        Assert.False(Battle.IsBattlePaused);

        Hud.UnitsPanel.MinigunButton.Tap();
        Seconds(3);
        Assert.InRange(Water.Rage.Resource, 1, 99);
        TapBar();
        Assert.False(Battle.IsBattlePaused);
    }

    [Fact]
    public void The_pause_is_invisible_while_the_offer_covers_it_and_visible_the_next_time()
    {
        BeginWithOffer();
        TapBar();
        Assert.False(MenuManager.Instance.GetMenu<PauseMenu>().IsRendering);
        Press(Key.Escape);
        Seconds(1);
        Press(Key.Escape);
        Assert.True(Assert.IsType<PauseMenu>(MenuManager.Instance.CurrentMenu).IsRendering);
    }
}
