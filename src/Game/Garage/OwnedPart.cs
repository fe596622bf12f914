using System.Globalization;

namespace Skelmoor;

/// <summary>A part that the player owns, on the bus or in the boot. It is marked as new until he has looked at it.</summary>
public sealed class OwnedPart(CarPartId id)
{
    /// <summary>The saved value for a part without a position.</summary>
    const int NullPositionId = -1;

    public CarPartId Id => id;

    /// <summary>The car with the part; None for the boot.</summary>
    public CarId UsedInCar { get; private set; } = CarId.None;

    /// <summary>The part's position; null in the boot, and on the bus until it is assigned.</summary>
    public CarPartPositionId? PositionID { get; private set; }
    public bool IsNew { get; private set; } = true;

    public CarPartCategory Category => CarPartsManager.GetCategory(id);
    public CarPartsManager.CarPartInfo? Info => CarPartsManager.Instance.GetCarPartInfo(id, error: false);

    /// <summary>The damage that the part absorbs before it breaks; 0 for parts without a shield.</summary>
    public int Shield => Info?.Shield ?? 0;

    /// <summary>Creates a part fitted at this position of the bus.</summary>
    public OwnedPart(CarPartId id, int position) : this(id) => SetToCar(CarId.Bus1, new CarPartPositionId(position));

    /// <summary>Fits the part to a car. Without a position it gets one later.</summary>
    public void SetToCar(CarId car, CarPartPositionId? positionID)
    {
        UsedInCar = car;
        PositionID = positionID;
    }

    /// <summary>Moves the part into the boot.</summary>
    public void SetNoCar() => SetToCar(CarId.None, positionID: null);

    /// <summary>Marks the part as seen.</summary>
    public void RenoveNew() => IsNew = false;

    /// <summary>Returns the part, car, position and new flag, such as "Window1 Bus1 9 0".</summary>
    public string SaveToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{id} {UsedInCar} {PositionID?.Id ?? NullPositionId} {(IsNew ? 1 : 0)}");

    /// <summary>Reads a saved part. Logs and returns null if it is damaged or no longer exists.</summary>
    public static OwnedPart? LoadFromString(string text)
    {
        string[] parts = text.Split(' ');
        if (!CarPartsManager.ParsePart(parts[0], out var id, logWarning: true))
        {
            Log.Error($"Owned car part failed to parse CarPartId. String: {parts[0]}. Ignore this message if this part was removed.");
            return null;
        }

        var car = CarUtils.GetCarIdFromString(parts.ElementAtOrDefault(1));
        if (!int.TryParse(parts.ElementAtOrDefault(2), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int position))
        {
            Log.Error($"Failed to load owned car part (position id expected): {parts.ElementAtOrDefault(2)}; Loaded string: {text}. "
                + "Ignore this message on first load after slots logic added.");
            return null;
        }

        var part = new OwnedPart(id) { IsNew = parts.ElementAtOrDefault(3) == "1" };
        part.SetToCar(car, position == NullPositionId ? null : new CarPartPositionId(position));
        return part;
    }

    public override string ToString() => $"OwnedPart: {id}; UsedInCar: {UsedInCar}; PositionID: {PositionID}; IsNew: {IsNew}";
}
