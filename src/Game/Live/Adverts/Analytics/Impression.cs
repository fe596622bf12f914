namespace Skelmoor;

/// <summary>Reports its object each time it comes into view.</summary>
public sealed class Impression : Component
{
    public required string Kind { get; init; }

    public required string Position { get; init; }

    protected override void OnEnable() => TessikAnalyticsManager.DesignEvent(Kind, "Impression", Position);
}
