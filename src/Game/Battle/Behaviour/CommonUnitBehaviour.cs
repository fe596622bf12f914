using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>
/// The base class of all units that walk and fight. Derived classes make the decisions: <see cref="CommonHumanBehaviour"/> for people and
/// bandits, <see cref="ZombieBehaviour"/> for zombies.
/// </summary>
public abstract partial class CommonUnitBehaviour : CommonBehaviour, ICommonUnitBehaviour, MoraleV2Manager.IMoraleEntity
{
    /// <summary>Beyond these a unit is out of sight.</summary>
    const float LeftExitX = -482, RightExitX = 484;

    const int MaxExtraMove = 8;

    const float ButtonOffsetY = 15, BarLowering = 3;

    readonly TimelessWhileChecker mainRoutineWhileChecker = new();

    /// <summary>Returns the unit's name for an error. Cached, because each pass of the main routine needs it.</summary>
    readonly Func<string> describeUnit;
    readonly UnitMover unitMover = new();
    CreatureInstance creature = null!;

    /// <summary>0 until <see cref="SpawnBarOffset"/> is read for the first time.</summary>
    float spawnBarOffset;

    /// <summary>Raised when the unit has left the road alive.</summary>
    public event Action<CommonUnitBehaviour> RanAwayFromBattleField = delegate { };

    protected CommonUnitBehaviour() => describeUnit = () => $"{Object.Name} {GetType().Name}";

    /// <summary>The idle clip; 0 if the unit never idles.</summary>
    public int ClipIdle { get; set; }

    /// <summary>Whether a derived class starts the main routine itself, after the set-up.</summary>
    public bool DenyStartMainRoutineOnInit { get; set; }
    public UnitRandomizer Randomizer { get; set; } = null!;

    /// <summary>How much closer than its reach the unit gets before it attacks, so that a crowd doesn't form a line.</summary>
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

    /// <summary>The unit's stats. Null only during its set-up.</summary>
    [AllowNull]
    public override CreatureInstance Creature
    {
        get => creature;
        set
        {
            creature = value!;
            // Repeated, because the check in Init ignores units that have no stats yet.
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

    /// <summary>Whether the unit ever stops to hesitate.</summary>
    public bool HaveIdle => ClipIdle != 0 && creature.Template.IdleCount != 0;

    /// <summary>Whether the player has bought the special power of this kind.</summary>
    public bool IsSpecialBought => SpawnInfo.Spawner.UnitUpgradesProvider.IsSpecialPowerBought(CreatureType);

    /// <summary>Whether the unit can pause between two walks.</summary>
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

    /// <summary>The unit's height as a multiple of the average height.</summary>
    public float RelativeHeight => SpawnBarOffset / CreaturesOffsets.NormalHeight;

    /// <summary>Horizontal offset of the health bar, which is over the head.</summary>
    protected virtual float BarOffsetX => HeadOffsetX;

    /// <summary>Horizontal offset of the head from the feet. Units that stoop have one.</summary>
    public float HeadOffsetX => BattleUnit.Animator.FigureOrNull is { } figure ? figure.HeadX * Scale.X : 0;

    /// <summary>Offset of the health bar from the unit's feet.</summary>
    public Vector2 BarOffset => new(BarOffsetX, SpawnBarOffset - BarLowering);

    /// <summary>Height of the button over the unit that uses its special.</summary>
    public float UnitButtonOffset => SpawnBarOffset + ButtonOffsetY;

    protected override void OnCreate()
    {
        Targeter = new UnitTargeter();
        ExtraMoveX = GameController.Instance.Dice.Next(0, MaxExtraMove + 1);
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

    /// <summary>Returns a live view of all units that this one may fight.</summary>
    public abstract Enemies GetTargets();

    /// <summary>Whether the unit fights this target when it comes within reach. Otherwise it passes by.</summary>
    public virtual bool CanStrike(ICommonBehaviour target) => true;

    /// <returns>false if it already was the target</returns>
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

        HealthBar = GameController.Instance.BattleEffects.CreateHealthBar(this);
    }

    /// <summary>Whether the unit has reached the edge of the enemy base.</summary>
    public bool IsEnemyBaseReached => MoveDirectionX < 0 ? IsAtLeftBase : IsAtRightBase;

    /// <summary>Whether the unit is still inside its own base.</summary>
    public bool IsInsideOwnBase => MoveDirectionX < 0 ? IsAtRightBase : IsAtLeftBase;

    bool IsAtLeftBase => GameController.Instance.LeftTeam.Base is { } left && XZ.X <= left.Right;

    bool IsAtRightBase => GameController.Instance.RightTeam.Base is { } right && XZ.X >= right.Left;

    public bool IsPastRoadEnd => MoveDirectionX < 0 ? XZ.X < LeftExitX : XZ.X > RightExitX;

    /// <summary>Whether the unit has walked off the road and won't come back for the next wave.</summary>
    public bool IsAwayFromBattlefield()
    {
        bool comesBack = Team == UnitTeam.Left && GameController.Instance.BattleMode.ReturnsFromRoadEnd;
        return IsPastRoadEnd && !comesBack;
    }

    public void RaiseRunAwayEvent() => RanAwayFromBattleField(this);

    /// <summary>Throws an error that names the unit if its main routine loops without waiting. Called at the start of each pass.</summary>
    public void CheckTimelessWhileInMainRoutine() => mainRoutineWhileChecker.CheckTimelessWhile(describeUnit);

    public override void Destroy()
    {
        creature?.Speed.KillStormTween();
        KillStormPull();
        base.Destroy();
    }
}
