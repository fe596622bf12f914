namespace Skelmoor;

/// <summary>Knows where the road burns, so that people walk round it.</summary>
public interface IFireZonesTracker
{
    /// <param name="zone">the first that burns there</param>
    bool IsInAnyFireZone(IBounds owner, out IBounds? zone);
}

/// <inheritdoc cref="IFireZonesTracker"/>
public sealed class FireZonesTracker : IFireZonesTracker
{
    public bool IsInAnyFireZone(IBounds owner, out IBounds? zone)
    {
        zone = null;
        return false;
    }
}
