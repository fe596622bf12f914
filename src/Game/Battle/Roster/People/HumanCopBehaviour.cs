using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>When cornered with an empty gun, he quickly loads one cartridge instead of striking.</summary>
[BehaviourOf(CreatureType.h_cop)]
public sealed class HumanCopBehaviour : HumanRangeBehaviour
{
    protected override float CoAttackMelee(ICommonBehaviour meleeTarget, int clipWait)
    {
        // If the gun is loaded, the base class has already decided to strike instead of shooting.
        if (meleeTarget.Type == UnitType.Base || CanShootWithoutReload())
            return base.CoAttackMelee(meleeTarget, clipWait);

        return Timing.WaitFor(CoReload(ClipData.HashReload2, ammoOnReload: 1));
    }
}
