namespace Skelmoor;

/// <summary>
/// All slowing effects on one target. Each strength expires separately, so a weak frost never shortens a strong one; pushes are counted.
/// </summary>
public sealed class FreezeInfo(CommonUnitBehaviour target)
{
    const float StunStrength = 1;

    /// <param name="Strength">the share of speed that is lost; 1 stuns</param>
    public readonly record struct State(float Strength, FreezeManager.FreezeType Types)
    {
        public bool IsActive => Types != FreezeManager.FreezeType.None;
        public bool IsPush => Types.HasFlag(FreezeManager.FreezeType.Push);
        public bool IsNonPushSlow => Types.HasFlag(FreezeManager.FreezeType.NonPushSlow);
        public bool IsNonPushStun => Types.HasFlag(FreezeManager.FreezeType.NonPushStun);
    }

    /// <summary>For each strength, the fixed time at which it expires.</summary>
    readonly SortedList<float, double> strengthAndUnfreezeAt = [];
    int pushFreezesCount;

    /// <summary>Whether the target is about to be released, so that nothing slows it any more.</summary>
    bool removing;

    public CommonUnitBehaviour Target => target;

    /// <summary>The freeze types last reported to the target.</summary>
    public FreezeManager.FreezeType FreezeTypes { get; private set; }

    public void ApplyFreeze(float strength, float duration)
    {
        // Half a step early, so that a rounding error can't add a whole step.
        double end = Clock.Fixed + duration - Clock.StepLength / 2;
        if (strengthAndUnfreezeAt.TryGetValue(strength, out double knownEnd) && knownEnd >= end)
            return;

        strengthAndUnfreezeAt[strength] = end;
        UpdateTarget();
    }

    /// <summary>Stuns the target while a push moves it.</summary>
    public void PushFreeze()
    {
        pushFreezesCount++;
        UpdateTarget();
    }

    public void PushUnfreeze()
    {
        pushFreezesCount = Math.Max(0, pushFreezesCount - 1);
        UpdateTarget();
    }

    public State GetState()
    {
        if (removing)
            return default;

        var types = FreezeManager.FreezeType.None;
        float strongest = 0;
        // In ascending order: the last strength that still lasts is the highest.
        for (int i = 0; i < strengthAndUnfreezeAt.Count; i++)
        {
            float strength = strengthAndUnfreezeAt.GetKeyAtIndex(i);
            bool hasExpired = strengthAndUnfreezeAt.GetValueAtIndex(i) <= Clock.Fixed;
            // A configured strength above 1 is invalid.
            if (hasExpired || strength > StunStrength)
                continue;

            types |= strength < StunStrength ? FreezeManager.FreezeType.NonPushSlow : FreezeManager.FreezeType.NonPushStun;
            strongest = strength;
        }

        if (pushFreezesCount > 0)
        {
            types |= FreezeManager.FreezeType.Push;
            strongest = StunStrength;
        }

        return new State(strongest, types);
    }

    /// <summary>Notifies the target if its freeze types have changed. A different strength of the same type doesn't count.</summary>
    public void UpdateTarget()
    {
        var state = GetState();
        if (state.Types == FreezeTypes)
            return;

        var oldTypes = FreezeTypes;
        FreezeTypes = state.Types;

        // A frozen unit may have left the road.
        if (!target.Exists())
            return;

        target.SetFreezeEffect(oldTypes, state);
        if (target.BattleUnit.Exists())
            target.BattleUnit.SetFreezeEffect(state);
    }

    /// <summary>Whether the freeze is over.</summary>
    public bool ShouldSetAsRemoving() => target.IsDead || !GetState().IsActive;

    /// <summary>Removes all frost from the target.</summary>
    public void SetAsRemoving()
    {
        removing = true;
        UpdateTarget();
    }
}
