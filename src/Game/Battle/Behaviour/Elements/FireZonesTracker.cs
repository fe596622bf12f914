using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>Finds burning ground, so that people can walk round it.</summary>
public interface IFireZonesTracker
{
    /// <param name="zone">the first fire there</param>
    bool IsInAnyFireZone(IBounds owner, [NotNullWhen(true)] out IBounds? zone);
}

/// <inheritdoc cref="IFireZonesTracker"/>
public sealed class FireZonesTracker : IFireZonesTracker
{
    readonly List<IBounds> fireZones = [];

    public void Track(IBounds zone) => fireZones.Add(zone);

    public void Untrack(IBounds zone) => fireZones.Remove(zone);

    public bool IsInAnyFireZone(IBounds owner, [NotNullWhen(true)] out IBounds? zone)
    {
        foreach (var fire in fireZones)
        {
            if (!UnitMath.Intersects(owner, fire))
                continue;

            zone = fire;
            return true;
        }

        zone = null;
        return false;
    }
}
