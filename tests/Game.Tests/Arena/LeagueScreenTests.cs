using Skelmoor.Debugging;
using Prize = Skelmoor.PVPRewards.RewardType;

namespace Skelmoor.Tests;

/// <summary>What the arena's screen shows and pays after an answer from the service.</summary>
public sealed class LeagueScreenTests : OnMapTest
{
    static (int Coins, int Plain, int Better) Balance =>
        (Wallet.Coins, Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1),
            Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.LegBox));

    /// <summary>Returns what the player will own once these prizes of a league are paid.</summary>
    static (int, int, int) GetBalanceAfter(int league, params Prize[] prizes)
    {
        var rewards = prizes.Select(prize => PVPRewards.Instance.GetReward(prize, league)).ToList();
        return (Balance.Coins + rewards.Sum(it => it.Currencies.GetValueOrDefault(InGameCurrencies.Coins)),
            Balance.Plain + Boxes(Shop.Box.Shop_Box1), Balance.Better + Boxes(Shop.Box.LegBox));

        int Boxes(Shop.Box box) => rewards.Sum(it => it.Packs.GetValueOrDefault(box));
    }

    /// <summary>Opens the arena's screen and gives it an answer with this status.</summary>
    static PVPMenu OpenWithAnswer(int statusCode, StatusData? statusData = null, params List<PromotedUser> promotedUsers)
    {
        var menu = Menus.Present<PVPMenu>()!;
        Seconds(0.7f);

        var room = LeaguePage.CreateRoom();
        room.PromotedUsers = promotedUsers;
        menu.ApplyStatus(room, PVPManager.Instance.ActiveDeck, statusCode, statusData);
        return menu;
    }

    /// <summary>Asserts that the player owns these amounts, and that the bars show them when all icons have arrived.</summary>
    static void AssertPaid((int, int, int) expectedBalance)
    {
        Seconds(1);
        WholeGame.RunUntil(() => Menus.FlyingMoney.IsIdle);
        Assert.Equal((expectedBalance, Wallet.Coins, Wallet.Prem), (Balance, Wallet.CoinsVisual, Wallet.PremVisual));
    }

    /// <summary>An answer with a neighbour whose tags are missing.</summary>
    static StatusData CreateSeasonData() =>
        new() { Nicks = ["Dot", "Ida"], Medals = [2], TopPlace = 4, SeasonEndedData = new() { OldLeague = 4, NewLeague = 2 } };

    /// <summary>Opens the arena's screen for the first time, and closes the editor that it opens over the table.</summary>
    static PVPMenu OpenFirstRoom()
    {
        PVPManager.Instance.NeedSendDeck = true;
        PVPMenu.Open();
        var menu = WaitFor<PVPMenu>();
        Press(Key.Escape);
        Seconds(2);
        return menu;
    }

    static void EndPeriod() =>
        ConfigAndDateLoader.Instance.SkipAhead(PVPScheduler.Instance.LeagueEndsAt - ConfigAndDateLoader.BestKnownDate);

    [Fact]
    public void A_promotion_pays_the_prize_of_the_old_league_and_cannot_be_closed_unpaid()
    {
        // the room is in league 4, so the player comes from league 3
        var expectedBalance = GetBalanceAfter(league: 3, Prize.CoolReward);
        var menu = OpenWithAnswer(StatusData.Promoted, new StatusData());
        menu.OnBackKeyPressed();
        Seconds(3);
        Tap(Menus.CoinsBar!);
        Assert.Same(menu, Menus.CurrentMenu);
        Tap(menu.RewardView.ButtonOk);
        menu.RewardView.Close();
        AssertPaid(expectedBalance);
        Assert.True(menu.RoomView.IsShown);
    }

    [Fact]
    public void The_result_of_the_season_is_shown_after_that_of_the_period()
    {
        var expectedBalance = GetBalanceAfter(league: 4, Prize.SimpleReward, Prize.SeasonReward);
        OpenWithAnswer(StatusData.NotPromoted, CreateSeasonData());
        var periodResult = WaitFor<PVPLeagueEndedMenu>();
        // the bar doesn't show the prize yet, so it mustn't lead to the shop
        Tap(Menus.CoinsBar!);
        Assert.Same(periodResult, Menus.CurrentMenu);
        periodResult.OnBackKeyPressed();
        WaitFor<PVPSeasonEndedMenu>().OnBackKeyPressed();
        AssertPaid(expectedBalance);
    }

    [Fact]
    public void Prizes_are_kept_if_the_game_is_killed_before_it_shows_them()
    {
        var expectedBalance = GetBalanceAfter(league: 4, Prize.CoolReward, Prize.SeasonReward);
        OpenWithAnswer(StatusData.WonTopLeague, CreateSeasonData());
        KillAndStart();
        AssertPaid(expectedBalance);
    }

    [Fact]
    public void The_player_can_leave_although_a_clock_decades_ahead_makes_each_new_period_seem_over()
    {
        // beyond 2037, the last year that the arena knows
        KillAndStart(hoursAhead: 13 * 365 * 24);
        PVPManager.Instance.NeedSendDeck = true;
        PVPMenu.Open();

        // the first visit opens the editor over the league's table
        WaitFor<PVPMenu>();
        Press(Key.Escape);
        Seconds(12);
        Press(Key.Escape);
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
    }

    [Fact]
    public void A_screen_that_stays_open_for_weeks_shows_the_result_of_each_period()
    {
        OpenFirstRoom();
        for (int period = 0; period < 5; period++)
        {
            EndPeriod();
            WaitFor<PVPLeagueEndedMenu>();
            Press(Key.Escape);
            Seconds(1);
        }
    }

    [Fact]
    public void After_a_period_has_ended_in_the_editor_the_next_one_is_only_loaded_once()
    {
        var menu = OpenFirstRoom();
        Tap(menu, "SEAT THEM");
        EndPeriod();
        Seconds(1);
        Tap(menu, "SAVE");
        WaitFor<PVPLeagueEndedMenu>();
        Press(Key.Escape);
        Seconds(1);
        Assert.False(menu.Locked);
    }

    [Fact]
    public void The_result_of_a_period_that_ends_while_the_player_is_in_the_shop_waits_for_his_return()
    {
        OpenFirstRoom();
        Tap(Menus.CoinsBar!);
        WaitFor<ShopMenu>();
        EndPeriod();
        Seconds(5);
        Assert.IsType<ShopMenu>(Menus.CurrentMenu);
        Press(Key.Escape);
        WaitFor<PVPLeagueEndedMenu>();
    }

    [Fact]
    public void Escape_drops_the_changes_to_a_deck_only_after_a_confirmation()
    {
        // the answer asks for a deck, which opens the editor
        var menu = OpenWithAnswer(StatusData.NeedsDeck);
        Seconds(1);
        var editor = menu.Object.GetInChildren<EditDeckView>().Single();
        Tap(editor.Grid.Cells.First(it => !it.Unit.IsNone));
        var changedDeck = editor.Grid.Units.ToList();

        Press(Key.Escape);
        Tap(WaitFor<UnsavedDeckMenu>(), "NO");
        Seconds(1);
        Assert.Equal(changedDeck, editor.Grid.Units);

        Press(Key.Escape);
        Tap(WaitFor<UnsavedDeckMenu>(), "YES");
        Seconds(1);
        Assert.True(menu is { IsShowing: true, RoomView.IsShown: true });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_defence_can_be_changed_and_saved_with_the_keys_also_after_a_click_on_the_card(bool isClicked)
    {
        var menu = OpenWithAnswer(StatusData.NeedsDeck);
        Seconds(1);
        var grid = menu.Object.GetInChildren<EditDeckView>().Single().Grid;
        var unitsBefore = GetCells();

        // from the main button to the cards at the lower left
        for (int i = 0; i < 20 && EventSystem.Selected != grid.CardRow.Buttons[0].Object; i++)
            Press(i % 2 == 0 ? Key.Left : Key.Down);

        Press(Key.Enter);
        var unitsAfter = GetCells();
        Assert.NotEqual(unitsBefore, unitsAfter);

        // a click returns the focus to the main button
        if (isClicked)
            Tap(grid.CardRow.Buttons[0]);

        for (int i = 0; i < 20 && !isClicked && EventSystem.Selected != menu.MainButton; i++)
            Press(i % 2 == 0 ? Key.Right : Key.Up);

        Press(Key.Enter);
        Assert.Equal(unitsAfter, PVPManager.Instance.ActiveDeck.Select(it => (it.Position, it.CreatureType)));

        List<(int, CreatureType)> GetCells() =>
            [.. grid.Cells.Where(it => !it.Unit.IsNone).Select(it => (it.Index, it.Unit.CreatureType))];
    }

    [Theory]
    [InlineData(StatusData.NeedsDeck, true)]
    [InlineData(StatusData.Promoted, true)]
    [InlineData(StatusData.None, false)]
    public void A_double_press_of_Enter_that_saves_the_defence_takes_a_prize_or_asks_the_arena_again_begins_no_fight(
        int statusCode, bool hasAnswered)
    {
        PVPManager.Instance.NeedSendDeck = true;
        PVPMenu.Open();
        var menu = WaitFor<PVPMenu>();
        menu.RoomView.FightAllButtonClicked += () => Assert.Fail("a fight that the player hasn't chosen");
        // the arena's own answer
        Seconds(2);
        var room = hasAnswered ? LeaguePage.CreateRoom() : null;
        menu.ApplyStatus(room, PVPManager.Instance.ActiveDeck, statusCode, new StatusData());

        // until the prize can be taken
        Seconds(4);
        Press(Key.Enter);
        Frames(5);
        Press(Key.Enter);
        Seconds(1);
        Assert.True(menu.RoomView.IsShown);
    }

    [Fact]
    public void A_person_bought_while_the_defence_is_being_edited_can_be_placed_at_once()
    {
        var menu = OpenWithAnswer(StatusData.NeedsDeck);
        Seconds(1);
        Tap(Menus.CoinsBar!);
        WaitFor<ShopMenu>();
        Give("unit h_cop");
        Press(Key.Escape);
        WaitFor<PVPMenu>();
        var cards = menu.Object.GetInChildren<EditDeckView>().Single().Grid.CardRow.Buttons;
        Assert.Contains(cards, card => card.Unit.CreatureType == CreatureType.h_cop);
    }

    [Fact]
    public void A_dog_tag_just_won_is_counted_when_its_animation_arrives()
    {
        var rows = OpenWithAnswer(StatusData.None).Object.GetInChildren<LeaderboardRow>();
        var own = rows.Single(row => row.ShownEntry.IsMe);
        // the tag is still flying to the player's score
        Assert.Equal((12, 5, 3), (rows.Count(), own.ShownEntry.Place, own.Score));
        Seconds(4);
        Assert.Equal(4, own.Score);

        // a beaten rival can't be challenged again, even if he has beaten the player since
        Assert.False(rows.Single(row => row.ShownEntry.Place == 4).Object.Require<PVPUserPanel>().AttackButton.Object.Active);
    }

    [Fact]
    public void Every_figure_fits_into_its_place_on_the_podium()
    {
        var podium = OpenWithAnswer(StatusData.None).Object.AddRect("podium", TextAnchor.MiddleCenter, 0, 0, 300, 200).Object;
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople)
        {
            var champion = new SkinnedCreature(person.UnitId, 0);
            var entry = new LeaderboardRow.Entry(1, "Dot", 7);
            var container = Podium.AddPlace(podium, entry, champion, PVPUserPanel.TagPicture, 20).Row.Object;
            var figure = container.GetInChildren<FigureRenderer>().Single();
            float top = figure.Object.Rect.AnchoredPosition.Y + figure.Object.Scale.Y * figure.Measure().Top;
            Assert.True(top <= container.Rect.Size.Y, $"{champion} reaches up to {top}");
        }
    }

    [Fact]
    public void A_promotion_is_announced_before_a_fight_can_begin()
    {
        OpenWithAnswer(StatusData.None, statusData: null, new PromotedUser("Dot", Rank: 2));
        Seconds(0.1f);
        Assert.IsType<PVPInstaPromotedPlayers>(Menus.CurrentMenu);
    }

    [Fact]
    public void Without_rivals_the_grey_button_explains_why_and_starts_no_fight()
    {
        var view = OpenWithAnswer(StatusData.None).RoomView;
        view.FightAllButtonClicked += () => Assert.Fail("a fight against nobody");

        var emptyRoom = new Room { League = 4, MaxLeague = 10, Size = 12, UserIds = ["me"], Nicks = ["me"], Ranks = [0], Medals = [0] };
        foreach (var (room, reason) in new (Room?, string)[] { (null, "closed"), (emptyRoom, "userPanel.findUser") })
        {
            view.ApplyRoom(room);
            Tap(view.FightAllButton);
            Seconds(0.3f);

            var warning = Scene.Roots.SelectMany(it => it.GetInChildren<WarningMessage>()).Single(it => it.IsActiveInScene);
            Assert.Equal(LocalizationManager.Instance.Get("gui.menu.pvp.main.roomView." + reason), warning.Message.Text);
        }
    }
}
