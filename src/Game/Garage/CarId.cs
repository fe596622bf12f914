namespace Skelmoor;

/// <summary>The vehicles that can have parts. The player drives the bus; the others only occur in old saves.</summary>
public enum CarId { None = -1, Pickup, Pickup2, Bus1, Count }

public static class CarUtils
{
    /// <summary>Returns the car with this name. If there is none, logs a warning and returns None.</summary>
    public static CarId GetCarIdFromString(string? name)
    {
        if (EnumUtils.TryParseStored(name, out CarId car))
            return car;

        Log.Warning("Unknown car id: " + name);
        return CarId.None;
    }
}
