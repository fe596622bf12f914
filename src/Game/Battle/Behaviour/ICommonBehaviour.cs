namespace Skelmoor;

/// <summary>The ground that an object occupies, along the road and across it.</summary>
public interface IBounds
{
    float Left { get; }
    float Right { get; }
    float Front { get; }
    float Back { get; }
}

public interface ISize
{
    float Width { get; }
    float Depth { get; }
}

/// <param name="dealer">null for fire, poison and falling items</param>
/// <param name="damage">before the target's resistance</param>
/// <param name="dmgDirX">direction of the blow along the road: 1, -1, or 0 for none</param>
public delegate void WasAttackedDelegate(
    ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType dmgType, int dmgDirX, AttackOptions options);

public delegate void WasAttackingDelegate(
    ICommonBehaviour dealer, ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill);

/// <summary>Everything on the road of a battle: people, zombies, bases, items from the roof rack.</summary>
public interface ICommonBehaviour : IBounds, ISize, IDestroyable
{
    event WasAttackingDelegate WasAttacking;
    event WasAttackedDelegate WasAttacked;

    /// <summary>Raised when the death is over. The second value says whether no body is left.</summary>
    event Action<ICommonBehaviour, bool> Died;
    event Action<ICommonBehaviour> FreezeEffectChanged;
    event CommonBehaviour.AnimationChangedDelegate AnimationChanged;

    SceneObject Object { get; }

    /// <summary>The position on the road. Its Y is the depth, which is Z in three dimensions.</summary>
    Vector2 XZ { get; set; }
    Vector3 XYZ { get; set; }
    UnitType Type { get; set; }
    bool IsDead { get; }
    bool IsFrozen { get; }
    CreatureType CreatureType { get; }
    UnitTeam Team { get; }

    /// <summary>Whether neither fire nor frost can touch it.</summary>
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
    void SetFreezeEffect(FreezeManager.FreezeType oldFreezeTypes, FreezeInfo.State state);
    float GetResist(DamageType dmgType);
    float GetAntiResist(DamageType dmgType);
    FreezeConfig? GetFreezeConfig();
}

/// <summary>Marks units that walk and fight, as opposed to bases and items.</summary>
public interface ICommonUnitBehaviour : ICommonBehaviour;
