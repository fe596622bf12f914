using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The team screen, and the greeting of new units.</summary>
public sealed class TeamTests : HudTest
{
    static UnitsManager Units => UnitsManager.Instance;

    public TeamTests() => FreshStart.LoadPlayer();

    /// <summary>Fills the deck with the others, and opens the team screen to place this unit.</summary>
    TeamMenu OpenToPlace(CreatureType unit, params CreatureType[] others)
    {
        foreach (var other in others)
            Units.SetUnitOwned(other);

        // these and the player's first unit fill the deck
        Assert.Equal(UnitsManager.MaxUnitsForBattle, Units.UnitsSelectedForBattle.Count);
        Units.SetUnitOwned(unit);

        var team = Menus.Present<TeamMenu>()!;
        team.ShowUnitToUsePanel(unit);
        Seconds(1);

        return team;
    }

    static UnitButton GetTile(TeamMenu team, CreatureType unit) => team.Object.GetInChildren<UnitButton>().Single(it => it.UnitId == unit);

    /// <summary>Drags a tile onto another, and holds it there. The first movement only begins the drag.</summary>
    Hand Hold(UnitButton tile, UnitButton target)
    {
        var start = GetCenter(tile);
        var distance = GetCenter(target) - start;
        return Hand.Press(start.X, start.Y).MoveBy(0, 30).MoveBy(distance.X, distance.Y - 30);
    }

    void Drag(UnitButton tile, UnitButton target) => Hold(tile, target).Release();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_unit_replaces_the_unit_that_it_is_dragged_onto_or_that_is_tapped(bool isDragged)
    {
        var team = OpenToPlace(item_barrel, h_farmer, h_cop, h_builder, h_carlos, h_jailer);
        int place = Units.UnitsSelectedForBattle.ToList().IndexOf(h_cop);

        // a drag that ends because the player switches to another window replaces nobody
        Hold(GetTile(team, item_barrel), GetTile(team, h_cop)).SwitchWindow();
        Seconds(1);
        Assert.Equal(h_cop, Units.UnitsSelectedForBattle[place]);

        if (isDragged)
            Drag(GetTile(team, item_barrel), GetTile(team, h_cop));
        else
            Tap(GetTile(team, h_cop));

        Seconds(1);
        Assert.Equal(item_barrel, Units.UnitsSelectedForBattle[place]);
        // the replaced unit comes first in the collection
        Assert.Equal(h_cop, team.Object.GetInChildren<TeamMenuPanelCollection>().Single().Buttons[0].UnitId);
        Assert.False(team.Locked);
    }

    /// <summary>The other skins of h_judi belong to the same set as she does, that of h_cop to another.</summary>
    [Fact]
    public void A_tile_shows_each_set_once()
    {
        foreach (var skin in (SkinnedCreature[])[new(h_judi, 1), new(h_judi, 2), new(h_cop, 1)])
            UnitSkinsManager.Instance.SetOwnedSkin(skin);

        Assert.Empty(UnitSkinsManager.Instance.GetJoinableUnitSets(h_judi));
        Assert.Equal([UnitSet.Marines], UnitSkinsManager.Instance.GetJoinableUnitSets(h_cop));
    }

    [Fact]
    public void Dragging_a_unit_from_the_collection_to_the_deck_explains_how_to_choose_it()
    {
        WarningMessageManager.Add(Canvas);

        var team = Menus.Present<TeamMenu>()!;
        Seconds(1);
        Drag(team.Object.GetInChildren<TeamMenuPanelCollection>().Single().Buttons[0],
            team.Object.GetInChildren<TeamMenuPanelDefenders>().Single().Buttons[0]);
        Frames(3);
        Assert.Contains(LocalizationManager.Instance.Get("gui.menu.team.howToBoard"),
            Canvas.GetInChildren<TextV2>().Select(it => it.Text));
    }

    [Fact]
    public void The_team_screen_shows_the_collection_when_reopened_after_an_unfinished_choice()
    {
        OpenToPlace(item_barrel, h_farmer, h_cop, h_builder, h_carlos, h_jailer).RaiseMenuClosed();
        Seconds(1);
        var team = Menus.Present<TeamMenu>()!;
        Assert.True(team.Object.GetInChildren<TeamMenuPanelCollection>().Single().Buttons[0].IsActiveInScene);
    }

    /// <summary>The XP for a tile may still be flying when the screen opens.</summary>
    [Fact]
    public void A_rank_gained_while_the_team_screen_is_open_unlocks_its_people_there()
    {
        var team = Menus.Present<TeamMenu>()!;
        Seconds(1);
        Assert.Equal(UnitButton.ButtonType.LockedByRank, GetTile(team, h_cop).CurrentButtonType);
        RankStorage.Instance.AddXP(RankStorage.Instance.RequiredXP);
        Seconds(1);
        Assert.Equal(UnitButton.ButtonType.AvailableToHire, GetTile(team, h_cop).CurrentButtonType);
    }

    [Fact]
    public void There_is_no_hint_while_a_unit_is_being_placed()
    {
        // enough for a level, for which the screen has a hint
        foreach (var item in ItemStorage.Instance.AllItems)
            ItemStorage.Instance.AddItem(item.Id, 1);

        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 500);
        var team = OpenToPlace(item_barrel, h_farmer, h_cop, h_builder, h_carlos, h_jailer);
        Assert.Empty(team.Object.GetInChildren<BalloonMessage>());
        team.OnBackKeyPressed();
        Assert.Single(team.Object.GetInChildren<BalloonMessage>());
    }

    /// <summary>h_specops costs rage, as items do, so he can't be hired at the beginning of a battle.</summary>
    [Theory]
    [InlineData(item_turret)]
    [InlineData(h_specops)]
    public void The_last_person_who_costs_water_cannot_be_replaced(CreatureType newcomer)
    {
        var team = OpenToPlace(newcomer, item_barrel, item_medkit, item_generator, item_red_barrel, item_molotov);
        Tap(GetTile(team, h_naked));
        Seconds(1);
        Assert.Contains(h_naked, Units.UnitsSelectedForBattle);
        Tap(GetTile(team, item_barrel));
        Seconds(1);
        Assert.Contains(newcomer, Units.UnitsSelectedForBattle);
    }

    [Fact]
    public void Every_unit_finishes_its_greeting_and_waits_for_a_tap()
    {
        SkinnedCreature[] all = [.. Units.HumanUnits.Select(it => new SkinnedCreature(it.UnitId, 0))];
        int callbacks = 0;
        UnitGreetingMenu.Greet(all[..1], () => callbacks++);
        UnitGreetingMenu.Greet(all[1..], () => callbacks++);

        var menu = Menus.CurrentMenu!;
        foreach (var _ in all)
        {
            Assert.True(menu.IsShowing);
            // neither a tap nor the back key cuts a greeting short
            Hand.Tap(100, 100);
            menu.OnBackKeyPressed();
            Seconds(10);
            Hand.Tap(100, 100);
        }

        Seconds(0.5f);
        Assert.Equal((2, true), (callbacks, Menus.AllMenusAreClosedAndNotBusy));
    }
}
