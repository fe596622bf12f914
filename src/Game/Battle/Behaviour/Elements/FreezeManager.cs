namespace Skelmoor;

/// <summary>Tracks which units are slowed, stunned or thrown back, and for how long.</summary>
public sealed class FreezeManager
{
    /// <summary>What slows or stuns a unit: a push, or frost, which is called "non-push".</summary>
    [Flags]
    public enum FreezeType { None = 0, Push = 1, NonPushSlow = 2, NonPushStun = 4 }

    public enum FreezeResult { None, FireExtinguished, Frozen }

    readonly List<FreezeInfo> freezeInfos = [];

    public FreezeManager(UnitRegister unitRegister)
    {
        unitRegister.UnitWasAttacked += OnUnitWasAttacked;
        GameController.Instance.FixedStepEvent += Freezing;
    }

    void OnUnitWasAttacked(
        ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (dealer is not CommonUnitBehaviour attacker || attacked is not CommonUnitBehaviour unit)
            return;
        if (unit.IsDead || unit.Unbreakable)
            return;

        bool canFreeze = options.Critical || attacker.FreezesWithEveryHit;
        if (canFreeze && attacker.GetFreezeConfig() is { } config && config.DamageTypes.Contains(dmgType))
            GetOrCreateInfo(unit).ApplyFreeze(config.Strength, config.DurationSeconds);
    }

    /// <summary>Extinguishes a burning unit that stands on frost, and freezes any other.</summary>
    /// <param name="strength">the share of speed that is lost, up to 1</param>
    public FreezeResult AddZoneFreeze(ICommonBehaviour attacked, float duration, float strength)
    {
        if (duration <= 0)
            throw new ArgumentOutOfRangeException(nameof(duration), duration, "AddZoneFreeze(). Invalid freeze duration: " + duration);
        if (strength > 1)
            throw new ArgumentOutOfRangeException(nameof(strength), strength, "AddZoneFreeze(). Invalid strength: " + strength);
        if (attacked.IsDead)
            return FreezeResult.None;

        var fire = GameController.Instance.FireManager;
        if (fire.IsTargetBurning(attacked))
        {
            fire.Extinguish(attacked);
            return FreezeResult.FireExtinguished;
        }

        if (attacked is not CommonUnitBehaviour { Unbreakable: false } unit)
            return FreezeResult.None;

        GetOrCreateInfo(unit).ApplyFreeze(strength, duration);
        return FreezeResult.Frozen;
    }

    /// <summary>Stuns a unit until <see cref="PushUnfreeze"/>. Does nothing to bases and items.</summary>
    public void PushFreeze(ICommonBehaviour target)
    {
        if (target is CommonUnitBehaviour unit)
            GetOrCreateInfo(unit).PushFreeze();
    }

    /// <summary>Ends the stun of one push.</summary>
    public void PushUnfreeze(ICommonBehaviour target) => InfoFor(target)?.PushUnfreeze();

    public bool IsFrozen(ICommonBehaviour target)
    {
        var info = InfoFor(target);
        return info != null && info.FreezeTypes != FreezeType.None;
    }

    public FreezeInfo? InfoFor(ICommonBehaviour target)
    {
        foreach (var info in freezeInfos)
        {
            if (info.Target == target)
                return info;
        }

        return null;
    }

    FreezeInfo GetOrCreateInfo(CommonUnitBehaviour target)
    {
        if (InfoFor(target) is { } existingInfo)
            return existingInfo;

        var info = new FreezeInfo(target);
        freezeInfos.Add(info);
        return info;
    }

    /// <summary>Ends each freeze whose time is over. Called in each fixed step.</summary>
    void Freezing()
    {
        for (int i = freezeInfos.Count - 1; i >= 0; i--)
        {
            var info = freezeInfos[i];
            if (info.ShouldSetAsRemoving())
            {
                info.SetAsRemoving();
                freezeInfos.RemoveAt(i);
            }
            else
            {
                info.UpdateTarget();
            }
        }
    }
}
