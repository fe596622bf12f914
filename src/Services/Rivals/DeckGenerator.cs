namespace Skelmoor.Services;

/// <summary>Creates decks for simulated players that look deliberately chosen. The same seed gives the same deck.</summary>
/// <param name="league">the player's progress, which determines his units and their levels</param>
public sealed class DeckGenerator(Roster roster, int league, Random dice)
{
    const int FirstLeagueWithSynergies = 4, FirstLeagueWithPowers = 7, LastLeagueWithoutProvenDecks = 7;

    /// <summary>The number of owned people, without those that each league adds.</summary>
    const int BasePeople = 11, PeoplePerLeague = 3;

    /// <summary>The melee fighters in each deck, and the people chosen for a synergy. Fewer if the water isn't enough.</summary>
    const int MinInFront = 2, MaxPerSet = 3;

    /// <summary>The rows from the middle of the road outwards.</summary>
    static readonly int[] rows = [1, 2, 0, 3];

    readonly Roster.Person[] ownedPeople = [.. roster.People.Take(BasePeople + PeoplePerLeague * league)];

    public IReadOnlyList<Roster.Person> OwnedPeople => ownedPeople;

    /// <summary>Chooses different people for at most this much water, but at least one person.</summary>
    public List<Roster.Person> ChoosePeople(int water, int maxPeople = GridDeck.Cells)
    {
        List<Roster.Person> chosen = [];
        dice.Shuffle(ownedPeople);

        if (league >= FirstLeagueWithSynergies)
            AddFrom(ChooseSet(), MaxPerSet);

        int missingInFront = MinInFront - chosen.Count(it => it.IsMelee);
        AddFrom(ownedPeople.Where(it => it.IsMelee), missingInFront);

        if (chosen.TrueForAll(it => it.IsMelee))
            AddFrom(ownedPeople.Where(it => !it.IsMelee), count: 1);

        AddFrom(ownedPeople, maxPeople);
        return chosen.Count > 0 ? chosen : [ownedPeople.MinBy(it => it.Cost)!];

        void AddFrom(IEnumerable<Roster.Person> people, int count)
        {
            foreach (var person in people.Except(chosen).Where(it => it.Cost <= water && chosen.Count < maxPeople).Take(count))
            {
                chosen.Add(person);
                water -= person.Cost;
            }
        }
    }

    /// <summary>Returns the owned people of one set, if there are enough for its synergy; empty if there is no such set.</summary>
    IEnumerable<Roster.Person> ChooseSet()
    {
        var sets = ownedPeople.Where(it => it.Set != null).GroupBy(it => it.Set!);
        return sets.FirstOrDefault(set => set.Count() >= set.Key.RequiredCount) ?? Enumerable.Empty<Roster.Person>();
    }

    /// <summary>Creates a deck. In high leagues, it may be one that is known to win. Shooters are placed behind melee fighters.</summary>
    /// <param name="level">the level of most units</param>
    public GridDeck Create(int water, int level) => Create(ChooseProven(water) ?? ChoosePeople(water), level);

    /// <summary>Returns a team that is known to win; null if this player knows none. More players know one in higher leagues.</summary>
    List<Roster.Person>? ChooseProven(int water)
    {
        // One player in four in the first of these leagues, two in the second, three in the third.
        int playersInFour = league - LastLeagueWithoutProvenDecks;
        if (playersInFour <= 0 || dice.Next(4) >= playersInFour)
            return null;

        var decks = ProvenDecks.GetAffordable(ownedPeople, water);
        return decks.Count > 0 ? decks[dice.Next(decks.Count)] : null;
    }

    public GridDeck Create(IEnumerable<Roster.Person> people, int level)
    {
        List<GridUnit> units = [];
        foreach (var person in people.OrderByDescending(it => it.Cost))
        {
            // Column 3 is in front.
            int[] columns = person.IsMelee ? [3, 2, 1, 0] : [1, 0, 2, 3];
            var cells = columns.SelectMany(column => rows.Select(row => row * GridDeck.Columns + column));
            int freeCell = cells.First(cell => !units.Exists(it => it.Cell == cell));
            // One unit in five is a level higher, and one a level lower.
            int ownLevel = level + dice.Next(-2, 3) / 2;
            units.Add(CreateUnit(person, Math.Clamp(ownLevel, 0, roster.MaxLevel), freeCell));
        }

        return GridDeck.From(units);
    }

    GridUnit CreateUnit(Roster.Person person, int level, int cell)
    {
        // Four in ten know their power in the first of these leagues, and one more in each higher one.
        bool hasPower = person.CanHavePower && league >= FirstLeagueWithPowers && dice.Next(10) < league - 3;
        return new GridUnit(person.Type, level, RollPoints(), RollPoints(), RollPoints(), cell, ChooseSkin(person), hasPower);

        // A level adds at least one point, and up to two and a half with better items, which only high leagues have.
        int RollPoints() => (int)Math.Round(level * (1 + dice.NextDouble() * league * 0.15));
    }

    /// <summary>Returns a skin: 0 for the default, or in a low league perhaps another one, which moves the unit to another set.</summary>
    int ChooseSkin(Roster.Person person)
    {
        bool mayHaveOtherSkin = league < FirstLeagueWithSynergies && dice.Next(3) == 0;
        return mayHaveOtherSkin ? GetRandom(person.Skins) : 0;
    }

    /// <summary>Returns the number of the bus's paint, followed by the number and place of each part.</summary>
    public int[] CreateBus() =>
    [
        GetRandom(roster.Paints),
        .. roster.Slots.Take(2 + dice.Next(league, 2 * league)).SelectMany(slot => new[] { GetRandom(slot.Parts), slot.Id }),
    ];

    int GetRandom(IReadOnlyList<int> choices) => choices[dice.Next(choices.Count)];
}
