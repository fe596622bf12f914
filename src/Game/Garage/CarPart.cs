namespace Skelmoor;

public enum CarPartCategory { None, Body, Pipe, Window, Step, TopPipe = 7, BusWheels }

/// <summary>One of the places on the bus where a part fits.</summary>
/// <param name="Coords">from the middle of the bus's picture</param>
public sealed record CarPartPosition(int Id, CarPartCategory Category, Vector2 Coords);

/// <summary>The places on the bus by their numbers. Windows run from the rear to the door.</summary>
public static class CarPartPositionsStorage
{
    public static IReadOnlyDictionary<int, CarPartPosition> Positions { get; } = new CarPartPosition[]
    {
        new(1, CarPartCategory.Window, new(-101, -13)),
        new(2, CarPartCategory.Window, new(-79, -13)),
        new(3, CarPartCategory.Window, new(-57, -13)),
        new(4, CarPartCategory.Window, new(-35, -13)),
        new(5, CarPartCategory.Window, new(-13, -13)),
        new(6, CarPartCategory.Window, new(8, -13)),
        new(7, CarPartCategory.Window, new(30, -13)),
        new(8, CarPartCategory.Window, new(52, -13)),
        new(9, CarPartCategory.Window, new(74, -13)),
        new(10, CarPartCategory.Step, new(99, -58)),
        new(11, CarPartCategory.Pipe, new(68, -55)),
        new(12, CarPartCategory.TopPipe, new(82, -34)),
        new(13, CarPartCategory.BusWheels, new(132, -51)),
    }.ToDictionary(static it => it.Id);
}

/// <summary>A part that the player owns, on the bus or in the boot.</summary>
/// <param name="shield">how much it takes before it breaks; 0 only looks good</param>
public sealed class OwnedPart(CarPartId id, int? positionId = null, int shield = 0)
{
    public CarPartId Id => id;

    /// <summary>None while it isn't fitted.</summary>
    public int? PositionID { get; private set; } = positionId;
    public int Shield => shield;
    public CarPartCategory Category => CarPartsManager.GetCategory(id);

    /// <summary>Off the bus.</summary>
    public void SetNoCar() => PositionID = null;
}
