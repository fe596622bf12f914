using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class CarolsTests : BattleTest
{
    static XmasEventController Mode => (XmasEventController)Battle.BattleMode;

    [Fact]
    public void Survivors_stand_on_their_cells_again_and_the_attempt_ends_when_nobody_is_left()
    {
        CarolsPage.SetUp();
        BeginAsSet();
        ((MinivanBehaviour)Battle.HumanBase!).InitHealth(health: 9999, shield: 0);
        int rounds = 0, survivors = 0;
        while (true)
        {
            Until(static () => Mode.Waves is { IsInStrategyMode: true } || Battle.BattleState != GameController.BattleStateEnum.InProgress, 200);
            if (!Mode.Waves.IsInStrategyMode)
                break;
            Assert.True(++rounds < 40);
            var grid = Mode.Waves.Cells;
            foreach (var cell in grid.Cells.Where(static it => it.Blocked))
            {
                survivors++;
                Assert.Contains(Battle.LeftTeam.TeamUnits, it => it.CreatureType == cell.Unit.CreatureType && it.XZ == Mode.Waves.Parameters.PlaceOf(cell.Index));
            }
            foreach (var card in Mode.Waves.Buttons)
                grid.Put(card, grid.Cells.Last(static it => it.Unit.IsNone));
            Mode.Waves.StartBattle();
        }
        Assert.True(survivors > 0 && Mode.Waves.CurrentWave > 0 && Mode.EventCounters[0].ScoreInCurrentBattle > 0);
        Assert.DoesNotContain("van", Mode.BattleEndReason);
        Until(static () => Battle.IsOver);
    }
}
