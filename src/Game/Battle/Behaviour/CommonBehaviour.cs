namespace Skelmoor;

/// <summary>
/// The base class of everything on the road: <see cref="CommonBaseBehaviour"/> for bases and items, and <see cref="CommonUnitBehaviour"/>
/// for units that walk.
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

    /// <summary>Whether the object has ever been where the player sees it without scrolling. Only then can its death drop water.</summary>
    public bool InClickableZone { get; set; }

    /// <summary>How the object was spawned; not set until <see cref="Init"/>.</summary>
    public Spawner.SpawnInfo SpawnInfo { get; private set; } = null!;

    public UnitTeam Team => SpawnInfo.Spawner.Team;
    public CreatureType VisualType => SpawnInfo.Options.VisualType;
    public bool IsFrozen => GameController.Instance.FreezeManager.IsFrozen(this);

    public Vector2 XZ
    {
        get
        {
            var position = Object.WorldPosition;
            return new Vector2(position.X, position.Z);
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
    public abstract CreatureType CreatureType { get; }
    public virtual bool Unbreakable => false;

    /// <summary>
    /// Whether a side sent this into the battle, so that it wakes zombies and boards the bus at the end. False for mounted gunners and some
    /// barrels.
    /// </summary>
    public virtual bool IsDeployed => true;
    public abstract Vector2 Scale { get; set; }
    public abstract CreatureInstance? Creature { get; set; }

    /// <summary>Returns how a unit's hits freeze. Not supported by bases and items, whose hits never do.</summary>
    public virtual FreezeConfig? GetFreezeConfig() => throw new NotImplementedException();

    /// <summary>Slows the object down by the strength of its frost, and raises <see cref="FreezeEffectChanged"/>.</summary>
    public virtual void SetFreezeEffect(FreezeManager.FreezeType oldFreezeTypes, FreezeInfo.State state)
    {
        Creature?.Speed.SetFreezeMult(1 - state.Strength);
        ApplyFreezeEffect(state);
        FreezeEffectChanged(this);
    }

    /// <summary>Called when the frost on the object changes.</summary>
    protected virtual void ApplyFreezeEffect(FreezeInfo.State state) { }

    /// <summary>Sets <see cref="SpawnInfo"/>. Called before the rest of the set-up.</summary>
    public virtual void Init(Spawner.SpawnInfo spawnInfo)
    {
        SpawnInfo = spawnInfo;
        PositionChecker.CheckBehaviourInClicableZoneLocating(this);
    }

    /// <summary>Removes the object from the road, and from the register at once.</summary>
    public virtual void Destroy() => Object.Destroy();

    /// <summary>
    /// Raises <see cref="WasAttacked"/>, nothing else. Overrides also subtract the damage, and return whether the hit killed. Units and
    /// items subtract it first, bases and vehicles afterwards, so the event's handlers can't rely on the health.
    /// </summary>
    public virtual bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        WasAttacked(dealer, this, damage, dmgType, dmgDirX, options);
        return false;
    }

    public virtual void Heal(int healValue) { }

    /// <summary>Sets the object up. Called when the spawner has attached the component to a body.</summary>
    public virtual void SpawnerInitialization(Spawner.SpawnInfo info) { }

    public virtual float GetResist(DamageType dmgType) => Creature?.DamageResist.GetResist(dmgType) ?? 0;

    public virtual float GetAntiResist(DamageType dmgType) => Creature?.DamageResist.GetAntiResist(dmgType) ?? 0;

    /// <summary>
    /// Called when the body starts a clip. Raises <see cref="AnimationChanged"/>, so every override has to call the base method.
    /// </summary>
    public virtual void ClipChangingCallback(int clip) => AnimationChanged(this, clip);

    public void RaiseWasAttacking(ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill) =>
        WasAttacking(this, target, damage, dmgType, dmgDirX, isKill);

    /// <summary>Makes sure that no corpse will be left. This can't be undone.</summary>
    public void MarkDisintegrated() => Disintegrated = true;

    public void RaiseDied() => Died(this, Disintegrated);

    /// <summary>Returns the damage after resistance. The dealer may ignore part of the resistance.</summary>
    public int ApplyResistToDamage(ICommonBehaviour? dealer, DamageType dmgType, int damageValue) =>
        DamageResist.ApplyResistToDamage(dmgType, damageValue, GetResist(dmgType), dealer?.GetAntiResist(dmgType) ?? 0);

    public override string ToString() => Object?.Name ?? GetType().Name;
}
