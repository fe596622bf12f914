namespace Skelmoor.Engine;

/// <summary>What travels with an event to those who handle it.</summary>
public class EventData
{
    /// <summary>A handler took the event for itself; keys that were used so don't do anything else.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;
}
