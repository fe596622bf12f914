namespace Skelmoor.Workbench;

/// <summary>The deck of a player who has looked at who waits in the road: if hardly a bullet or hardly a blow does any harm there, others come along.</summary>
static class RoadDeck
{
    /// <summary>Of what the better kind of damage does; below it the other kind stays at home.</summary>
    const double LeastUse = 0.6;

    const int MostPeople = 5, FewestOfKind = 3;

    /// <summary>People so far behind the deck are no help, whatever they carry.</summary>
    const int MostLevelsBehind = 5;

    /// <param name="usual">taken along wherever nobody asks for others</param>
    public static CreatureType[] Choose(
        MissionInfo mission, IReadOnlyList<CreatureType> usual, IEnumerable<CreatureType> owned, Func<CreatureType, int> levelOf)
    {
        if (FindKindAskedFor(mission) is not { } kind)
            return [.. usual];
        bool wantsShooters = kind == DamageType.Range;
        double level = usual.Average(levelOf);
        var right = owned.Where(it => IsPerson(it) && UnitsManager.IsShooter(it) == wantsShooters && levelOf(it) >= level - MostLevelsBehind)
            .OrderByDescending(levelOf).ToList();
        if (right.Count < FewestOfKind)
            return [.. usual];
        // only hands break a barricade
        var breaker = usual.Where(it => wantsShooters && IsPerson(it) && !UnitsManager.IsShooter(it)).TakeLast(1).ToList();
        var people = right.Take(MostPeople - breaker.Count).Concat(breaker).ToList();
        var things = owned.Where(UnitsManager.IsHumanItem).OrderByDescending(usual.Contains).ThenByDescending(levelOf);
        return [.. people, .. things.Take(UnitsManager.MaxUnitsForBattle - people.Count)];
    }

    /// <summary>None where blows and bullets both do enough harm, so that nobody need stay at home.</summary>
    public static DamageType? FindKindAskedFor(MissionInfo mission)
    {
        double blows = ShareThatHurts(mission, DamageType.Melee), bullets = ShareThatHurts(mission, DamageType.Range);
        if (Math.Min(blows, bullets) >= LeastUse * Math.Max(blows, bullets))
            return null;
        return bullets > blows ? DamageType.Range : DamageType.Melee;
    }

    /// <summary>Of all damage of a kind, by the health of those who come.</summary>
    static double ShareThatHurts(MissionInfo mission, DamageType kind)
    {
        double all = 0, hurt = 0;
        foreach (var card in Spawner.ParseDeckFromString(mission.ZombieMainWave + " " + mission.ZombieFinalWave))
        {
            if (card.Type != DeckItem.ItemType.Creature || UnitsManager.Instance.GetCreature(card.CreatureType) is not { } enemy)
                continue;
            all += enemy.MaxHP;
            hurt += enemy.MaxHP * (1 - enemy.DamageResistConfig.GetResist(kind));
        }
        return all == 0 ? 1 : hurt / all;
    }

    static bool IsPerson(CreatureType card) => UnitsManager.IsCollectableHumanPerson(card);
}
