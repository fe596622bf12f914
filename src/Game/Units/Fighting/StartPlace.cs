namespace Skelmoor;

/// <summary>Where a unit waits on the road when a battle begins: anywhere between two points along it.</summary>
/// <param name="Z">how deep in the road; null for anywhere</param>
/// <param name="IsAtBarricade">whether it stands at the barricade instead</param>
public sealed record StartPlace(float MinX, float MaxX, float? Z, bool IsAtBarricade)
{
    public static StartPlace Usual { get; } = new(82, 360, null, false);

    public static StartPlace Read(ConfigValues row)
    {
        float maxX = row.Number("startMaxX", Usual.MaxX);
        return new(
            row.Number("startMinX", Usual.MinX, max: maxX),
            maxX,
            row.Has("startZ") ? row.Number("startZ") : null,
            row.Switch("startsAtBarricade", false));
    }
}
