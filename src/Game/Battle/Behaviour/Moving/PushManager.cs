namespace Skelmoor;

/// <summary>Throws units back along the road when a strong hit strikes them.</summary>
public sealed class PushManager
{
    public enum PushType { None, Common, Critical }

    const float PushTime = 0.1f;
    const float MinPush = 0.0001f;

    readonly Dictionary<ICommonBehaviour, Tween> tweeners = [];

    public PushManager(UnitRegister unitRegister)
    {
        unitRegister.UnitWasAttacked += OnUnitWasAttacked;
        unitRegister.UnitDied += CompletePush;
    }

    /// <summary>Whether the target can be pushed. Bases, items and very heavy units can't.</summary>
    public static bool CanApplyPushTo(ICommonBehaviour attacked)
    {
        if (UnitTargeter.IsStationaryUnit(attacked))
            return false;

        return attacked is not CommonUnitBehaviour unit || unit.CanBePushed;
    }

    void OnUnitWasAttacked(ICommonBehaviour? dealer, ICommonBehaviour attacked,
        int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        bool canDealerPush = dealer is not CommonUnitBehaviour unit || unit.IsPushableDamageTypeForCreature(dmgType);
        if (!canDealerPush || !IsPushableDamageType(dmgType) || !CanApplyPushTo(attacked))
            return;

        int push = options.ForcePush != 0 ? options.ForcePush : GetPush(dealer, dmgType, options);
        if (push != 0)
            ApplyPushTo(attacked, push, dmgDirX, PushTime);
    }

    public static bool IsPushableDamageType(DamageType damageType) => damageType is not (DamageType.Fire or DamageType.Poison);

    static int GetPush(ICommonBehaviour? dealer, DamageType dmgType, AttackOptions options)
    {
        var info = dmgType == DamageType.Range ? dealer?.Creature?.Weapon?.PushInfo : dealer?.Creature?.PushInfo;
        // Fire and explosions have no dealer, but know whose they are.
        if (options.DealerUnitId != CreatureType.None)
            info = UnitsManager.Instance.GetCreature(options.DealerUnitId)?.PushInfoTemplate;

        return info?.GetPush(options.Critical ? PushType.Critical : PushType.Common) ?? 0;
    }

    /// <summary>Pushes a unit along the road, replacing an earlier push. The caller has checked <see cref="CanApplyPushTo"/>.</summary>
    /// <param name="push">in units, before the unit's resistance</param>
    public void ApplyPushTo(ICommonBehaviour unit, float push, int dmgDirX, float pushTime, Ease ease = Ease.Unset)
    {
        if (unit.IsDead)
        {
            CompletePush(unit);
            return;
        }

        float length = unit.Creature?.PushInfo.ApplyResistTo(push, GameController.Instance.Dice) ?? push;
        float distance = length * dmgDirX;
        if (MathF.Abs(distance) < MinPush)
            return;

        // Stuns the unit for an instant only: CompletePush ends the stun, and also an earlier push. It is the end that dazes the unit.
        GameController.Instance.FreezeManager.PushFreeze(unit);
        CompletePush(unit);

        float movedDistance = 0;
        tweeners[unit] = Tweener.FromTo(0, distance, MoveTo, pushTime).WithEase(ease).On(TweenClock.Fixed).LinkedTo(unit.Object)
            .OnComplete(() => CompletePush(unit));

        void MoveTo(float position)
        {
            TryMoveByPush(unit, position - movedDistance);
            movedDistance = position;
        }
    }

    static void TryMoveByPush(ICommonBehaviour target, float delta)
    {
        var newPosition = target.XZ + new Vector2(delta, 0);
        bool isInsideBus = GameController.Instance.LeftTeam.BattleBus?.IsInsideBus(newPosition.X, newPosition.Y) == true;
        if (target.Exists() && !isInsideBus)
            target.XZ = newPosition;
    }

    void CompletePush(ICommonBehaviour unit)
    {
        GameController.Instance.FreezeManager.PushUnfreeze(unit);
        if (tweeners.Remove(unit, out var tween))
            tween.Kill();
    }
}
