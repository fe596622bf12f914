using System.Globalization;

namespace Skelmoor;

/// <summary>A part that the player owns, on the bus or in the boot. New ones are marked until he has looked at them.</summary>
public sealed class OwnedPart(CarPartId id)
{
    /// <summary>What the save says for a part without a place.</summary>
    const int NullPositionId = -1;

    public CarPartId Id => id;

    /// <summary>The car that wears the part; None while it lies in the boot.</summary>
    public CarId UsedInCar { get; private set; } = CarId.None;

    /// <summary>The part's place; null in the boot, and on the bus until it has been given one.</summary>
    public CarPartPositionId? PositionID { get; private set; }
    public bool IsNew { get; private set; } = true;

    public CarPartCategory Category => CarPartsManager.GetCategory(id);
    public CarPartsManager.CarPartInfo? Info => CarPartsManager.Instance.GetCarPartInfo(id, error: false);

    /// <summary>How much damage the part takes before it breaks; 0 for parts that protect nothing.</summary>
    public int Shield => Info?.Shield ?? 0;

    /// <summary>Makes a part that is fitted at this place of the bus.</summary>
    public OwnedPart(CarPartId id, int position) : this(id) => SetToCar(CarId.Bus1, new CarPartPositionId(position));

    public void SetToCar(CarId car, CarPartPositionId? positionID)
    {
        UsedInCar = car;
        PositionID = positionID;
    }

    /// <summary>Puts the part into the boot.</summary>
    public void SetNoCar() => SetToCar(CarId.None, null);

    /// <summary>Takes the mark of a new part away.</summary>
    public void RenoveNew() => IsNew = false;

    /// <summary>Returns "Window1 Bus1 9 0": what, on which car, where, and whether it is new.</summary>
    public string SaveToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{id} {UsedInCar} {PositionID?.Id ?? NullPositionId} {(IsNew ? 1 : 0)}");

    /// <summary>Reads a saved part; null, with a line in the log, if it is damaged or the game no longer knows it.</summary>
    public static OwnedPart? LoadFromString(string text)
    {
        string[] words = text.Split(' ');
        if (!CarPartsManager.ParsePart(words[0], out var id, logWarning: true))
        {
            Log.Error($"Owned car part failed to parse CarPartId. String: {words[0]}. Ignore this message if this part was removed.");
            return null;
        }
        var car = CarUtils.GetCarIdFromString(words.ElementAtOrDefault(1));
        if (!int.TryParse(words.ElementAtOrDefault(2), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int position))
        {
            Log.Error($"Failed to load owned car part (position id expected). Loaded string: {text}");
            return null;
        }
        var part = new OwnedPart(id) { IsNew = words.ElementAtOrDefault(3) == "1" };
        part.SetToCar(car, position == NullPositionId ? null : new CarPartPositionId(position));
        return part;
    }

    public override string ToString() => $"OwnedPart: {id}; UsedInCar: {UsedInCar}; PositionID: {PositionID}; IsNew: {IsNew}";
}
