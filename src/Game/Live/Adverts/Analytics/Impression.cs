namespace Skelmoor;

/// <summary>Reports an impression to analytics each time its object comes into view.</summary>
public sealed class Impression : Component
{
    public required string Kind { get; init; }

    public required string Position { get; init; }

    protected override void OnEnable() => TessikAnalyticsManager.DesignEvent(Kind, "Impression", Position);
}
