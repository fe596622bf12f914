namespace Skelmoor;

/// <summary>Who is slowed, stunned or thrown back, and for how long.</summary>
public sealed class FreezeManager
{
    [Flags]
    public enum FreezeType { None = 0, Push = 1, NonPushSlow = 2, NonPushStun = 4 }

    public enum FreezeResult { None, FireExtinguished, Frozen }

    public bool IsFrozen(ICommonBehaviour target) => false;

    /// <summary>Holds somebody for as long as a push lasts.</summary>
    public void PushFreeze(ICommonBehaviour target) { }

    public void PushUnfreeze(ICommonBehaviour target) { }
}
