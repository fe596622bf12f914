namespace Skelmoor;

/// <summary>Where a unit waits when a battle begins: a random position between two points.</summary>
/// <param name="Z">the depth on the road; null for a random one</param>
/// <param name="IsAtBarricade">whether the unit waits at the barricade instead</param>
public sealed record StartArea(float MinX, float MaxX, float? Z, bool IsAtBarricade)
{
    public static StartArea Default { get; } = new(MinX: 82, MaxX: 360, Z: null, IsAtBarricade: false);

    public static StartArea Read(ConfigValues row)
    {
        float maxX = row.GetFloat("startMaxX", Default.MaxX);
        return new(
            row.GetFloat("startMinX", Default.MinX, max: maxX),
            maxX,
            row.Has("startZ") ? row.GetFloat("startZ") : null,
            row.GetBool("startsAtBarricade", false));
    }
}
