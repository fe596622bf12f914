namespace Skelmoor;

/// <summary>
/// The root of everything on the road. Two families come from it: <see cref="CommonBaseBehaviour"/> for what stands, and
/// <see cref="CommonUnitBehaviour"/> for units that walk.
/// </summary>
public abstract class CommonBehaviour : Component, ICommonBehaviour
{
    /// <param name="animationHash">the state that begins</param>
    public delegate void AnimationChangedDelegate(ICommonBehaviour behaviour, int animationHash);

    public event WasAttackedDelegate WasAttacked = delegate { };
    public event WasAttackingDelegate WasAttacking = delegate { };
    public event Action<ICommonBehaviour, bool> Died = delegate { };
    public event Action<ICommonBehaviour> FreezeEffectChanged = delegate { };
    public event AnimationChangedDelegate AnimationChanged = delegate { };

    public UnitType Type { get; set; } = UnitType.None;
    public float Width { get; set; }
    public float Depth { get; set; }
    public bool Disintegrated { get; private set; }

    /// <summary>It has been where the player can see it. See <see cref="PositionChecker"/>.</summary>
    public bool InClickableZone { get; set; }

    /// <summary>How the unit came onto the road; missing until <see cref="Init"/>.</summary>
    public Spawner.SpawnInfo SpawnInfo { get; private set; } = null!;

    public UnitTeam Team => SpawnInfo.Spawner.Team;
    public CreatureType VisualType => SpawnInfo.Options.VisualType;
    public bool IsFrozen => GameController.Instance.FreezeManager.IsFrozen(this);

    public Vector2 XZ
    {
        get
        {
            var at = Object.WorldPosition;
            return new Vector2(at.X, at.Z);
        }
        set
        {
            Object.WorldPosition = new Vector3(value.X, Object.WorldPosition.Y, value.Y);
            PositionChecker.CheckBehaviourInClicableZoneLocating(this);
        }
    }

    public Vector3 XYZ
    {
        get => Object.WorldPosition;
        set => Object.WorldPosition = value;
    }

    public float Left => Object.WorldPosition.X - Width * 0.5f;
    public float Right => Object.WorldPosition.X + Width * 0.5f;
    public float Front => Object.WorldPosition.Z - Depth * 0.5f;
    public float Back => Object.WorldPosition.Z + Depth * 0.5f;

    public virtual bool IsDead => Disintegrated || !this.Exists();
    public virtual CreatureType CreatureType => throw new NotImplementedException();
    public virtual bool Unbreakable => false;

    /// <summary>A player or the enemy brought it here to fight; a barrel that belongs to the place was always there.</summary>
    public virtual bool IsHired => true;
    public abstract Vector2 Scale { get; set; }
    public abstract CreatureInstance? Creature { get; set; }

    public virtual FreezeConfig? GetFreezeConfig() => throw new NotImplementedException();

    public virtual void SetFreezeEffect(FreezeManager.FreezeType oldFreezeTypes, FreezeInfo.State state)
    {
        Creature?.Speed.SetFreezeMult(1 - state.Strength);
        ApplyFreezeEffect(state);
        FreezeEffectChanged(this);
    }

    /// <summary>What else frost does to this kind of thing.</summary>
    protected virtual void ApplyFreezeEffect(FreezeInfo.State state) { }

    /// <summary>First of all that makes it ready for the road.</summary>
    public virtual void Init(Spawner.SpawnInfo spawnInfo)
    {
        SpawnInfo = spawnInfo;
        PositionChecker.CheckBehaviourInClicableZoneLocating(this);
    }

    /// <summary>It leaves the register at once, by its disable hook.</summary>
    public virtual void Destroy() => Object.Destroy();

    public virtual bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        WasAttacked(dealer, this, damage, dmgType, dmgDirX, options);
        return false;
    }

    public virtual void Heal(int healValue) { }

    /// <summary>The spawner has just put this component on a body.</summary>
    public virtual void SpawnerInitialization(Spawner.SpawnInfo info) { }

    public virtual float GetResist(DamageType dmgType) => Creature?.DamageResist.GetResist(dmgType) ?? 0;

    public virtual float GetAntiResist(DamageType dmgType) => Creature?.DamageResist.GetAntiResist(dmgType) ?? 0;

    /// <summary>The body starts a clip.</summary>
    public virtual void ClipChangingCallback(int clip) => AnimationChanged(this, clip);

    public void RaiseWasAttacking(ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill) =>
        WasAttacking(this, target, damage, dmgType, dmgDirX, isKill);

    /// <summary>No body will be left. There is no way back.</summary>
    public void MarkDisintegrated() => Disintegrated = true;

    public void RaiseDied() => Died(this, Disintegrated);

    /// <summary>What is left of a hit after its resistance, which the dealer may partly break.</summary>
    public int ApplyResistToDamage(ICommonBehaviour? dealer, DamageType dmgType, int damageValue) =>
        DamageResist.ApplyResistToDamage(dmgType, damageValue, GetResist(dmgType), dealer?.GetAntiResist(dmgType) ?? 0);

    public override string ToString() => Object?.Name ?? GetType().Name;
}
