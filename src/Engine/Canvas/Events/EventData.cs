namespace Skelmoor.Engine;

/// <summary>What an event tells those who handle it.</summary>
public class EventData
{
    /// <summary>Whether a handler took the event for itself. A key that was used so does nothing else.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;
}
