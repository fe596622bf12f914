using Skelmoor.SaveGame;
using Bar = Skelmoor.MenuManager.Bar;
using Options = Skelmoor.FlyingMoney.Options;

namespace Skelmoor.Tests;

/// <summary>How reward icons fly to the bars, which show the amounts only on arrival.</summary>
public sealed class FlightTests : SaveTest
{
    const int MaxFlightFrames = 5 * 60;
    const string Everything =
        "Coins 1234;Prem 7;Tickets 2;Spins 3;xp 30;stamina 9;RandomItems 8;carpart_Pipe3;shop_box1 2;paint blue;buff EnergyDrink 2";

    static readonly FlyingMoney.AnimPosition start = new(Vector3.Zero), end = new(new Vector3(100, 50, 0));

    readonly MenuManager menus;

    FlyingMoney Flights => menus.FlyingMoney;
    static MoneyManager Money => MoneyManager.Instance;

    public FlightTests()
    {
        FreshStart.LoadContent();
        SaveGameService.Instance.LoadInitialUserData();
        menus = CreateMenuManager();
        menus.AddBars(Bar.CoinsBar | Bar.PremBar | Bar.FuelBar | Bar.RankBar);

        foreach (var goal in Enum.GetValues<FlyingMoney.Goal>())
            Flights.SetGoal(goal, menus.BackBars.AddImage("icons/menu_team"));

        Frames(60);
    }

    internal static MenuManager CreateMenuManager(params CommonMenu[] screens)
    {
        var canvas = new SceneObject("canvas");
        canvas.Add(new Canvas { Camera = new SceneObject("eye").Add<Camera>() });
        return canvas.AddStretched("screens").Object.Add(new MenuManager { PrebuiltMenus = screens });
    }

    sealed class NextScene : SceneController;

    /// <summary>Amounts that are owned but not shown yet: each currency, fuel and the safe.</summary>
    static int[] Hidden =>
    [
        .. MoneyManager.AllCurrencies.Select(it => Money.CurrencyAmount(it) - Money.CurrencyVisualAmount(it)),
        StaminaManager.Instance.Stamina - StaminaManager.Instance.StaminaVisual,
        SafeManager.Instance.Coins - SafeManager.Instance.VisualCoins,
    ];

    [Theory]
    [InlineData(MaxFlightFrames)]
    [InlineData(2 * 60)]
    [InlineData(0)]
    public void All_of_a_reward_is_shown_after_its_flight_even_if_the_scene_ends_first(int frames)
    {
        new SceneObject("game").Add<Game>();

        string[] managers =
            ["MoneyManager", "StaminaManager", "RankStorage", "SafeManager",
                "ItemStorage", "CarPartsManager", "Shop", "PaintManager", "BuffManager"];
        foreach (var (_, init) in Launch.Managers.Where(it => managers.Contains(it.Name)))
            init();

        var reward = QuestReward.Parse(Everything) + new QuestReward { SafeCoins = 40 };
        int completions = 0, events = 0;

        void CountEvent() => events++;

        ItemStorage.Instance.ItemAdded += CountEvent;
        BuffManager.Instance.BuffStorageChanged += CountEvent;
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = start, () => completions++);
        Assert.Equal((0, 0, 0), (completions, events, RankStorage.Instance.XP));

        Frames(frames);

        // in a new scene, everything that was still flying is shown at once
        bool isCutShort = frames < MaxFlightFrames;
        if (isCutShort)
        {
            Assert.Contains(Hidden, amount => amount > 0);
            menus.Object.Destroy();
            Frames(1);
            new SceneObject("next").Add<NextScene>();
            Frames(MaxFlightFrames);
        }
        else
            Assert.Empty(Flights.Object.Children);

        ItemStorage.Instance.ItemAdded -= CountEvent;
        BuffManager.Instance.BuffStorageChanged -= CountEvent;

        Assert.All(Hidden, amount => Assert.Equal(0, amount));
        Assert.Equal((isCutShort ? 0 : 1, 2, 30), (completions, events, RankStorage.Instance.XP));
        Assert.DoesNotContain(nameof(FlyingMoney), FpsManager.Instance.RequestsToString());
        Assert.DoesNotContain(Lines, line => line.Contains("in stash, requested") || line.StartsWith("Sprite not found"));
    }

    /// <param name="expected">the number of pieces and the coins in each: "3x4" is three pieces with four coins</param>
    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "1x1")]
    [InlineData(12, "3x4")]
    [InlineData(1000, "25x33 5x35")]
    [InlineData(5000, "41x119 1x121")]
    public void An_amount_is_split_into_bursts_and_pieces(int coins, string expected)
    {
        var shares = new List<int>();
        int completions = 0;
        Flights.AnimateCurrency(start, destPos: null, coins, InGameCurrencies.Coins, () => completions++, Options.None, shares.Add);
        Frames(MaxFlightFrames);
        Assert.Equal(expected, string.Join(' ', shares.Order().CountBy(share => share).Select(it => $"{it.Value}x{it.Key}")));
        Assert.Equal(1, completions);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Tickets_fly_to_their_bar_or_to_the_coins_if_it_is_hidden(bool isShown)
    {
        menus.AddBars(Bar.TicketBar);
        menus.TicketsBar!.Object.Active = isShown;

        var landingPosition = default(Vector3);
        Flights.AnimateCurrency(start, destPos: null, 1, InGameCurrencies.Tickets, options: Options.SkipDelay);

        while (Flights.Object.FindChild("award_tickets") is { } ticket)
        {
            landingPosition = ticket.WorldPosition;
            Frames(1);
        }

        // the path is random, and so is the remaining distance in the last frame of the flight
        var nearest = new[] { menus.TicketsBar!, menus.CoinsBar!, menus.PremBar! }
            .MinBy(it => Vector2.Distance(new(landingPosition.X, landingPosition.Y), it.Icon.Rect.GetWorldCenter()));
        Assert.Same(isShown ? menus.TicketsBar : menus.CoinsBar, nearest);
    }

    [Fact]
    public void Flights_start_one_after_another_unless_they_skip_the_delay()
    {
        Options[] options = [Options.None, Options.None, Options.SkipDelay, Options.None];
        Assert.Equal([0, 0.15f, 0, 0.3f], options.Select(it => MathF.Round(Flights.GetDelay(it), 3)));
    }

    [Fact]
    public void Stars_land_one_after_another()
    {
        var landingTimes = new List<double>();
        double startTime = Clock.Scaled;

        void AddLanding() => landingTimes.Add(Math.Round(Clock.Scaled - startTime, 1));

        StarsManager.Instance.VisualStarsChanged += AddLanding;
        Flights.AnimateStars(3, start, end);
        Frames(MaxFlightFrames);
        StarsManager.Instance.VisualStarsChanged -= AddLanding;

        // the times are apart, so that the player can count the stars
        Assert.Equal([1.4, 1.7, 2.0], landingTimes);
    }

    [Fact]
    public void The_safe_opens_and_closes_once_for_two_flights()
    {
        var events = new List<string>();
        Flights.SafeOpenChanged += isOpen => events.Add(isOpen ? "opens" : "shuts");
        SafeManager.Instance.AddToStash(20);
        Flights.AnimateSafeCoins(start, 10, () => events.Add("landed"));
        Flights.AnimateSafeCoins(start, 10, () => events.Add("landed"));
        Frames(MaxFlightFrames);
        Assert.Equal(["opens", "landed", "shuts", "landed"], events);
    }

    [Fact]
    public void Only_an_independent_flight_continues_while_the_game_is_paused()
    {
        var landed = new List<string>();
        Clock.Scale = 0;
        Flights.AnimateItems(start, end, [null], () => landed.Add("plain"));
        Flights.AnimateItems(start, end, [null], () => landed.Add("independent"), isIndependentUpdate: true);
        Frames(MaxFlightFrames);
        Assert.Equal(["independent"], landed);
    }

    [Fact]
    public void A_purchase_is_reported_once_after_all_of_its_flights()
    {
        var reward = QuestReward.Parse("Coins 300;legbox 1;stamina 5;RandomItems 2");
        var purchase = new ProductsManager.Purchase(new Product(ProductsManager.Instance.Products.First().Id, null!, reward));
        purchase.GiveReward(animate: true);
        bool areItemsShown = false;
        ItemStorage.Instance.ItemAdded += () => areItemsShown = true;

        var panel = RewardPanel.Template.Create(menus.BackBars).Require<RewardPanel>();
        panel.Set(reward.ExtractCurrencies());

        var box = menus.BackBars.AddImage("icons/award_box_LegBox");
        var hiddenAtReports = new List<int>();
        Game.FlyingRewardAnimator.AnimateShopBundle(
            purchase, new SceneObject("buy"), panel, box, box, box, box.Object, start, _ => hiddenAtReports.Add(Hidden.Sum()));
        Frames(MaxFlightFrames);
        Assert.Equal([0], hiddenAtReports);
        Assert.True(areItemsShown);
    }

    [Fact]
    public void Rewards_without_an_animation_are_shown_immediately()
    {
        var reward = QuestRewardFactory.FromCurrency(InGameCurrencies.XmasGifts, 4) + QuestRewardFactory.OneShopBox(Shop.Box.XmasBox);
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);

        bool isComplete = false;
        Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = start, () => isComplete = true);
        Assert.Equal((true, 4), (isComplete, Money.CurrencyVisualAmount(InGameCurrencies.XmasGifts)));
    }

    [Theory]
    [InlineData("Coins 50", false, "icons/bar_coins", "Yellow")]
    [InlineData("Coins 50", true, "rewards/loot_currency", "Yellow")]
    [InlineData("Tickets 1", false, "icons/bar_tickets", "LightBlue")]
    [InlineData("item_blood 1", false, "items/item_blood", "Yellow")]
    [InlineData("item_stew 1", true, "rewards/loot_items", "Magenta")]
    [InlineData("paint blue", false, "paints/paint_blue", "Blue")]
    [InlineData("legbox 1", true, "icons/award_box_LegBox", "LightBlue")]
    public void A_reward_has_its_own_picture_and_light(string text, bool isHidden, string icon, string light)
    {
        var data = Game.RewardResources.GetSingleRewardData(QuestReward.Parse(text), isHidden);
        Assert.Equal((icon, "lights/" + light), (data.Icon?.Name, data.Light?.Name));
    }

    [Fact]
    public void A_card_can_show_several_people_but_no_other_mixture()
    {
        var people = new QuestReward { Units = { CreatureType.h_farmer, CreatureType.h_cop } };
        Assert.Equal(CreatureType.h_farmer, Game.RewardResources.GetSingleRewardData(people, hideResolved: false).Unit?.CreatureType);

        var mixed = people + QuestReward.Parse("Coins 10");
        var error = Assert.Throws<InvalidOperationException>(() => Game.RewardResources.GetSingleRewardData(mixed, hideResolved: false));
        Assert.EndsWith("but: Currencies Units Units", error.Message);
    }
}
