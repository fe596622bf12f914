namespace Skelmoor;

/// <summary>The parts that the player owns. Until the garage opens, they are those with which the bus left its last stop.</summary>
public sealed class CarPartsManager
{
    readonly List<OwnedPart> ownedParts =
    [
        new(CarPartId.BusWheels1, 13), new(CarPartId.Pipe1, 11), new(CarPartId.Step1, 10),
        new(CarPartId.Window4, 9), new(CarPartId.Window3, 8), new(CarPartId.Window2, 7), new(CarPartId.Window1, 6), new(CarPartId.Window2, 5),
    ];

    public static CarPartsManager Instance { get; } = new();

    public IEnumerable<OwnedPart> GetEquippedParts() => ownedParts.Where(static it => it.PositionID != null);

    /// <summary>These are all that he has.</summary>
    public void Replace(params IEnumerable<OwnedPart> parts)
    {
        ownedParts.Clear();
        ownedParts.AddRange(parts);
    }

    /// <summary>It broke, and is gone for good.</summary>
    public void DeleteOwnedPart(OwnedPart part) => ownedParts.Remove(part);

    public static CarPartCategory GetCategory(CarPartId id) => id switch
    {
        > CarPartId.None and < CarPartId.PipeEnd => CarPartCategory.Pipe,
        > CarPartId.PipeEnd and < CarPartId.WindowEnd => CarPartCategory.Window,
        > CarPartId.WindowEnd and < CarPartId.StepEnd => CarPartCategory.Step,
        > CarPartId.StepEnd and < CarPartId.TopPipeEnd => CarPartCategory.TopPipe,
        > CarPartId.TopPipeEnd and < CarPartId.BusWheelsEnd => CarPartCategory.BusWheels,
        _ => throw new ArgumentOutOfRangeException(nameof(id), id, "is no car part"),
    };
}
