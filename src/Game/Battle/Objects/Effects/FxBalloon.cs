namespace Skelmoor;

/// <summary>What somebody says, over his head.</summary>
public sealed class FxBalloon : Component
{
    public UnitReplics.ReplicType ReplicType { get; private set; }

    public static bool CanSpawnBalloon(bool ignoreCooldown) => false;

    public static FxBalloon? Spawn(CommonUnitBehaviour speaker, string line, UnitReplics.ReplicType replicType) => null;

    public void BalloonHide() { }
}
