namespace Skelmoor.Debugging;

/// <summary>How the player fights in turns: between two waves it puts people on cells and things on the road.</summary>
sealed partial class CardPlayer
{
    /// <summary>Those whom the player places; none is everybody.</summary>
    public IReadOnlyList<CreatureType>? Crew { get; init; }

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

    PVPHireButton? ChooseForCell(WaveGameplayController waves)
    {
        var affordable =
            waves.Buttons.Where(it => it is { Blocked: false, IsItem: false } && Crew?.Contains(it.Unit.CreatureType) != false).ToList();
        if (policy == Policy.Random)
            return affordable.Count == 0 ? null : affordable[dice.Next(affordable.Count)];
        return affordable
            .OrderBy(it => UnitsManager.IsShooter(it.Unit.CreatureType) != WantsShooter(waves))
            .ThenBy(it => policy == Policy.Thinking && !battle.BattleMode.HasPvpRightTeam && IsPoisonable(it.Unit.CreatureType))
            .ThenByDescending(static it => it.UnitCost.Amount)
            .FirstOrDefault();
    }

    /// <summary>Whoever survives a wave fights in the next, and poison leaves nobody the time.</summary>
    static bool IsPoisonable(CreatureType person) => UnitsManager.TemplateOf(person).DamageResistConfig.GetResist(DamageType.Poison) < 1;

    /// <summary>Most players want as many shooters as fighters. People who are shot at are better met at arm's length.</summary>
    bool WantsShooter(WaveGameplayController waves)
    {
        if (policy == Policy.Thinking && battle.BattleMode.HasPvpRightTeam)
            return false;
        int shooters = waves.Deck.Count(UnitsManager.IsShooter);
        return shooters < waves.Deck.Count() - shooters;
    }

    /// <summary>
    /// In the middle first, and most players put fighters in front. Against zombies it pays to let them come: shooters in front get more
    /// shots, and the fighters behind them arrive together.
    /// </summary>
    BattleUnitCell? FindCellFor(PVPHireButton card, WaveGameplayController waves)
    {
        var free = waves.Cells.Cells.Where(static it => it.Unit.IsNone).ToList();
        if (policy == Policy.Random)
            return free.Count == 0 ? null : free[dice.Next(free.Count)];
        bool areShootersInFront = policy == Policy.Thinking && !battle.BattleMode.HasPvpRightTeam;
        int side = UnitsManager.IsShooter(card.Unit.CreatureType) == areShootersInFront ? -1 : 1;
        return free
            .OrderBy(it => side * waves.Parameters.PlaceOf(it.Index).X)
            .ThenBy(it => MathF.Abs(waves.Parameters.PlaceOf(it.Index).Y - GameController.RoadMiddleZ))
            .FirstOrDefault();
    }
}
