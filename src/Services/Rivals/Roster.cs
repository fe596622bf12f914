namespace Skelmoor.Services;

/// <summary>The game's data that the services need to check and create decks.</summary>
/// <param name="People">everyone who can fight in the arena, in the order in which players get them</param>
/// <param name="Water">the maximum cost of a deck</param>
/// <param name="Slots">the places on the bus, in the order in which players fill them</param>
public sealed record Roster(IReadOnlyList<Roster.Person> People, int Water,
    int MaxLevel, IReadOnlyList<int> Paints, IReadOnlyList<Roster.Slot> Slots)
{
    /// <param name="Name">the person's name in the table of strengths</param>
    /// <param name="Set">null if it has no synergy</param>
    /// <param name="Skins">including the default one</param>
    public sealed record Person(int Type, string Name, int Cost, bool IsMelee, Synergy? Set, bool CanHavePower, IReadOnlyList<int> Skins);

    /// <param name="RequiredCount">how many people of the set must be in a deck</param>
    public sealed record Synergy(int Id, int RequiredCount);

    /// <param name="Parts">the packed numbers of the parts that fit</param>
    public sealed record Slot(int Id, IReadOnlyList<int> Parts);

    public Person? Find(int type) => People.FirstOrDefault(it => it.Type == type);
}
