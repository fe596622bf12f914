namespace Skelmoor;

/// <summary>Packs parts into bytes for other players who meet this bus. Each category has twenty numbers, and 0 means no part.</summary>
public static class CarPartsPacker
{
    /// <param name="FirstPartPackedIndex">the number of the first part</param>
    public sealed record PackInfo(CarPartId FirstPart, CarPartId PartEnd, byte FirstPartPackedIndex);

    public const int MaxPartsPerCategory = 20;

    static readonly PackInfo[] packInfos =
    [
        new(CarPartId.Pipe1, CarPartId.PipeEnd, 1), new(CarPartId.Window1, CarPartId.WindowEnd, 21),
        new(CarPartId.Step1, CarPartId.StepEnd, 41), new(CarPartId.TopPipe1, CarPartId.TopPipeEnd, 61),
        new(CarPartId.BusWheels1, CarPartId.BusWheelsEnd, 81),
    ];

    public static byte PackCarPartIdToByte(CarPartId partId)
    {
        if (partId == CarPartId.None)
            return 0;

        var info = Array.Find(packInfos, info => partId < info.PartEnd) ?? throw new ArgumentException("invalid partID: " + partId);
        return (byte)(partId - info.FirstPart + info.FirstPartPackedIndex);
    }

    /// <summary>
    /// Returns the part with this number, or None. The number is untrusted, so the caller has to check that the part exists.
    /// </summary>
    public static CarPartId UnpackCarPartIdFromByte(byte packed)
    {
        int category = (packed - 1) / MaxPartsPerCategory;
        if (packed == 0 || category >= packInfos.Length)
            return CarPartId.None;

        return packInfos[category].FirstPart + (packed - packInfos[category].FirstPartPackedIndex);
    }
}
