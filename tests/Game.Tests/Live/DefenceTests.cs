namespace Skelmoor.Tests;

public sealed class DefenceTests : OnMapTest
{
    void Drag(Component from, Vector2 to)
    {
        var start = MiddleOf(from);
        Hand.Press(start.X, start.Y).MoveBy(to.X - start.X, to.Y - start.Y, frames: 12).Release().Wait(2);
    }

    [Fact]
    public void People_are_seated_moved_replaced_and_taken_back_and_nobody_is_no_defence()
    {
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Take(4))
            UnitsManager.Instance.SetUnitOwned(person.UnitId);
        Frames(60);
        var editor = EditDeckView.Add(Menus.BackBars);
        List<ServerUnit>? saved = null;
        editor.SaveDeckButtonClicked += (deck, _) => saved = deck;
        editor.Show([[], [], [], []], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);
        var (cells, cards) = (editor.Grid.Cells, editor.Grid.Row.Buttons);
        Tap(editor, "SAVE");
        Assert.Null(saved);

        Drag(cards[0], MiddleOf(cells[0]));
        Drag(cards[0], MiddleOf(cells[1]));
        Assert.Single(editor.Grid.Units);
        Drag(cards[1], MiddleOf(cells[15]));
        Drag(cards[2], MiddleOf(cells[6]));
        Drag(cells[15], MiddleOf(cells[0]));
        Tap(cells[6]);
        Drag(cards[2], MiddleOf(cells[5]));
        Drag(cells[5], new Vector2(5, 5));
        Assert.Equal([false, true, false], cards.Take(3).Select(static it => it.Blocked));
        int left = WebConfigParams.Instance.PVPWaterAmount - cards[1].UnitCost.Amount;
        Assert.Equal($"{left}", editor.Object.GetInChildren<FillBar>().Single().Label!.Text);
        Tap(editor, "SAVE");
        Assert.Equal([new ServerUnit(cards[1].Unit.CreatureType, 0, 0)], saved);
    }
    [Fact]
    public void A_changed_plan_is_left_for_another_only_after_a_yes()
    {
        var person = UnitsManager.Instance.CollectableHumanPeople.First().UnitId;
        UnitsManager.Instance.SetUnitOwned(person);
        Frames(60);
        var editor = EditDeckView.Add(Menus.BackBars);
        editor.Show([[new ServerUnit(person, 3, 0)], [new ServerUnit(person, 9, 0)], [], []], activeDeckIndex: 0, currentLeague: 1);
        Seconds(1);
        Tap(editor, "2");
        Assert.Equal(9, Seat());
        Drag(editor.Grid.Cells[9], MiddleOf(editor.Grid.Cells[5]));

        Tap(editor, "1");
        Tap(WaitFor<UnsavedPlanMenu>(), "NO");
        Seconds(1);
        Assert.Equal(5, Seat());
        Tap(editor, "1");
        Tap(WaitFor<UnsavedPlanMenu>(), "YES");
        Assert.Equal(3, Seat());

        int Seat() => editor.Grid.Cells.Single(static it => !it.Unit.IsNone).Index;
    }
}
