namespace Skelmoor;

/// <summary>The ground that an object occupies, along the road and across it.</summary>
public interface IBounds
{
    float Left { get; }
    float Right { get; }

    /// <summary>The edge nearer to the viewer, at the smaller depth.</summary>
    float Front { get; }
    float Back { get; }
}

public interface ISize
{
    float Width { get; }
    float Depth { get; }
}

/// <summary>Called when a unit has been hit.</summary>
/// <param name="dealer">null for fire, poison and falling items</param>
/// <param name="damage">before the target's resistance</param>
/// <param name="dmgDirX">direction of the blow along the road: 1, -1, or 0 for none</param>
public delegate void WasAttackedDelegate(
    ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType dmgType, int dmgDirX, AttackOptions options);

/// <summary>Called when a unit has hit another.</summary>
public delegate void WasAttackingDelegate(
    ICommonBehaviour dealer, ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill);

/// <summary>Everything on the road of a battle: people, zombies, bases, items from the roof rack.</summary>
public interface ICommonBehaviour : IBounds, ISize, IDestroyable
{
    /// <summary>Raised when this unit has hit another.</summary>
    event WasAttackingDelegate WasAttacking;

    /// <summary>Raised when this unit has been hit.</summary>
    event WasAttackedDelegate WasAttacked;

    /// <summary>Raised when the death is over. The second value says whether no body is left.</summary>
    event Action<ICommonBehaviour, bool> Died;
    event Action<ICommonBehaviour> FreezeEffectChanged;
    event CommonBehaviour.AnimationChangedDelegate AnimationChanged;

    SceneObject Object { get; }

    /// <summary>The position on the road. Its Y is the depth, which is Z in three dimensions.</summary>
    Vector2 XZ { get; set; }

    /// <summary>The position in three dimensions: Y is the height, Z the depth.</summary>
    Vector3 XYZ { get; set; }

    /// <summary>Person, zombie, base or item.</summary>
    UnitType Type { get; set; }
    bool IsDead { get; }
    bool IsFrozen { get; }
    CreatureType CreatureType { get; }
    UnitTeam Team { get; }

    /// <summary>Whether neither fire nor frost can touch it. Blows still hurt it.</summary>
    bool Unbreakable { get; }

    /// <summary>Whether it leaves no corpse: burnt, blown up, or turned into another unit.</summary>
    bool Disintegrated { get; }

    /// <summary>Scale of the picture; a negative x makes it look left.</summary>
    Vector2 Scale { get; set; }

    /// <summary>The unit's stats; null for bases.</summary>
    CreatureInstance? Creature { get; set; }
    Spawner.SpawnInfo SpawnInfo { get; }

    /// <summary>The kind that the player sees.</summary>
    CreatureType VisualType { get; }

    void Init(Spawner.SpawnInfo spawnInfo);
    void Destroy();

    /// <summary>Takes a hit. Called by <see cref="AttackManager"/> alone.</summary>
    /// <returns>true if this hit killed</returns>
    bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options);
    void RaiseWasAttacking(ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill);
    void Heal(int healValue);

    /// <summary>Slows the unit down by the strength of the freeze. Called when the types of freeze change.</summary>
    void SetFreezeEffect(FreezeManager.FreezeType oldFreezeTypes, FreezeInfo.State state);
    float GetResist(DamageType dmgType);

    /// <summary>Returns the share of a target's resistance that this unit's hits ignore.</summary>
    float GetAntiResist(DamageType dmgType);

    /// <summary>Returns how this unit's hits freeze their targets; null if they don't.</summary>
    FreezeConfig? GetFreezeConfig();
}

/// <summary>Marks units that walk and fight, as opposed to bases and items.</summary>
public interface ICommonUnitBehaviour : ICommonBehaviour;
