namespace Skelmoor.Services;

/// <summary>What the services must know of the game's tables to check a deck, or to make one up. The game hands it over.</summary>
/// <param name="People">all who may stand in the arena, in the order in which a player gets them</param>
/// <param name="Water">what a deck may cost</param>
/// <param name="Slots">the places on the bus, in the order in which a player fills them</param>
public sealed record Roster(IReadOnlyList<Roster.Person> People, int Water,
    int MaxLevel, IReadOnlyList<int> Paints, IReadOnlyList<Roster.Slot> Slots)
{
    /// <param name="Name">of the person's row in the table of strengths</param>
    /// <param name="Set">null unless it has a synergy</param>
    /// <param name="Skins">with the plain one</param>
    public sealed record Person(int Type, string Name, int Cost, bool IsMelee, Synergy? Set, bool HasPower, IReadOnlyList<int> Skins);

    /// <param name="Needed">so many of the set must be in a deck</param>
    public sealed record Synergy(int Id, int Needed);

    /// <param name="Parts">the packed numbers of those that fit</param>
    public sealed record Slot(int Id, IReadOnlyList<int> Parts);

    public Person? Find(int type) => People.FirstOrDefault(it => it.Type == type);
}
