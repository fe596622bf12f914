using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>
/// Every unit that walks and fights. Its decisions are made in derived classes: <see cref="CommonHumanBehaviour"/> for people and
/// bandits, <see cref="ZombieBehaviour"/> for zombies. The other parts of this class are its hits and death, its blows, and what
/// weakens it.
/// </summary>
public abstract partial class CommonUnitBehaviour : CommonBehaviour, ICommonUnitBehaviour, MoraleV2Manager.IMoraleEntity
{
    /// <summary>Beyond these a unit is out of sight.</summary>
    const float LeftEnd = -482, RightEnd = 484;

    const int MostExtraMove = 8;

    const float ButtonOverBar = 15, BarBelow = 3;

    readonly TimelessWhileChecker mainRoutineWhileChecker = new();
    readonly Func<string> describeLoop;
    readonly UnitMover unitMover = new();
    CreatureInstance creature = null!;
    float spawnBarOffset;

    /// <summary>Raised when the unit has left the road alive.</summary>
    public event Action<CommonUnitBehaviour> RanAwayFromBattleField = delegate { };

    protected CommonUnitBehaviour() => describeLoop = () => $"{Object.Name} {GetType().Name}";

    /// <summary>The clip that the figure plays while the unit waits; 0 if the unit never does.</summary>
    public int ClipIdle { get; set; }

    /// <summary>Whether a derived class starts the main routine itself, after the set-up.</summary>
    public bool DenyStartMainRoutineOnInit { get; set; }
    public UnitRandomizer Randomizer { get; set; } = null!;

    /// <summary>The unit comes this much nearer than its reach before it strikes, so that a crowd doesn't stand in a line.</summary>
    public float ExtraMoveX { get; set; }
    public UnitTargeter Targeter { get; set; } = null!;
    public UnitMover Mover => unitMover;
    public BattleUnit BattleUnit => SpawnInfo.BattleUnit!;
    public FxHealthBar? HealthBar { get; private set; }

    public override bool IsDead => creature is { HealthPoints.IsEmpty: true } || base.IsDead;
    public override CreatureType CreatureType => creature.Template.UnitId;

    public override Vector2 Scale
    {
        get => BattleUnit.SpriteScale;
        set => BattleUnit.SpriteScale = value;
    }

    /// <summary>The unit's numbers. Null only while the unit is being set up.</summary>
    [AllowNull]
    public override CreatureInstance Creature
    {
        get => creature;
        set
        {
            creature = value!;
            PositionChecker.CheckBehaviourInClicableZoneLocating(this);
        }
    }

    /// <summary>1 to the right, -1 to the left.</summary>
    public int MoveDirectionX => Targeter.MoveDirectionX;

    public ICommonBehaviour? Target
    {
        get => unitMover.Target;
        set => unitMover.Target = value;
    }

    public bool IsAttackingMeleeTarget
    {
        get => Targeter.IsAttackingMeleeTarget;
        set => Targeter.IsAttackingMeleeTarget = value;
    }

    public bool HaveIdle => ClipIdle != 0 && creature.Template.IdleCount != 0;

    /// <summary>Whether the player has bought the special power of this kind.</summary>
    public bool HasSpecialPower => SpawnInfo.Spawner.UnitUpgradesProvider.IsSpecialPowerBought(CreatureType);

    public bool CanRest => HaveIdle;
    public virtual int ClipSpecial => BattleUnit.GetClip(ClipData.HashSpecial);

    /// <summary>Height of the unit's health bar and speech balloon.</summary>
    public float SpawnBarOffset
    {
        get
        {
            if (spawnBarOffset == 0)
                spawnBarOffset = CreaturesOffsets.GetSpawnBarOffset(VisualType);
            return spawnBarOffset;
        }
        set => spawnBarOffset = value;
    }

    /// <summary>How far the health bar hangs to the right of the unit's place: over its head.</summary>
    protected virtual float BarAside => HeadAside;

    /// <summary>How far the head is to the right of the feet: a unit that stoops has it before them.</summary>
    public float HeadAside => BattleUnit.Animator.FigureOrNull is { } figure ? figure.HeadX * Scale.X : 0;

    /// <summary>Where the health bar hangs, from the unit's feet.</summary>
    public Vector2 BarPlace => new(BarAside, SpawnBarOffset - BarBelow);

    public float UnitButtonOffset => SpawnBarOffset + ButtonOverBar;

    protected override void OnCreate()
    {
        Targeter = new UnitTargeter();
        ExtraMoveX = GameController.Instance.Dice.Next(0, MostExtraMove + 1);
    }

    protected override void OnDisable()
    {
        if (GameController.Instance.Exists())
            GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    /// <summary>Sets the unit's width and depth. Derived classes call this first.</summary>
    public override void SpawnerInitialization(Spawner.SpawnInfo info)
    {
        Width = 2 * info.BattleUnit!.Footprint!.Radius;
        Depth = Width;
    }

    public override FreezeConfig? GetFreezeConfig() => creature.Template.FreezeConfig;

    /// <summary>Returns all units that this one may fight, as they come and go.</summary>
    public virtual Enemies GetTargets() =>
        throw new NotImplementedException("GetTargets() is not implemented for " + CreatureType);

    /// <returns>false if that was the target already</returns>
    public virtual bool SetTarget(ICommonBehaviour? newTarget)
    {
        if (newTarget == Target)
            return false;
        Target = newTarget;
        IsAttackingMeleeTarget = false;
        return true;
    }

    public void ClearTarget()
    {
        Target = null;
        IsAttackingMeleeTarget = false;
    }

    public bool IsActiveTarget(ICommonBehaviour? beh) => beh != null && beh == Target;

    public void LookAtDirection(bool right) => unitMover.LookAtDirection(right);

    public void CreateHealthBar()
    {
        if (HealthBar != null)
            return;
        if (SpawnBarOffset == 0)
            throw new InvalidOperationException("SpawnBarOffset is 0 for unit " + CreatureType);
        HealthBar = GameController.Instance.BattleEffects.MakeHealthBar(this);
    }

    /// <summary>Whether the unit has come to the edge of the base that it marches on.</summary>
    public bool IsEnemyBaseReached => MoveDirectionX < 0 ? IsBehindLeftBase : IsBehindRightBase;

    /// <summary>Whether the unit hasn't come out of its own base yet.</summary>
    public bool IsInsideOwnBase => MoveDirectionX < 0 ? IsBehindRightBase : IsBehindLeftBase;

    bool IsBehindLeftBase => GameController.Instance.LeftTeam.Base is { } left && XZ.X <= left.Right;

    bool IsBehindRightBase => GameController.Instance.RightTeam.Base is { } right && XZ.X >= right.Left;

    /// <summary>Whether the unit has walked off the road.</summary>
    public bool IsPastRoadEnd => MoveDirectionX < 1 ? XZ.X < LeftEnd : XZ.X > RightEnd;

    /// <summary>Whether the unit has walked off the road and won't come back for the next wave.</summary>
    public bool IsAwayFromBattlefield() =>
        IsPastRoadEnd && !(Team == UnitTeam.Left && GameController.Instance.BattleMode.ComesBackFromRoadEnd);

    public void RaiseRunAwayEvent() => RanAwayFromBattleField(this);

    /// <summary>Throws an error that names the unit if its decisions never wait. Called at the top of each pass.</summary>
    public void CheckTimelessWhileInMainRoutine() => mainRoutineWhileChecker.CheckTimelessWhile(describeLoop);

    public override void Destroy()
    {
        creature?.Speed.KillStormTween();
        KillStormPull();
        base.Destroy();
    }
}
