namespace Skelmoor;

/// <summary>How strong the bus is. Until the garage opens, it is as it left its last stop.</summary>
public sealed class BusManager
{
    public static BusManager Instance { get; } = new();

    /// <summary>Health of the bus in battle.</summary>
    public int Durability => 360;

    /// <summary>Of one shot from the hatch.</summary>
    public int Damage => 9;

    /// <summary>What its parts take before the bus itself is hurt.</summary>
    public int Shield => CarPartsManager.Instance.GetEquippedParts().Sum(static it => it.Shield);
}
