namespace Skelmoor;

/// <summary>Destroys every item from the roof rack that touches its object's footprint, and nothing else.</summary>
public sealed class ColliderSupportTypeDestroyer : Component
{
    protected override void OnCreate() => Object.Require<Footprint>().Entered += Crush;

    static void Crush(Footprint other)
    {
        if (other.Object.GetInParents<CommonBehaviour>() is { Type: UnitType.Support } item)
            CarBumper.KillByBumper(item);
    }
}
