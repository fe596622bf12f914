namespace Skelmoor;

/// <summary>Who burns takes damage again and again, until he dies or somebody puts him out.</summary>
public sealed class FireManager
{
    public static bool CanBurnTarget(ICommonBehaviour target, ICommonBehaviour? dealer) => false;

    public bool IsTargetBurning(ICommonBehaviour target) => false;
}
