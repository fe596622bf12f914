namespace Skelmoor.Debugging;

/// <summary>How the player fights in turns: between two waves it puts people on cells and things on the road.</summary>
sealed partial class CardPlayer
{
    /// <summary>Does nothing while a wave is fought.</summary>
    public void PrepareWave(WaveGameplayController waves)
    {
        if (!waves.IsInStrategyMode)
            return;
        LookAtRoad();
        while (ChooseForCell(waves) is { } card && FindCellFor(card, waves) is { } cell)
            waves.Cells.Put(card, cell);
        foreach (var card in waves.Buttons.Where(static it => it.IsItem).ToArray())
        {
            if (!card.Blocked && FindPlaceFor(card.Unit.CreatureType) is { } at && !waves.Cells.Items.Any(it => it.Position.X == at.X))
                waves.Cells.Put(card, new Vector3(at.X, 0, at.Y));
        }
        waves.StartBattle();
    }

    /// <summary>The dearest unit that the water pays for, and as many fighters as shooters.</summary>
    static PVPHireButton? ChooseForCell(WaveGameplayController waves)
    {
        int shooters = waves.Deck.Count(IsShooter);
        bool wantsShooter = shooters < waves.Deck.Count() - shooters;
        return waves.Buttons.Where(static it => it is { Blocked: false, IsItem: false })
            .OrderBy(it => IsShooter(it.Unit.CreatureType) != wantsShooter)
            .ThenByDescending(static it => it.UnitCost.Amount)
            .FirstOrDefault();
    }

    /// <summary>Fighters stand in front, shooters behind them, and both in the middle first.</summary>
    static BattleUnitCell? FindCellFor(PVPHireButton card, WaveGameplayController waves)
    {
        int side = IsShooter(card.Unit.CreatureType) ? 1 : -1;
        return waves.Cells.Cells.Where(static it => it.Unit.IsNone)
            .OrderBy(it => side * waves.Parameters.PlaceOf(it.Index).X)
            .ThenBy(it => MathF.Abs(waves.Parameters.PlaceOf(it.Index).Y - GameController.RoadMiddleZ))
            .FirstOrDefault();
    }
}
