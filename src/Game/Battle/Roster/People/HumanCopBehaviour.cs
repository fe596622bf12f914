using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Cornered with an empty gun, he quickly loads one cartridge where other shooters strike.</summary>
[BehaviourOf(CreatureType.h_cop)]
public sealed class HumanCopBehaviour : HumanRangeBehaviour
{
    /// <summary>Bullets pass through a base, so that one he strikes like anybody.</summary>
    protected override float CoAttackMelee(ICommonBehaviour meleeTarget, int clipWait) => meleeTarget.Type == UnitType.Base
        ? base.CoAttackMelee(meleeTarget, clipWait)
        : Timing.WaitFor(CoReload(ClipData.HashReload2, 1));
}
