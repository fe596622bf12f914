/*
 * Lets the base class's hooks for waiting after a target change, idling and moving without a
 * target first ask CheckIfSpecialIsAvailable, and plays the special clip in place of the base
 * action when it agrees. The medkit is spawned by that clip's event, a little ahead of her in the
 * direction she faces.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Sets down a medkit from time to time, if she or a nearby friend is hurt and no medkit is near yet.</summary>
[BehaviourOf(CreatureType.h_medic)]
public sealed class MedicBehaviour : HumanRangeBehaviour
{
    const float HealRadius = 105, HealRadiusSqr = HealRadius * HealRadius;
    const float DropOffsetX = 40, DropOffsetZ = 3;

    protected override IEnumerator<float> CoWaitAfterTargetChangedPart1(ICommonBehaviour newTarget, int clipIdle) =>
        CheckIfSpecialIsAvailable() ? CoSpecial() : base.CoWaitAfterTargetChangedPart1(newTarget, clipIdle);

    protected override float CoIdleForOneFixedStep() =>
        CheckIfSpecialIsAvailable() ? Timing.WaitFor(CoSpecial()) : base.CoIdleForOneFixedStep();

    protected override float CoMoveWithoutTarget() =>
        CheckIfSpecialIsAvailable() ? Timing.WaitFor(CoSpecial()) : base.CoMoveWithoutTarget();

    bool CheckIfSpecialIsAvailable()
    {
        // The roll comes before both searches, so a failed one costs no loop over medkits or
        // units. It is made anew on each call, so the probability applies per check and not per
        // second.
        if (GameController.Instance.Dice.Percent() >= Creature.Template.SpecialActionProbability)
            return false;

        var register = GameController.Instance.UnitRegister;
        // One medkit in range is enough to refuse, whoever set it down, which keeps her from
        // piling them up in one place.
        foreach (var medkit in register.Medkits)
        {
            if (IsNear(medkit.XZ))
                return false;
        }

        foreach (var unit in register.GetUnits(Team))
        {
            if (CanHealUnit(unit))
                return true;
        }

        return false;
    }

    bool CanHealUnit(ICommonBehaviour unit) =>
        unit is CommonUnitBehaviour { IsDead: false, Creature.HealthPoints.IsMax: false } && IsNear(unit.XZ);

    /// <summary>
    /// Compares squares to spare a root, and ignores height. The edge counts as near: at a distance
    /// of exactly 105, 11025 &lt;= 11025 holds.
    /// </summary>
    bool IsNear(Vector2 position) => Vector2.DistanceSquared(XZ, position) <= HealRadiusSqr;

    IEnumerator<float> CoSpecial() => CoPlayClipOnce(ClipSpecial, SpecialEvent);

    /// <summary>Drops a medkit.</summary>
    void SpecialEvent() =>
        SpawnInfo.Spawner.SpawnAction(CreatureType.item_medkit, XYZ + new Vector3(DropOffsetX * MoveDirectionX, 0, DropOffsetZ), this);
}
