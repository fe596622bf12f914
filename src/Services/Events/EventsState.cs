namespace Skelmoor.Services;

/// <summary>All that the events' service remembers of its one player.</summary>
public sealed class EventsState
{
    /// <summary>One battle, from its start to its score.</summary>
    public sealed record Attempt(int Number, int EventId, string TokenHash)
    {
        public bool IsCounted { get; set; }
    }

    /// <summary>The day on which the event began that was on at the last request, counted from 1970; 0 before the first.</summary>
    public int FirstDay { get; set; }

    /// <summary>The type of that event. Earlier versions kept only the day of the first request, on which the default one began.</summary>
    public EventTypes FirstType { get; set; } = EventTypes.CornFarm;

    public int Seed { get; set; }

    /// <summary>Seconds by which a developer has put the service's clock ahead.</summary>
    public int TimeOffset { get; set; }

    /// <summary>The last few, the newest last.</summary>
    public List<Attempt> Attempts { get; set; } = [];

    /// <summary>The player's line in the list of each event, by its id. None is ever dropped: the place may be asked for late.</summary>
    public Dictionary<int, EventField.Entry> Results { get; set; } = [];
}
