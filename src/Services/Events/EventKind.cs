namespace Skelmoor;

/// <summary>
/// The weekly events. Saves know them by their names, ids by their numbers: a new one comes last, and nine have room.
/// </summary>
public enum EventTypes { None, CornFarm, WallMart, Halloween, Xmas, Rage }

/// <summary>What the calendar and the made-up players must know of a weekly event.</summary>
/// <param name="IsDaily">each day has a list, a box and prizes of its own</param>
/// <param name="UsesOwnDeck">it is played with the deck of the campaign, which the list then shows</param>
public sealed record EventKind(EventTypes Type, int Days, bool IsDaily = false, bool UsesOwnDeck = false)
{
    /// <summary>
    /// All events in the order in which they come round. A new version may change the order; the event that is on isn't cut short.
    /// </summary>
    public static IReadOnlyList<EventKind> All { get; } =
    [
        new(EventTypes.CornFarm, Days: 7, UsesOwnDeck: true),
        new(EventTypes.WallMart, Days: 7, UsesOwnDeck: true),
        new(EventTypes.Halloween, Days: 4, IsDaily: true),
        new(EventTypes.Xmas, Days: 3, IsDaily: true),
        new(EventTypes.Rage, Days: 7),
    ];

    /// <summary>Returns null for a type that this version doesn't know.</summary>
    public static EventKind? Of(EventTypes type) => All.FirstOrDefault(it => it.Type == type);
}
