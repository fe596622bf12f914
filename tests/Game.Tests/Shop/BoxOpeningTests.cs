using Skelmoor.Debugging;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>The screen that opens a box and the chests in it.</summary>
public sealed class BoxOpeningTests : OnMapTest
{
    static int CountBoxes(Shop.Box box) => Shop.Instance.GetUnopenedAssistantPacksCount(box);

    static AssistantPackOpenMenu Present(Shop.Box box)
    {
        Menus.Present<AssistantPackOpenMenu>(menu => menu.Init(box));
        Seconds(1);
        return (AssistantPackOpenMenu)Menus.CurrentMenu!;
    }

    void TapBeside() => Hand.Tap(30, 300);

    /// <summary>Opens the box with a tap, and returns the chests that came out.</summary>
    List<FxLootPackItem> OpenBox(AssistantPackOpenMenu menu)
    {
        TapBeside();
        Seconds(1.2f);
        return [.. menu.Object.GetInChildren<FxLootPackItem>()];
    }

    [Fact]
    public void A_box_contains_four_chests_that_open_one_by_one()
    {
        Give("shop_box1 2");

        var menu = Present(Shop.Box.Shop_Box1);
        // opens the box, as a tap does; the tap that follows comes too early for the chests
        menu.OnBackKeyPressed();

        // the first has already opened by itself, and is a card now
        var chests = OpenBox(menu);
        Assert.Equal(3, chests.Count);
        Assert.Equal(1, CountBoxes(Shop.Box.Shop_Box1));

        var stage = menu.Object.GetInChildren<ChestPlace>()[0];

        // a tap opens the chest under it, and Space or a tap beside them the next one
        Tap(chests[1]);
        Press(Key.Space, frames: 2);
        Assert.Equal([true, true, false], chests.Select(chest => chest.IsClicked));
        Assert.False(stage.DidOpenAllChests);
        TapBeside();
        Assert.True(stage.HasRewardsToSend);

        // collects everything, and closes the screen, unless it is the second tap of a double tap
        TapBeside();
        Assert.Same(menu, Menus.CurrentMenu);
        Seconds(0.4f);
        TapBeside();
        WholeGame.RunUntil(() => !menu.Object.Active && Menus.FlyingMoney.IsIdle);
        Assert.All(MoneyManager.AllCurrencies, it => Assert.Equal(Wallet.CurrencyAmount(it), Wallet.CurrencyVisualAmount(it)));
    }

    [Fact]
    public void The_bars_show_all_rewards_even_if_each_box_is_opened_right_after_the_last()
    {
        const int boxCount = 5;
        Give($"shop_box1 {boxCount}");
        for (int i = 0; i < boxCount; i++)
        {
            var menu = Present(Shop.Box.Shop_Box1);
            OpenBox(menu);
            while (Menus.CurrentMenu == menu)
                TapBeside();
        }

        WholeGame.RunUntil(() => Menus.FlyingMoney.IsIdle);
        Assert.Equal(0, CountBoxes(Shop.Box.Shop_Box1));
        Assert.All(MoneyManager.AllCurrencies, it => Assert.Equal(Wallet.CurrencyAmount(it), Wallet.CurrencyVisualAmount(it)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Killing_the_game_while_chests_are_open_neither_loses_nor_doubles_their_rewards(float secondsLater)
    {
        Give("legbox 1");

        var menu = Present(Shop.Box.LegBox);
        TapBeside();
        WholeGame.RunUntil(() => menu.Object.GetInChildren<FxLootPackItem>().Count > 0);

        string inventory = GetInventory();
        Seconds(secondsLater);
        KillAndStart();

        if (CountBoxes(Shop.Box.LegBox) == 1)
            OpenBox(Present(Shop.Box.LegBox));

        Assert.Equal((0, inventory), (CountBoxes(Shop.Box.LegBox), GetInventory()));

        static string GetInventory()
        {
            var saver = new SaveGameJsonSaver();
            foreach (var saveable in (ISaveable[])[ItemStorage.Instance, CarPartsManager.Instance, MoneyManager.Instance])
                saveable.OnSave(SaveGameSavers.Default, saver);

            return saver.JsonObject.ToJsonString();
        }
    }

    [Fact]
    public void A_chest_with_two_different_items_becomes_two_cards()
    {
        var stage = ChestPlace.Add(MapController.Instance.CanvasHUD);
        List<QuestReward> rewards = [QuestReward.Parse("item_bread 1;item_brush 1")];
        Assert.Throws<InvalidOperationException>(() => stage.GiveRewardAndSpawnChests(rewards, [default], DropManager.RandomSeed.Common));
        stage.Prepare();
        stage.GiveRewardAndSpawnChests(rewards, [default], DropManager.RandomSeed.Common);

        // the chest is still moving
        Assert.False(stage.OpenNextItem());
        Seconds(0.5f);
        Assert.True(stage.OpenNextItem());
        Seconds(0.5f);
        Assert.Equal(2, stage.Object.GetInChildren<SingleQuestReward>().Count);
    }

    [Fact]
    public void Keys_answer_the_question_which_progress_to_keep_and_open_no_box_under_it()
    {
        Give("shop_box1 1");
        Present(Shop.Box.Shop_Box1);

        bool? takesOther = null;
        new SyncScreens().AskToReplace(SaveGameService.Instance.CollectProfile(), answer => takesOther = answer);
        Seconds(2);
        Press(Key.Enter);
        Seconds(2);
        Press(Key.Left);
        Press(Key.Enter);
        Assert.Equal((1, false), (CountBoxes(Shop.Box.Shop_Box1), takesOther));
    }

    [Fact]
    public void Without_a_box_the_screen_closes_automatically()
    {
        Assert.Empty(OpenBox(Present(Shop.Box.LegBox)));
        Assert.Null(Menus.CurrentMenu);
    }

    [Fact]
    public void An_unopened_seasonal_box_can_be_opened_after_its_season()
    {
        Give("hwbox 1");
        // one less than another box costs
        Give("Pumpkin 59");
        ShopMenu.Open(ShopMenu.OpenState.ShopButton);
        Seconds(4);

        var section = WaitFor<ShopMenu>().GetSection(ShopMenuSection.SectionType.SeasonalEvent);
        Tap(section.Object.GetInChildren<QuestRewardCard>().Single(card => card.IsActiveInScene));
        var menu = WaitFor<AssistantPackOpenMenu>();
        while (Menus.CurrentMenu == menu)
        {
            TapBeside();
            Seconds(1);
        }

        // The turnips that would pay for another box are no longer sold.
        WaitFor<ShopMenu>();
        Assert.False(section.IsActiveInScene);
    }

    [Fact]
    public void The_hundredth_seasonal_box_contains_only_the_seasonal_unit_which_is_synchronized_when_the_shop_closes()
    {
        ShopMenu.Open(ShopMenu.OpenState.ShopButton);
        Give("hwbox 1");
        Shop.Instance.SeasonalEventBoxOpenedCount = 99;
        Present(Shop.Box.HWBox);

        var greeting = WaitFor<UnitGreetingMenu>();
        Assert.True(RewardServices.Instance.HasUnit(CreatureType.h_turbogirl));
        greeting.RaiseMenuClosed();
        WaitFor<ShopMenu>();
        Press(Key.Escape);
        Assert.True(Menus.GetMenu<ShopMenu>().NeedSyncOnHide);
        Seconds(2);
        Assert.True(Menus.AllMenusAreClosedAndNotBusy);
    }
}
