namespace Skelmoor.Workbench;

/// <summary>
/// Chooses the deck for a mission: the usual one, or one with other people if too few of the usual ones can hurt the enemies there.
/// </summary>
static class RoadDeck
{
    const int MostPeople = 5, FewestOfKind = 3;

    /// <param name="usual">the deck for most missions</param>
    public static CreatureType[] Choose(
        MissionInfo mission, IReadOnlyList<CreatureType> usual, IEnumerable<CreatureType> owned, Func<CreatureType, int> levelOf)
    {
        if (RoadWish.FindMissing(mission, usual) is not { } kind)
            return [.. usual];
        bool wantsShooters = kind == DamageType.Range;
        double leastLevel = usual.Average(levelOf) - RoadWish.MostLevelsBehind;
        var ofKind = owned.Where(it => IsPerson(it) && UnitsManager.IsShooter(it) == wantsShooters && levelOf(it) >= leastLevel)
            .OrderByDescending(levelOf).ToList();
        if (ofKind.Count < FewestOfKind)
            return [.. usual];
        // only melee fighters break a barricade, so one is included
        CreatureType[] breaker = [];
        if (wantsShooters)
            breaker = [.. usual.Where(static it => IsPerson(it) && !UnitsManager.IsShooter(it)).TakeLast(1)];
        CreatureType[] people = [.. ofKind.Take(MostPeople - breaker.Length), .. breaker];
        var things = owned.Where(UnitsManager.IsHumanItem).OrderByDescending(usual.Contains).ThenByDescending(levelOf);
        return [.. people, .. things.Take(UnitsManager.MaxUnitsForBattle - people.Length)];
    }

    static bool IsPerson(CreatureType card) => UnitsManager.IsCollectableHumanPerson(card);
}
