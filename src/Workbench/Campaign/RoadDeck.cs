namespace Skelmoor.Workbench;

/// <summary>
/// Chooses the deck for a mission: the usual one, or one with other people if too many of the usual ones do no harm there.
/// </summary>
static class RoadDeck
{
    const int MostPeople = 5, FewestOfKind = 3;

    /// <param name="usual">the deck where the mission asks for no others</param>
    public static CreatureType[] Choose(
        MissionInfo mission, IReadOnlyList<CreatureType> usual, IEnumerable<CreatureType> owned, Func<CreatureType, int> levelOf)
    {
        if (RoadWish.FindMissing(mission, usual) is not { } kind)
            return [.. usual];
        bool wantsShooters = kind == DamageType.Range;
        double level = usual.Average(levelOf);
        var right = owned.Where(it => IsPerson(it) && UnitsManager.IsShooter(it) == wantsShooters)
            .Where(it => levelOf(it) >= level - RoadWish.MostLevelsBehind)
            .OrderByDescending(levelOf).ToList();
        if (right.Count < FewestOfKind)
            return [.. usual];
        // only people who fight by hand break a barricade
        var breaker = usual.Where(it => wantsShooters && IsPerson(it) && !UnitsManager.IsShooter(it)).TakeLast(1).ToList();
        var people = right.Take(MostPeople - breaker.Count).Concat(breaker).ToList();
        var things = owned.Where(UnitsManager.IsHumanItem).OrderByDescending(usual.Contains).ThenByDescending(levelOf);
        return [.. people, .. things.Take(UnitsManager.MaxUnitsForBattle - people.Count)];
    }

    static bool IsPerson(CreatureType card) => UnitsManager.IsCollectableHumanPerson(card);
}
