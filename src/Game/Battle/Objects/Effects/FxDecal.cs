namespace Skelmoor;

/// <summary>A flat picture on the road that stays for a while and fades.</summary>
public sealed class FxDecal : Component
{
    public required float DurationVisible { get; init; }
    public required float DurationHiding { get; init; }

    protected override void OnCreate() =>
        Object.Require<SpriteRenderer>().TweenAlpha(0, DurationHiding).WithDelay(DurationVisible).OnComplete(Object.Destroy);
}
