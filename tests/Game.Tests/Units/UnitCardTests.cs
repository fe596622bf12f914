using Skelmoor.Debugging;
using static Skelmoor.CreatureType;
using static Skelmoor.UnitUpgradeContent280;

namespace Skelmoor.Tests;

public sealed class UnitCardTests : OnMapTest
{
    static UnitsManager Units => UnitsManager.Instance;
    static UnitUpgradeManager Levels => UnitUpgradeManager.Instance;
    static int ItemCount => ItemStorage.Instance.InventoryWithReservedItems.Sum(it => it.Count);

    /// <summary>Price of the first level, in coins.</summary>
    readonly int price;

    public UnitCardTests()
    {
        price = Levels.GetUpgradeCost(h_naked).CurrencyAmount;
        foreach (var item in ItemStorage.Instance.AllItems)
            ItemStorage.Instance.AddItem(item.Id, 3);

        Give("Coins 50000;Prem 5000");
    }

    static UnitUpgradeContent280 Open(CreatureType unit)
    {
        Menus.Present<UnitMenu280>(card => card.InitUnit(unit, denySwipe: false));
        return WaitFor<UnitMenu280>().CurrentUnitUpgradeContent;
    }

    /// <summary>Raises the unit and the bus to this level.</summary>
    static void Raise(CreatureType unit, int level)
    {
        BusManager.Instance.Level = level;
        for (int i = 0; i < level; i++)
            Levels.DebugUpgrade(unit, targetLevel: level, itemsBonus: 1);
    }

    /// <summary>Gives the unit five levels, each with items that add this many points to its stats.</summary>
    static void GainFiveLevels(CreatureType unit, int points)
    {
        for (int i = 0; i < 5; i++)
            Levels.DebugUpgrade(unit, targetLevel: int.MaxValue, itemsBonus: points);
    }

    /// <summary>Records a kill. The effect of a level is only described with enemies that the player has killed.</summary>
    static void RecordKill(CreatureType enemy) => ZombiepediaManager.Instance.AddKill(enemy);

    /// <summary>Puts the first fitting item into each slot.</summary>
    void FillSlots(Component parent)
    {
        foreach (var slot in parent.Object.GetInChildren<CollectableItemSlot>())
        {
            Tap(slot);
            Frames(30);

            if (Menus.CurrentMenu is PutItemMenu list)
                Tap(list.Object.GetInChildren<PutItemPanel>()[0]);

            WaitFor<UnitMenu280>();
        }
    }

    [Fact]
    public void The_first_level_costs_three_items_and_coins_and_the_second_needs_a_bus_level()
    {
        int coins = Wallet.Coins;
        int items = ItemCount;
        var page = Open(h_naked);

        // nothing happens without items
        Tap(page, $"{price}");
        Assert.Equal(0, UnitsManager.GetPersonOrItemLevel(h_naked));

        FillSlots(page);
        Tap(page, $"{price}");
        // skips the animation
        Tap(page);
        WaitFor<UnitMenu280>();
        Assert.Equal((1, coins - price, items - 3), (UnitsManager.GetPersonOrItemLevel(h_naked), Wallet.Coins, ItemCount));
        Assert.True(Levels.GetBonusBattle(h_naked).MeleeDamage > 0);
        Assert.Equal(SectionType.NeedBusLevel, page.Section);
    }

    /// <summary>A single point is shown as a stat if it doesn't change the number of hits in a fight.</summary>
    [Fact]
    public void The_effect_of_a_level_is_described_by_hits_or_at_least_by_a_stat()
    {
        var benefit = new LevelBenefit(UnitsManager.GetTemplate(h_naked));
        Assert.Null(benefit.Describe());
        Levels.DebugUpgrade(h_naked, targetLevel: 1, itemsBonus: 1);
        Assert.Equal("+1 Melee", benefit.Describe());

        RecordKill(z_naked);
        GainFiveLevels(h_naked, points: 3);
        Assert.Matches("^Wader falls at hit [0-9], not [0-9]$", benefit.Describe());
    }

    [Theory]
    [InlineData("REGULAR", "How rare somebody is")]
    [InlineData("Spare Hands", "Fights by hand")]
    public void The_words_below_the_portrait_explain_themselves(string word, string explanation)
    {
        var page = Open(h_naked);
        Tap(page.Object.GetInChildren<TextV2>().Single(it => it.IsActiveInScene && it.Text == word));
        Assert.Contains(explanation, WaitFor<FullscreenBalloonMenu>().Object.GetInChildren<TextV2>()[0].Text);
    }

    [Fact]
    public void Only_the_row_of_fortune_can_be_clicked_for_an_explanation()
    {
        var row = Open(h_cop).Object.GetInChildren<UnitParamPanel>().Single(it => it.Object.GetInChildren<Button>().Count > 0);
        Assert.Equal(UnitUpgradeManager.UpgradeType.Fortune, row.UnitUpgradeType);

        var button = row.Object.GetInChildren<Button>().Single();
        // the row is reused for another stat
        row.Init(UnitsManager.GetTemplate(h_cop), UnitParamPanel.ParamType.PrepareTime);
        Assert.False(button.IsActiveInScene);

        // a tap on the icon closes open balloons, like a tap beside it
        var icon = button.Object;
        var center = icon.CanvasCamera.ToScreen(icon.Rect.GetWorldCenter());
        Assert.NotSame(icon, CanvasWalk.Raycast(center)?.Object.FindHandler<IPointerClickHandler>());
    }

    /// <summary>A shot of h_farmer is two bullets.</summary>
    [Fact]
    public void The_effect_of_a_level_counts_shots_instead_of_bullets()
    {
        RecordKill(z_naked);

        var farmer = new LevelBenefit(UnitsManager.GetTemplate(h_farmer));
        GainFiveLevels(h_farmer, points: 2);
        Assert.Equal("Wader falls at hit 2, not 3", farmer.Describe());

        var guard = new LevelBenefit(UnitsManager.GetTemplate(h_jailerrifle));
        GainFiveLevels(h_jailerrifle, points: 1);
        Assert.Equal("Wader must land 14 hits, not 12", guard.Describe());
    }

    /// <summary>h_welder strikes only barricades, and no z_naked survives the charge of h_mechanic.</summary>
    [Theory]
    [InlineData(h_welder)]
    [InlineData(h_mechanic)]
    public void The_effect_of_a_level_ignores_hits_that_the_person_never_needs(CreatureType person)
    {
        RecordKill(z_naked);
        var benefit = new LevelBenefit(UnitsManager.GetTemplate(person));
        GainFiveLevels(person, points: 6);
        Assert.Matches("^Wader must land", benefit.Describe());
    }

    [Fact]
    public void The_effect_of_a_level_is_described_by_hits_even_after_the_last_mission()
    {
        foreach (var mission in Shortcuts.MissionsNotWon.ToList())
            Shortcuts.Win(mission, stars: 3);

        foreach (var zombie in Units.Zombies)
            RecordKill(zombie.UnitId);

        var benefit = new LevelBenefit(UnitsManager.GetTemplate(h_naked));
        GainFiveLevels(h_naked, points: 6);
        Assert.Matches(" hits?[ ,]", benefit.Describe());
    }

    /// <summary>The first blow of z_builderRun is worth four, and hurts himself. The blows of z_rotten poison.</summary>
    [Theory]
    [InlineData(304, z_builderRun, h_naked)]
    [InlineData(203, z_rotten, h_welder)]
    public void The_effect_of_a_level_is_not_told_in_hits_that_nobody_can_predict(int firstMission, CreatureType enemy, CreatureType person)
    {
        foreach (var mission in Shortcuts.MissionsNotWon.TakeWhile(it => it.Id < firstMission).ToList())
            Shortcuts.Win(mission, stars: 3);

        RecordKill(enemy);
        var benefit = new LevelBenefit(UnitsManager.GetTemplate(person));
        GainFiveLevels(person, points: 6);
        Assert.StartsWith("+", benefit.Describe());
    }

    /// <summary>An enemy with high resistance takes hundreds of hits, and a single point more could halve them.</summary>
    [Fact]
    public void The_effect_of_a_level_never_mentions_hundreds_of_hits()
    {
        const int firstSmokerMission = 305;
        foreach (var mission in Shortcuts.MissionsNotWon.TakeWhile(it => it.Id < firstSmokerMission).ToList())
            Shortcuts.Win(mission, stars: 3);

        RecordKill(z_smoker);

        for (int level = 1; level <= 10; level++)
        {
            var benefit = new LevelBenefit(UnitsManager.GetTemplate(h_naked));
            Levels.DebugUpgrade(h_naked, targetLevel: level, itemsBonus: 1);
            Assert.DoesNotMatch("hit [0-9]{3}", benefit.Describe());
        }
    }

    [Fact]
    public void Escape_speeds_up_the_animation_of_a_level_and_then_closes_the_card()
    {
        var page = Open(h_naked);
        FillSlots(page);
        Tap(page, $"{price}");
        Frames(10);
        Press(Key.Escape);
        Frames(60);
        Assert.Equal((1, null), (UnitsManager.GetPersonOrItemLevel(h_naked), Menus.CurrentMenu));
    }

    /// <summary>Clicks the price, or presses Enter, about twice a second.</summary>
    /// <param name="firstPause">frames after the first press; 60 are enough to end a series of presses</param>
    void PayOnAndOn(Component page, bool byKey, int firstPause)
    {
        var button = page.Object.GetInChildren<GreenButton>().First(it => it is { IsActiveInScene: true, IsPriced: true });
        var position = GetCenter(button);
        for (int i = 0; i < 8; i++)
        {
            if (byKey)
                Press(Key.Enter);
            else
                Hand.Tap(position.X, position.Y);

            Frames(i == 0 ? firstPause : 24);
        }

        Seconds(3);
    }

    /// <summary>Without a pause, the second press only skips the animation of the first level.</summary>
    [Theory]
    [InlineData(false, 60, 8)]
    [InlineData(false, 24, 7)]
    [InlineData(true, 60, 8)]
    [InlineData(true, 24, 7)]
    public void Each_click_or_Enter_buys_another_level(bool byKey, int firstPause, int levels)
    {
        BusManager.Instance.Level = BusManager.MaxLevel;
        Units.SetUnitOwned(item_barrel);
        var page = Open(item_barrel);
        Seconds(1);
        PayOnAndOn(page, byKey, firstPause);
        Assert.Equal(levels, UnitsManager.GetPersonOrItemLevel(item_barrel));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_goes_on_pressing_after_the_last_level_does_not_buy_the_special_power(bool byKey)
    {
        Raise(h_naked, BusManager.MaxLevel - 1);
        BusManager.Instance.Level = BusManager.MaxLevel;
        var page = Open(h_naked);
        FillSlots(page);
        Seconds(1);
        PayOnAndOn(page, byKey, firstPause: 60);
        Assert.Equal((BusManager.MaxLevel, false),
            (UnitsManager.GetPersonOrItemLevel(h_naked), SpecialPowerManager.Instance.IsSpecialPowerBought(h_naked)));
    }

    [Theory]
    [InlineData(15)]
    [InlineData(45)]
    [InlineData(90)]
    [InlineData(null)] // when the slots of the next level slide in
    public void A_slot_can_be_clicked_while_a_level_is_presented(int? frames)
    {
        BusManager.Instance.Level = 5;
        var page = Open(h_naked);
        FillSlots(page);
        var slot = page.Object.GetInChildren<CollectableItemSlot>()[0];
        var position = GetCenter(slot);
        Tap(page, $"{price}");

        if (frames is { } count)
            Frames(count);
        else
            WholeGame.RunUntil(() => slot.Object.GetInParents<ItemSlotsRow>()!.Object.Get<ClipRect>()!.Enabled);

        Hand.Tap(position.X, position.Y);
        Seconds(1);
        Assert.True(slot.IsListOpen);
    }

    [Fact]
    public void A_slot_takes_the_only_fitting_item_and_a_click_on_another_slot_opens_its_list()
    {
        var slots = Open(h_naked).Object.GetInChildren<CollectableItemSlot>();
        Tap(slots[0]);
        Assert.True(slots[0].IsListOpen);
        Frames(30);
        Tap(slots[2]);
        Assert.Equal((false, true), (slots[0].IsListOpen, slots[2].IsListOpen));
        Press(Key.Escape);
        Frames(30);

        // leave only one item that fits the first slot
        var stat = UnitUpgradeManager.GetUpgradeTypeForSlot(slotIndex: 0, UnitsManager.GetTemplate(h_naked));
        foreach (var other in ItemStorage.Instance.AvailableInventory.Where(it => it.Item.GetValue(stat) != 0).Skip(1))
            ItemStorage.Instance.RemoveItem(other.Item.Id, other.Count);

        Tap(slots[0]);
        Assert.NotNull(slots[0].Item);
    }

    /// <param name="frames">from the purchase until the game is killed</param>
    [Theory]
    [InlineData(20, 0)]
    [InlineData(300, 1)]
    public void If_the_game_is_killed_a_level_is_both_given_and_paid_or_neither(int frames, int levels)
    {
        SaveGame.SaveGameService.Instance.SaveUserData("what the test gave him");

        int coins = Wallet.Coins;
        int items = ItemCount;
        var page = Open(h_naked);
        FillSlots(page);
        Tap(page, $"{price}");
        Frames(frames);
        KillAndStart();
        Assert.Equal((levels, coins - price * levels, items - 3 * levels),
            (UnitsManager.GetPersonOrItemLevel(h_naked), Wallet.Coins, ItemCount));
    }

    /// <summary>Chooses three new items for the first level, which isn't paid for yet.</summary>
    UnitUpgradePanel PrepareRedo()
    {
        // levels can be redone from this rank on
        ReachRank(5);
        Raise(h_naked, level: 1);
        Open(h_naked).OnChangeUnitStatsButtonClicked();

        var row = WaitFor<UnitMenu280>().LevelReset.Object.GetInChildren<UnitUpgradePanel>()[0];
        Tap(row, Localize("gui.menu.upgrade.clear"));
        Frames(30);
        FillSlots(row);
        return row;
    }

    [Fact]
    public void An_item_that_is_sold_before_the_redone_level_is_paid_for_leaves_its_slot()
    {
        var row = PrepareRedo();
        Tap(Menus.CoinsBar!);
        WaitFor<ShopMenu>();
        ItemStorage.Instance.RemoveItem(row.GetItem(0)!.Id, 3);
        Press(Key.Escape);
        WaitFor<UnitMenu280>();
        Assert.Equal((true, false, false), (row.GetItem(0) == null, row.GetItem(1) == null, row.GetItem(2) == null));
    }

    [Fact]
    public void Redoing_a_level_costs_coins_and_three_items_and_returns_nothing()
    {
        int coins = Wallet.Coins;
        int items = ItemCount;
        var row = PrepareRedo();
        Tap(row, $"{price}");
        WaitFor<UnitMenu280>();
        Assert.Equal((1, coins - price, items - 3), (UnitsManager.GetPersonOrItemLevel(h_naked), Wallet.Coins, ItemCount));
    }

    [Fact]
    public void A_hired_unit_is_paid_once_and_can_join_the_deck()
    {
        ReachRank(10);

        var unit = Units.UnitsCanBeBoughtForInGameCurrency
            .First(it => Units.GetCost(it.UnitId).CurrencyType == InGameCurrencies.Coins);
        // these fill the deck, so the new unit has to replace one
        foreach (var other in Units.CollectableHumanPeople.Where(it => it != unit).Take(6))
            Units.SetUnitOwned(other.UnitId);

        int coins = Wallet.Coins;
        int price = Units.GetCost(unit.UnitId).CurrencyAmount;
        var page = Open(unit.UnitId);
        Tap(page, $"{price}");
        CloseGreeting();
        WaitFor<UnitMenu280>();
        Frames(60);
        Assert.Equal(coins - price, Wallet.Coins);
        Tap(page, Localize("gui.btn.use"));
        Assert.Equal(unit.UnitId, WaitFor<TeamMenu>().Object.GetInChildren<TeamMenuPanelUnitToUse>()[0].UnitId);
    }

    /// <summary>They get the level of the bus when they are hired.</summary>
    [Fact]
    public void Golden_people_on_offer_have_the_stats_that_the_player_gets()
    {
        BusManager.Instance.Level = 5;

        var rows = Open(h_austin).Object.GetInChildren<UnitParamPanel>();
        Assert.DoesNotContain(rows, row => row.HaveNextLevelText);

        var offered = ReadValues();
        Units.SetUnitOwned(h_austin);
        Assert.Equal(5, UnitsManager.GetPersonOrItemLevel(h_austin));
        Assert.Equal(offered, ReadValues());

        // the last text of a row is the change at the next level
        string[] ReadValues() => [.. rows.Select(row => row.Object.GetInChildren<TextV2>()[^2].Text)];
    }

    [Fact]
    public void Enter_hires_somebody_closes_his_greeting_and_buys_his_first_level()
    {
        ReachRank(2);

        var page = Open(h_cop);
        Seconds(1);
        Press(Key.Enter);
        Assert.True(Units.IsUnitOwned(h_cop));

        WaitFor<UnitGreetingMenu>();
        Seconds(5);
        Press(Key.Enter);
        WaitFor<UnitMenu280>();
        FillSlots(page);
        Press(Key.Enter);
        Seconds(5);
        Assert.Equal(1, UnitsManager.GetPersonOrItemLevel(h_cop));
    }

    [Fact]
    public void A_drag_opens_the_next_card_unless_it_is_taken_back_but_not_past_the_first()
    {
        // a second card in the deck, next to h_naked
        Units.SetUnitOwned(item_barrel);
        var deck = Units.UnitsSelectedForBattle;
        var position = GetCenter(Open(deck[0]));
        Hand.Press(position.X, position.Y).MoveBy(200, 0, frames: 10).Release().Wait(30);
        Assert.Equal(deck[0], WaitFor<UnitMenu280>().UnitId);
        Hand.Press(position.X, position.Y).MoveBy(-200, 0, frames: 10).MoveBy(200, 0, frames: 10).Release().Wait(30);
        Assert.Equal(deck[0], WaitFor<UnitMenu280>().UnitId);
        Hand.Press(position.X, position.Y).MoveBy(-200, 0, frames: 10).Release();
        Assert.Equal(deck[1], WaitFor<UnitMenu280>().CurrentUnitUpgradeContent.UnitId);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Each_press_of_an_arrow_key_opens_the_next_card_at_any_frame_rate(int stepsPerFrame)
    {
        CreatureType[] units = [.. Units.GetTeamMenuCollectionPanelUnits];
        Open(units[0]);
        for (int i = 0; i < 4; i++)
        {
            Press(Key.Right);
            Frames(30 / stepsPerFrame, stepsPerFrame);
        }

        Assert.Equal(4, Array.IndexOf(units, WaitFor<UnitMenu280>().CurrentUnitUpgradeContent.UnitId));
    }

    [Fact]
    public void A_new_skin_opens_its_units_card_even_if_the_player_lacks_the_unit()
    {
        Give("skin h_farmer 1");
        UnitGreetingMenu.Greet([new SkinnedCreature(h_farmer, 1)], callback: null);
        CloseGreeting();
        Assert.Equal(h_farmer, WaitFor<UnitMenu280>().UnitId);
    }

    [Fact]
    public void Every_unit_has_a_card_whether_it_is_owned_or_not()
    {
        var card = Open(h_naked).Object.GetInParents<UnitMenu280>()!;
        foreach (var unit in Units.GetTeamMenuCollectionPanelUnits.ToList())
        {
            card.InitUnit(unit, denySwipe: true);
            var battlePrice = card.CurrentUnitUpgradeContent.Object.GetInChildren<CostMana>().Single();
            Assert.Equal($"{Units.GetTemplateUnitCost(unit).Amount}", battlePrice.Text.Text);

            Units.SetUnitOwned(unit);
            Assert.Contains(card.CurrentUnitUpgradeContent.MiddleButton, (MiddleButtonType[])[MiddleButtonType.Use, MiddleButtonType.None]);
        }
    }
}
