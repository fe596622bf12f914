using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The editor for the player's arena deck.</summary>
public sealed class EditDeckTests : OnMapTest
{
    void Drag(Component from, Vector2 to)
    {
        var start = GetCenter(from);
        Hand.Press(start.X, start.Y).MoveBy(to.X - start.X, to.Y - start.Y, frames: 12).Release().Wait(2);
    }

    /// <summary>Adds the deck editor, hidden, for a player with this many people.</summary>
    static EditDeckView AddEditor(int ownedPeople)
    {
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Take(ownedPeople))
            UnitsManager.Instance.SetUnitOwned(person.UnitId);

        Frames(60);
        return EditDeckView.Add(Menus.BackBars);
    }

    [Fact]
    public void The_deck_editor_places_moves_replaces_and_removes_people_and_saves_no_empty_deck()
    {
        var editor = AddEditor(ownedPeople: 4);
        List<ServerUnit>? savedDeck = null;
        editor.SaveDeckButtonClicked += (deck, _) => savedDeck = deck;
        editor.Show([[], [], [], []], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);

        var cells = editor.Grid.Cells;
        var cards = editor.Grid.CardRow.Buttons;

        // the grid is still empty
        Tap(editor, "SAVE");
        Assert.Null(savedDeck);

        // a person can be placed once
        Drag(cards[0], GetCenter(cells[0]));
        Drag(cards[0], GetCenter(cells[1]));
        Assert.Single(editor.Grid.Units);

        // a drag that ends because the player switches to another window drops nothing
        var cell = GetCenter(cells[0]);
        Hand.Press(cell.X, cell.Y).MoveBy(5 - cell.X, 5 - cell.Y, frames: 12).SwitchWindow();
        Assert.Single(editor.Grid.Units);

        Drag(cards[1], GetCenter(cells[15]));
        Drag(cards[2], GetCenter(cells[6]));
        // the second person replaces the first
        Drag(cells[15], GetCenter(cells[0]));

        // the third is removed by a tap, and then by a drag off the grid
        Tap(cells[6]);
        Drag(cards[2], GetCenter(cells[5]));
        Drag(cells[5], new Vector2(5, 5));

        // only the second person is left
        Assert.Equal([false, true, false], cards.Take(3).Select(it => it.Blocked));

        int remainingWater = WebConfigParams.Instance.PVPWaterAmount - cards[1].UnitCost.Amount;
        Assert.Equal($"{remainingWater}", editor.Object.GetInChildren<FillBar>().Single().Label.Text);
        Tap(editor, "SAVE");
        Assert.Equal([new ServerUnit(cards[1].Unit.CreatureType, Position: 0, SkinId: 0)], savedDeck);
    }

    /// <summary>Presses Enter on a card, as if the arrow keys had selected it.</summary>
    static void PressEnterOn(PVPHireButton card)
    {
        EventSystem.SelectTemporarily(card.Object);
        Press(Key.Enter);
    }

    [Fact]
    public void Enter_places_a_person_once_and_moves_him_over_the_free_cells_and_back_to_his_card()
    {
        var editor = AddEditor(ownedPeople: 4);
        editor.Show([[], [], [], []], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);

        var grid = editor.Grid;
        var card = grid.CardRow.Buttons[1];
        Drag(grid.CardRow.Buttons[0], GetCenter(grid.Cells[2]));
        int water = Water();

        foreach (int cell in new[] { 0, 1, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15 })
        {
            PressEnterOn(card);
            Assert.Equal(card.Unit, grid.Cells[cell].Unit);
            Assert.Equal((2, water - card.UnitCost.Amount), (grid.Units.Count(), Water()));
        }

        PressEnterOn(card);
        Assert.Equal((1, water), (grid.Units.Count(), Water()));

        int Water() => int.Parse(editor.Object.GetInChildren<FillBar>().Single().Label.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_person_too_expensive_to_add_can_replace_one_whose_refund_covers_the_price(bool usesKeys)
    {
        // seven people on the first seven cells, without skins
        ServerUnit[] deck = [new(h_naked, 0, 0), new(h_jailer, 1, 0), new(h_judi, 2, 0), new(h_medic, 3, 0),
            new(h_cop, 4, 0), new(h_farmer, 5, 0), new(h_builder, 6, 0)];
        foreach (var person in deck.Select(it => it.CreatureType).Concat([h_chopper, h_heavyGuard]))
            UnitsManager.Instance.SetUnitOwned(person);

        Frames(60);

        var editor = EditDeckView.Add(Menus.BackBars);
        editor.Show([deck], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);

        var cells = editor.Grid.Cells;
        var row = editor.Grid.CardRow;
        var rider = GetCard(h_chopper);
        var guard = GetCard(h_heavyGuard);
        Assert.Equal((true, false, false), (rider.CanBeDragged, guard.CanBeDragged, GetCard(h_naked).CanBeDragged));

        TurnPage();

        // 8 water are left. No refund is large enough for the guard, so he can't even be dragged.
        Assert.Equal("38 more water needed", GetWarningAfter(() => Tap(guard)));
        Assert.Equal("38 more water needed", GetWarningAfter(() => Drag(guard, GetCenter(cells[1]))));
        // an empty cell refunds nothing, and the person on the first cell too little
        Assert.Equal("23 more water needed", GetWarningAfter(() => Drag(rider, GetCenter(cells[9]))));
        Assert.Equal("11 more water needed", GetWarningAfter(() => Drag(rider, GetCenter(cells[0]))));
        Assert.Equal((8, 7), (Water(), editor.Grid.Units.Count()));

        Assert.Equal("38 more water needed", GetWarningAfter(() => PressEnterOn(guard)));
        Assert.Equal((8, 7), (Water(), editor.Grid.Units.Count()));

        // the second person's refund is enough
        if (usesKeys)
            PressEnterOn(rider);
        else
            Drag(rider, GetCenter(cells[1]));

        Assert.Equal((7, h_chopper, 7), (Water(), cells[1].Unit.CreatureType, editor.Grid.Units.Count()));

        PVPHireButton GetCard(CreatureType person) => row.Buttons.Single(card => card.Unit.CreatureType == person);

        int Water() => int.Parse(editor.Object.GetInChildren<FillBar>().Single().Label.Text);

        // the row of cards has more than one page, and these two are on the next
        void TurnPage()
        {
            Assert.False(row.IsInView(guard.Object.Rect));
            Tap(row.Object.Parent.GetInChildren<GreenButton>().Single());
            Seconds(2);
            Assert.True(row.IsInView(guard.Object.Rect) && row.IsInView(rider.Object.Rect));
        }
    }

    [Fact]
    public void The_row_of_cards_follows_even_a_short_drag()
    {
        var editor = AddEditor(ownedPeople: 12);
        editor.Show([[]], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);

        var row = editor.Grid.CardRow;
        var start = GetCenter(row.Buttons[2]);
        Hand.Press(start.X, start.Y).MoveBy(-20, 0, frames: 10);
        Assert.InRange(row.Content.AnchoredPosition.X, -20, -1);
        Hand.Release();
    }

    [Fact]
    public void The_player_is_warned_that_a_unit_which_only_attacks_barricades_wont_attack_here()
    {
        UnitsManager.Instance.SetUnitOwned(h_welder);
        Frames(60);

        var editor = EditDeckView.Add(Menus.BackBars);
        editor.Show([[]], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);

        var welder = editor.Grid.CardRow.Buttons.Single(card => card.Unit.CreatureType == h_welder);
        Assert.Equal(Texts.Get("placing.decoy"), GetWarningAfter(() => Drag(welder, GetCenter(editor.Grid.Cells[0]))));
    }

    static string GetWarningAfter(Action action)
    {
        action();
        return Scene.Roots.SelectMany(it => it.GetInChildren<WarningMessage>()).Last(it => it.IsActiveInScene).Message.Text;
    }

    [Fact]
    public void Switching_from_an_unsaved_deck_to_another_needs_a_confirmation()
    {
        var person = UnitsManager.Instance.CollectableHumanPeople.First().UnitId;
        UnitsManager.Instance.SetUnitOwned(person);
        Frames(60);

        var editor = EditDeckView.Add(Menus.BackBars);
        ServerUnit[] first = [new(person, Position: 3, SkinId: 0)], second = [new(person, Position: 9, SkinId: 0)];
        editor.Show([first, second, [], []], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);
        Tap(editor, "2");
        Assert.Equal(9, GetCell());
        Drag(editor.Grid.Cells[9], GetCenter(editor.Grid.Cells[5]));

        Tap(editor, "1");
        Tap(WaitFor<UnsavedDeckMenu>(), "NO");
        Seconds(1);
        Assert.Equal(5, GetCell());
        Tap(editor, "1");
        Tap(WaitFor<UnsavedDeckMenu>(), "YES");
        Assert.Equal(3, GetCell());

        int GetCell() => editor.Grid.Cells.Single(it => !it.Unit.IsNone).Index;
    }
}
