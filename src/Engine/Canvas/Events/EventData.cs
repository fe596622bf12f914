namespace Skelmoor.Engine;

public class EventData
{
    /// <summary>Whether a handler took the event for itself. A key that was used so does nothing else.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;
}
