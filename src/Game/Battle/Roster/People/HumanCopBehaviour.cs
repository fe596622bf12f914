using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Cornered with an empty gun, he quickly loads one cartridge where other shooters strike.</summary>
[BehaviourOf(CreatureType.h_cop)]
public sealed class HumanCopBehaviour : HumanRangeBehaviour
{
    /// <summary>Bullets pass through a base, so the cop strikes it as all others do.</summary>
    protected override float BeginAttackMelee(ICommonBehaviour meleeTarget, int clipWait) => meleeTarget.Type == UnitType.Base
        ? base.BeginAttackMelee(meleeTarget, clipWait)
        : Timing.WaitFor(CoReload(ClipData.HashReload2, 1));
}
