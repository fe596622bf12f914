using Bar = Skelmoor.MenuManager.Bar;

namespace Skelmoor.Tests;

public sealed class BarTests() : HudTest(new HintScreen(), new HighPriorityScreen(), new FuelScreen())
{
    sealed class HintScreen : WindowMenu
    {
        public override Bar RequiredFrontBars => Bar.LeavePreviousBars;

        protected override void Build(SceneObject content) { }
    }

    [HighPriorityMenu]
    sealed class HighPriorityScreen : WindowMenu
    {
        protected override void Build(SceneObject content) { }
    }

    sealed class FuelScreen : WindowMenu
    {
        public override Bar RequiredFrontBars => Bar.FuelBar;

        protected override void Build(SceneObject content) { }
    }

    FuelBar StaminaBar => Menus.StaminaBar!;
    CurrencyBar CoinsBar => Menus.CoinsBar!;
    PlayerRank RankBar => Menus.RankBar!;

    static FillBar GetFillBar(Component bar) => bar.Object.GetInChildren<FillBar>()[0];

    [Fact]
    public void The_bars_that_a_screen_needs_are_in_front_until_it_closes_and_a_hint_leaves_them_there()
    {
        Bar[] GetBarsInFront() => [.. new[] { Bar.RankBar, Bar.CoinsBar, Bar.FuelBar, Bar.StarBar }.Where(Menus.IsBarInFront)];

        var fuelMenu = Menus.Present<BuyFuelMenu>()!;
        var hint = Menus.Present<HintScreen>()!;
        Menus.Present<HighPriorityScreen>(options: MenuManager.PresentMenuOptions.HighPriority)!.RaiseMenuClosed();
        Assert.Equal([Bar.CoinsBar, Bar.FuelBar], GetBarsInFront());
        hint.RaiseMenuClosed();
        Frames(12);
        fuelMenu.RaiseMenuClosed();
        Frames(12);
        Assert.Empty(GetBarsInFront());
        Assert.Throws<InvalidOperationException>(() => Menus.ShowBar(Bar.CoinsBar | Bar.FuelBar));
    }

    [Fact]
    public void While_the_interface_is_locked_only_its_screens_take_taps()
    {
        Menus.SetHudExceptMenusLocked(true);
        Tap(StaminaBar);
        Assert.Null(Menus.CurrentMenu);

        var fuelMenu = Menus.Present<BuyFuelMenu>()!;
        Frames(40);
        Tap(fuelMenu.ButtonClose!);
        Frames(12);
        Assert.Null(Menus.CurrentMenu);
        Assert.True(Menus.IsHudLocked);
        Menus.SetHudExceptMenusLocked(false);
        Tap(StaminaBar);
        Assert.Same(fuelMenu, Menus.CurrentMenu);
    }

    [Fact]
    public void Bars_in_front_of_a_screen_take_no_taps_while_it_is_locked()
    {
        var screen = Menus.Present<FuelScreen>()!;
        Frames(40);
        screen.Lock();
        Tap(StaminaBar);
        Assert.Same(screen, Menus.CurrentMenu);
        screen.Unlock();
        Tap(StaminaBar);
        Assert.IsType<BuyFuelMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void The_coins_bar_counts_coins_as_they_arrive_and_shows_a_number_only_for_losses()
    {
        var bar = CoinsBar;

        // all of these coins fly to the bar, and one has arrived
        Wallet.AddCurrencyToStash(InGameCurrencies.Coins, 12_500_000);
        Wallet.AddCurrencyFromStash(InGameCurrencies.Coins, 1);
        Assert.Equal(["101"], Read(bar));
        Wallet.RemoveCurrency(InGameCurrencies.Coins, 30);
        Assert.Equal(["101", "-30"], Read(bar));
        Frames(45);
        Assert.Equal(["71"], Read(bar));
        Wallet.AddCurrencyFromStash(InGameCurrencies.Coins, 12_499_999);
        Frames(31);

        // the bar has no room for a larger number
        Assert.Equal(["9 999 999"], Read(bar));
    }

    [Fact]
    public void A_gift_that_is_spent_before_it_has_arrived_leaves_the_bars_at_0()
    {
        Wallet.AddCurrencyToStash(InGameCurrencies.Coins, 50);
        Wallet.RemoveCurrency(InGameCurrencies.Coins, 130);
        Tank.AddToStash(10);
        Tank.Remove(125);
        Seconds(2);
        Assert.Equal(("0", "0/120"), (Read(CoinsBar)[0], Read(StaminaBar)[0]));
    }

    [Fact]
    public void The_fuel_bar_and_its_countdown_are_updated_during_a_pause_too()
    {
        var bar = StaminaBar;
        Assert.Equal(["120/120"], Read(bar));
        Clock.Scale = 0;
        Tank.Remove(30);
        Frames(60);
        Assert.Equal(["90/120", "+1: 3m 0s"], Read(bar));
        // the flash of the change is over
        Assert.Equal((0.75f, 0), (GetFillBar(bar).Value, GetFillBar(bar).Fill.Mix.A));
        Date += TimeSpan.FromSeconds(70);
        Frames(61);
        Assert.Equal(["90/120", "+1: 1m 50s"], Read(bar));

        // No countdown runs for fuel that is still flying to the bar.
        Tank.AddToStash(30);
        Frames(61);
        Assert.Equal(["90/120"], Read(bar));
    }

    [Fact]
    public void The_fuel_timer_ticks_once_a_second_however_many_bars_there_are()
    {
        int ticks = 0;

        void Count() => ticks++;

        // replace the map's own bar by two
        StaminaBar.Object.Destroy();
        Frames(1);

        FuelBar[] bars = [FuelBar.Add(Canvas), FuelBar.Add(Canvas)];
        FuelBar.OnTimerUpdate += Count;
        Frames(190);
        Array.ForEach(bars, bar => bar.Object.Destroy());
        Frames(120);
        FuelBar.OnTimerUpdate -= Count;
        Assert.Equal(3, ticks);
    }

    [Fact]
    public void The_rank_bar_fills_up_completely_before_it_shows_the_new_rank()
    {
        var ranks = RankStorage.Instance;
        var fill = GetFillBar(RankBar);
        int requiredXP = ranks.RequiredXP;

        // the badge hides the first fifth of the bar
        Assert.Equal(0.2f, fill.Value);
        ranks.AddXP(requiredXP / 2);
        Frames(15);
        Assert.Equal(0.6f, fill.Value, tolerance: 0.02f);

        ranks.AddXP(requiredXP - ranks.XP);
        var shares = Enumerable.Range(0, 15).Select(_ =>
        {
            Frames(1);
            return fill.Value;
        }).ToList();
        Assert.Contains(shares, share => share > 0.9f);

        // it doesn't shrink, but starts again
        Assert.DoesNotContain(shares, share => share is > 0.21f and < 0.55f);
        Assert.Equal(0.2f, shares[^1]);
        Assert.Equal([$"0/{ranks.RequiredXP - requiredXP}", "2"], Read(RankBar));
    }

    [Fact]
    public void A_tapped_bar_reports_its_currency_and_keeps_its_icon()
    {
        List<InGameCurrencies> clickedCurrencies = [];
        Menus.CurrencyBarClicked = clickedCurrencies.Add;
        Tap(CoinsBar);
        Tap(CoinsBar);
        Frames(20);
        Assert.Equal([InGameCurrencies.Coins, InGameCurrencies.Coins], clickedCurrencies);
        Assert.True(CoinsBar.Icon.Enabled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_experience_bar_follows_the_XP_unless_its_owner_updates_it(bool isManual)
    {
        var bar = ExperienceBar.Add(Canvas, TextAnchor.MiddleCenter, 0, 0, 200);
        bar.ManualUpdate = isManual;
        Frames(1);
        RankStorage.Instance.AddXP(7);
        Assert.Equal(isManual ? "" : $"7/{RankStorage.Instance.RequiredXP}", GetFillBar(bar).Label.Text);
    }

    [Theory]
    [InlineData(0.00005f, null)]
    [InlineData(0.25f, 25f)]
    [InlineData(1.5f, 150f)]
    public void A_progress_bar_shows_its_share_of_the_fill(float progress, float? width)
    {
        var bar = ProgressBar.Add(Canvas, TextAnchor.MiddleCenter, 0, 0, 104.5f);
        bar.Progress = progress;
        var done = bar.Object.FindChild("inside")!.FindChild("done")!;
        Assert.Equal(width, done.Active ? done.Rect.Size.X : null);
    }

    [Fact]
    public void A_price_in_a_reward_panel_uses_the_panels_text_to_warn()
    {
        var panel = RewardPanel.Template.Create(Canvas).Require<RewardPanel>();
        var price = panel.Object.Add<CostNameplate>();
        price.SetCost(QuestReward.Parse("Coins 101"), panel);

        var text = panel.GetTextForCurrency(InGameCurrencies.Coins);
        Assert.Equal(("101", Colors.WarningRedPaletteIndex), (text.Text, text.PaletteIndex));
        Wallet.AddCurrency(InGameCurrencies.Coins, 1);
        Assert.Equal(Colors.CoinsPaletteIndex, text.PaletteIndex);
        Assert.Throws<InvalidOperationException>(() => price.SetCost(InGameCurrencies.Coins, 5));
    }
}
