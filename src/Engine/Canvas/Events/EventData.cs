namespace Skelmoor.Engine;

public class EventData
{
    /// <summary>Whether a handler has consumed the event. A consumed key press does nothing else.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;
}
