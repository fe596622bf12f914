using System.Globalization;

namespace Skelmoor;

/// <summary>The number of a position on the bus.</summary>
public readonly record struct CarPartPositionId(int Id) : IComparable<CarPartPositionId>
{
    public int CompareTo(CarPartPositionId other) => Id.CompareTo(other.Id);

    public override string ToString() => Id.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A position on the bus for a part.</summary>
/// <param name="Coords">relative to the centre of the bus's picture</param>
public sealed record CarPartPosition(CarPartPositionId Id, CarPartCategory Category, Vector2 Coords);

/// <summary>The positions on the bus by number. Windows go from the rear to the door.</summary>
public static class CarPartPositionsStorage
{
    public static IReadOnlyDictionary<CarPartPositionId, CarPartPosition> Positions { get; } = new CarPartPosition[]
    {
        new(new(1), CarPartCategory.Window, new(-101, -13)),
        new(new(2), CarPartCategory.Window, new(-79, -13)),
        new(new(3), CarPartCategory.Window, new(-57, -13)),
        new(new(4), CarPartCategory.Window, new(-35, -13)),
        new(new(5), CarPartCategory.Window, new(-13, -13)),
        new(new(6), CarPartCategory.Window, new(8, -13)),
        new(new(7), CarPartCategory.Window, new(30, -13)),
        new(new(8), CarPartCategory.Window, new(52, -13)),
        new(new(9), CarPartCategory.Window, new(74, -13)),
        new(new(10), CarPartCategory.Step, new(99, -58)),
        new(new(11), CarPartCategory.Pipe, new(68, -55)),
        new(new(12), CarPartCategory.TopPipe, new(82, -34)),
        new(new(13), CarPartCategory.BusWheels, new(132, -51)),
    }.ToDictionary(it => it.Id);

    public static CarPartPosition GetPosition(CarPartPositionId id) =>
        Positions.GetValueOrDefault(id) ?? throw new ArgumentException("Failed to get position ID: " + id);
}
