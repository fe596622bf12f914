using Skelmoor.Skedra;
using Buff = Skelmoor.BuffManager.Type;

namespace Skelmoor;

/// <summary>The buffs of one battle. Spends a buff, runs one at a time, and ends it when its time is up. All help the left side.</summary>
public sealed class BuffActionsManager : IDisposable
{
    const float EnhanceIntervalSeconds = 0.5f;

    const float FirstDropDelaySeconds = 1;

    /// <summary>Distance of dropped water from the bases, and from where a barricade would be.</summary>
    const int DropMargin = 20, DropMarginWithoutBase = 64;

    readonly GameController battle;
    readonly SortedDictionary<Buff, int> useCounts = [];

    /// <summary>When the active buff ends, in fixed time; infinite if it lasts for the whole battle.</summary>
    double endTime;

    /// <summary>When the improved generator drops water again, in fixed time.</summary>
    double nextGainTime;

    /// <summary>Raised when <see cref="IsPaused"/> is set.</summary>
    public event Action PausedChanged = delegate { };

    public event Action<Buff> BuffStarted = delegate { };
    public event Action<Buff> BuffExpired = delegate { };

    public Buff ActiveBuff { get; private set; } = Buff.None;

    /// <summary>Whether no buff can be started, because it would be wasted between two waves.</summary>
    public bool IsPaused
    {
        get;
        set
        {
            field = value;
            PausedChanged();
        }
    }

    public IEnumerable<(Buff Type, int Count)> UsedBattleBuffs => useCounts.Select(used => (used.Key, used.Value));

    IEnumerable<CommonUnitBehaviour> People => battle.UnitRegister.LeftUnits.OfType<CommonUnitBehaviour>();

    public BuffActionsManager(GameController battle)
    {
        this.battle = battle;
        battle.UnitRegister.LeftUnitAdded += EnhanceIfBuffActive;
        battle.BattleEnded += HideRageSigns;
    }

    public void Dispose()
    {
        battle.UnitRegister.LeftUnitAdded -= EnhanceIfBuffActive;
        battle.BattleEnded -= HideRageSigns;
    }

    /// <summary>Whether this buff is useful in the battle's mode. Outside a battle every buff counts as useful.</summary>
    public static bool IsBuffAvailable(Buff type) =>
        !GameController.Instance.Exists() || GameController.Instance.BattleMode.IsBuffAvailable(type);

    static float GetValue(Buff type) => BuffManager.Instance.GetOptionValue(type, BuffManager.OptionType.Value);

    public bool IsBuffStartAvailable() => battle.IsInProgress && ActiveBuff == Buff.None && !IsPaused;

    /// <summary>Spends one buff of this kind, which the player must own, and starts it. Does nothing if none can be started now.</summary>
    public void OnBuffClicked(Buff type)
    {
        if (!IsBuffStartAvailable())
            return;

        BuffManager.Instance.AddBuffToStorage(type, -1);
        ActivateBuff(type);
    }

    /// <summary>Starts a buff without spending one of the player's. Throws if another is active.</summary>
    public void ActivateBuff(Buff type)
    {
        if (ActiveBuff != Buff.None)
            throw new InvalidOperationException("buff is already active");

        float duration = BuffManager.Instance.GetOptionValue(type, BuffManager.OptionType.InGameDuration);
        ActiveBuff = type;
        endTime = duration > 0 ? Clock.Fixed + duration : double.PositiveInfinity;
        useCounts[type] = useCounts.GetValueOrDefault(type) + 1;
        BuffStarted(type);

        if (type == Buff.EnhancedTeam)
            battle.RunRoutineOnSceneObject(CoEnhanceTeam(), Segment.FixedStep);
        else if (type == Buff.ImprovedGenerator)
            nextGainTime = Clock.Fixed + FirstDropDelaySeconds;
        else if (type == Buff.EnergyDrink && battle.HasHiring)
            battle.CooldownManager.SetBuffActive(true);
    }

    /// <summary>Ends this buff; throws if it isn't the active one. Enhanced units stay enhanced.</summary>
    public void DeactivateBuff(Buff type)
    {
        if (type != ActiveBuff)
            throw new InvalidOperationException($"Can't end {type}, because the active buff is {ActiveBuff}");

        ActiveBuff = Buff.None;
        if (type == Buff.EnergyDrink && battle.HasHiring)
            battle.CooldownManager.SetBuffActive(false);

        BuffExpired(type);
    }

    public void DeactivateCurrentBuff()
    {
        if (ActiveBuff != Buff.None)
            DeactivateBuff(ActiveBuff);
    }

    /// <summary>Returns the buff's remaining time; zero if it isn't active, or lasts for the whole battle.</summary>
    public TimeSpan GetRemainingTime(Buff type)
    {
        if (type != ActiveBuff || double.IsInfinity(endTime))
            return TimeSpan.Zero;

        return TimeSpan.FromSeconds(Math.Max(0, endTime - Clock.Fixed));
    }

    public void OnFixedStep()
    {
        if (Clock.HasReached(endTime))
            DeactivateCurrentBuff();

        // After the battle, nobody can pick the water up.
        if (ActiveBuff == Buff.ImprovedGenerator && Clock.HasReached(nextGainTime) && battle.IsInProgress)
        {
            nextGainTime += GetValue(Buff.ImprovedGenerator);
            DropWater();
        }
    }

    /// <summary>Removes the damage bonuses that buffs and synergies gave to the player's units. Called between two waves.</summary>
    public void ClearEnhancedTeamEffects()
    {
        foreach (var unit in People)
            unit.RemoveEnhancedTeam();
    }

    IEnumerator<float> CoEnhanceTeam()
    {
        foreach (var unit in battle.UnitRegister.LeftUnits.ToArray())
        {
            if (!battle.IsInProgress)
                yield break;
            if (!battle.UnitRegister.LeftUnits.Contains(unit) || unit.IsDead)
                continue;

            EnhanceIfBuffActive(unit);
            yield return Timing.WaitForSeconds(EnhanceIntervalSeconds);
        }
    }

    void EnhanceIfBuffActive(ICommonBehaviour entity)
    {
        if (ActiveBuff == Buff.EnhancedTeam && entity is CommonUnitBehaviour unit)
            unit.ApplyEnhancedTeam(GetValue(Buff.EnhancedTeam));
    }

    /// <summary>Hides the signs that units show since <see cref="EnhanceIfBuffActive"/> was called for them.</summary>
    void HideRageSigns()
    {
        foreach (var unit in People)
            unit.BattleUnit.StopMoraleIndication(FearAndRageAnimation.AnimationType.Rage);
    }

    void DropWater()
    {
        int left = (int)(battle.LeftTeam.Base?.Right ?? GameController.DefaultBusBorderX) + DropMargin;
        int right = battle.RightTeam.Base is { } rightBase
            ? (int)rightBase.Left - DropMargin
            : (int)GameController.BarricadePosition.X - DropMarginWithoutBase;
        float x = battle.Dice.Range(left, Math.Max(left, right) + 1);
        float z = battle.Dice.Range(GameController.RoadMinZ, GameController.RoadMaxZ);
        FxLoot.Create(new Vector3(x, 0, z), BattleLoot.InBattleItemType.Water, BattleParams.Instance.WaterBuffDropAmount);
    }
}
