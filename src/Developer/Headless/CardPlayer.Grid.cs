namespace Skelmoor.Debugging;

/// <summary>How the player fights in turns: between two waves, it places people on cells and items on the road.</summary>
sealed partial class CardPlayer
{
    /// <summary>The people that the player may place; null for all.</summary>
    public IReadOnlyList<CreatureType>? AllowedPeople { get; init; }

    /// <summary>Places people and items for the next wave, and starts it. Does nothing during a wave.</summary>
    public void PlaceUnitsAndStartWave(WaveGameplayController waves)
    {
        if (!waves.IsInStrategyMode)
            return;

        UpdateUnits();
        while (ChooseForCell(waves) is { } card && FindCell(card, waves) is { } cell)
            waves.Cells.Put(card, cell);

        foreach (var card in waves.Buttons.Where(it => it.IsItem).ToArray())
            PlaceItem(card, waves);

        waves.StartBattle();
    }

    void PlaceItem(PVPHireButton card, WaveGameplayController waves)
    {
        if (card.Blocked || FindDropPosition(card.Unit.CreatureType) is not { } position)
            return;

        bool isTaken = waves.Cells.ItemButtons.Any(it => it.Position.X == position.X);
        if (!isTaken)
            waves.Cells.Put(card, new Vector3(position.X, 0, position.Y));
    }

    PVPHireButton? ChooseForCell(WaveGameplayController waves)
    {
        var people = waves.Buttons.Where(it => !it.Blocked && !it.IsItem);
        var available = people.Where(it => AllowedPeople == null || AllowedPeople.Contains(it.Unit.CreatureType)).ToList();
        if (policy == Policy.Random)
            return available.Count == 0 ? null : available[random.Next(available.Count)];

        bool prefersShooter = PrefersShooter(waves);
        // the survivors also fight in the next wave, so they should not be poisoned
        bool avoidsPoison = policy == Policy.Thinking && !battle.BattleMode.HasPvpRightTeam;
        return available
            .OrderByDescending(it => UnitsManager.IsShooter(it.Unit.CreatureType) == prefersShooter)
            .ThenBy(it => avoidsPoison && IsPoisonable(it.Unit.CreatureType))
            .ThenByDescending(it => it.UnitCost.Amount)
            .FirstOrDefault();
    }

    static bool IsPoisonable(CreatureType person) => UnitsManager.GetTemplate(person).DamageResistConfig.GetResist(DamageType.Poison) < 1;

    bool PrefersShooter(WaveGameplayController waves)
    {
        // melee fighters do better against people
        if (policy == Policy.Thinking && battle.BattleMode.HasPvpRightTeam)
            return false;

        // most players want as many shooters as fighters
        int shooterCount = waves.Deck.Count(UnitsManager.IsShooter);
        return shooterCount < waves.Deck.Count() - shooterCount;
    }

    /// <summary>
    /// Finds a free cell in front or at the back, near the middle. Most players put melee fighters in front. Against zombies, shooters do
    /// better there: they get more shots, and the melee fighters arrive together.
    /// </summary>
    BattleUnitCell? FindCell(PVPHireButton card, WaveGameplayController waves)
    {
        var free = waves.Cells.Cells.Where(it => it.Unit.IsNone).ToList();
        if (policy == Policy.Random)
            return free.Count == 0 ? null : free[random.Next(free.Count)];

        bool areShootersInFront = policy == Policy.Thinking && !battle.BattleMode.HasPvpRightTeam;
        bool isInFront = UnitsManager.IsShooter(card.Unit.CreatureType) == areShootersInFront;
        // the front is on the right, where X is greatest
        int sign = isInFront ? -1 : 1;
        return free
            .OrderBy(it => sign * waves.Parameters.GetUnitPositionForSpawn(it.Index).X)
            .ThenBy(it => MathF.Abs(waves.Parameters.GetUnitPositionForSpawn(it.Index).Y - GameController.RoadMiddleZ))
            .FirstOrDefault();
    }
}
