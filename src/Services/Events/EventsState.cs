namespace Skelmoor.Services;

/// <summary>Everything that the events service stores about its only player.</summary>
public sealed class EventsState
{
    /// <summary>One battle, from its start to its score.</summary>
    public sealed record Attempt(int Number, int EventId, string TokenHash)
    {
        public bool IsCounted { get; set; }
    }

    /// <summary>The day on which the event of the last request began, in days since 1970; 0 before the first request.</summary>
    public int FirstDay { get; set; }

    /// <summary>
    /// The type of that event. Earlier versions only stored the day of the first request, on which the default type began.
    /// </summary>
    public EventTypes FirstType { get; set; } = EventTypes.CornFarm;

    public int Seed { get; set; }

    /// <summary>Seconds by which a developer has set the service's clock ahead.</summary>
    public int TimeOffset { get; set; }

    /// <summary>The last few attempts, newest last.</summary>
    public List<Attempt> Attempts { get; set; } = [];

    /// <summary>
    /// The player's entry in each event's list, by event id. Never deleted, because the game may ask for the place much later.
    /// </summary>
    public Dictionary<int, EventLeaderboard.Entry> Results { get; set; } = [];
}
