namespace Skelmoor;

/// <summary>
/// The weekly events. Saves contain their names and ids their numbers, so add new ones at the end. There is room for nine.
/// </summary>
public enum EventTypes { None, CornFarm, WallMart, Halloween, Xmas, Rage }

/// <summary>What the calendar and the simulated players need to know about a weekly event.</summary>
/// <param name="IsDaily">whether each day has its own list, box and prizes</param>
/// <param name="UsesOwnDeck">whether it is played with the campaign's deck, which the list then shows</param>
public sealed record EventKind(EventTypes Type, int Days, bool IsDaily = false, bool UsesOwnDeck = false)
{
    /// <summary>All events in calendar order. A new version may change the order without interrupting the current event.</summary>
    public static IReadOnlyList<EventKind> All { get; } =
    [
        new(EventTypes.CornFarm, Days: 7, UsesOwnDeck: true),
        new(EventTypes.WallMart, Days: 7, UsesOwnDeck: true),
        new(EventTypes.Halloween, Days: 4, IsDaily: true),
        new(EventTypes.Xmas, Days: 3, IsDaily: true),
        new(EventTypes.Rage, Days: 7),
    ];

    /// <summary>Returns null for a type that this version doesn't know.</summary>
    public static EventKind? Find(EventTypes type) => All.FirstOrDefault(it => it.Type == type);
}
