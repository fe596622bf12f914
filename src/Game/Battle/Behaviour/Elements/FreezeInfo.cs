namespace Skelmoor;

/// <summary>All that slows one target.</summary>
public sealed class FreezeInfo
{
    /// <param name="Strength">the share of speed that is taken away; 1 stuns</param>
    public readonly record struct State(float Strength, FreezeManager.FreezeType Types)
    {
        public bool IsActive => Types != FreezeManager.FreezeType.None;
        public bool IsPush => Types.HasFlag(FreezeManager.FreezeType.Push);
        public bool IsNonPushSlow => Types.HasFlag(FreezeManager.FreezeType.NonPushSlow);
        public bool IsNonPushStun => Types.HasFlag(FreezeManager.FreezeType.NonPushStun);
    }
}
