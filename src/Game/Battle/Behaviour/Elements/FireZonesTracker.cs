namespace Skelmoor;

/// <summary>Knows where the road burns, so that people walk round it.</summary>
public interface IFireZonesTracker;

/// <inheritdoc cref="IFireZonesTracker"/>
public sealed class FireZonesTracker : IFireZonesTracker;
