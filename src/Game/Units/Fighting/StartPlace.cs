namespace Skelmoor;

/// <summary>Where a unit waits when a battle begins: a random position between two points.</summary>
/// <param name="Z">the depth on the road; null for a random one</param>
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
