using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>When cornered with an empty gun, he quickly loads one cartridge instead of striking.</summary>
[BehaviourOf(CreatureType.h_cop)]
public sealed class HumanCopBehaviour : HumanRangeBehaviour
{
    protected override float BeginAttackMelee(ICommonBehaviour meleeTarget, int clipWait) =>
        meleeTarget.Type == UnitType.Base || CanShootWithoutReload()
            ? base.BeginAttackMelee(meleeTarget, clipWait)
            : Timing.WaitFor(CoReload(ClipData.HashReload2, 1));
}
