namespace Skelmoor.Workbench;

/// <summary>
/// Chooses the deck for a mission: the default one, or one with other people if too few of the default ones can hurt the enemies there.
/// </summary>
static class MissionDeck
{
    /// <summary>The most people in a changed deck, and the fewest people of the needed kind for which the deck is changed.</summary>
    const int MaxPeople = 5, MinOfKind = 3;

    /// <param name="defaultDeck">the deck for most missions</param>
    public static CreatureType[] Choose(
        MissionInfo mission, IReadOnlyList<CreatureType> defaultDeck, IReadOnlyCollection<CreatureType> owned,
        Func<CreatureType, int> getLevel)
    {
        if (!UnitsManager.CanChooseDeck(owned.Count) || DefeatAdvice.FindMissingDamage(mission, defaultDeck) is not { } kind)
            return [.. defaultDeck];

        bool wantsShooters = kind == DamageType.Range;
        double minLevel = defaultDeck.Average(getLevel) - DefeatAdvice.MaxLevelsBehind;
        var matching = owned.Where(it => IsPerson(it) && UnitsManager.IsShooter(it) == wantsShooters && getLevel(it) >= minLevel)
            .OrderByDescending(getLevel).ToList();
        if (matching.Count < MinOfKind)
            return [.. defaultDeck];

        // before the last wave, only melee fighters break a barricade, so one is included
        CreatureType[] breaker = [];
        if (wantsShooters)
            breaker = [.. defaultDeck.Where(it => IsPerson(it) && !UnitsManager.IsShooter(it)).TakeLast(1)];

        CreatureType[] people = [.. matching.Take(MaxPeople - breaker.Length), .. breaker];
        var items = owned.Where(UnitsManager.IsHumanItem).OrderByDescending(defaultDeck.Contains).ThenByDescending(getLevel);
        return [.. people, .. items.Take(UnitsManager.MaxUnitsForBattle - people.Length)];
    }

    static bool IsPerson(CreatureType card) => UnitsManager.IsCollectableHumanPerson(card);
}
