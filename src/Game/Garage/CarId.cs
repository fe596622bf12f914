namespace Skelmoor;

/// <summary>The vehicles that parts can be fitted on. The player drives the bus; the others only occur in old saves.</summary>
public enum CarId { None = -1, Pickup, Pickup2, Bus1, Count }

public static class CarUtils
{
    /// <summary>Returns the car of this name; None, with a warning, if there isn't one.</summary>
    public static CarId GetCarIdFromString(string? name)
    {
        if (EnumNames.TryParseStored(name, out CarId car))
            return car;
        Log.Warning("Unknown car id: " + name);
        return CarId.None;
    }
}
