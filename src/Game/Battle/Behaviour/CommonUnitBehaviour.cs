namespace Skelmoor;

/// <summary>
/// Everybody who walks and fights. What he decides stands in the branches: <see cref="CommonHumanBehaviour"/> for people and
/// bandits, <see cref="ZombieBehaviour"/> for zombies. The other parts of this class are his hits and death, his blows, and what
/// weakens him.
/// </summary>
public abstract partial class CommonUnitBehaviour : CommonBehaviour, ICommonUnitBehaviour, MoraleV2Manager.IMoraleEntity
{
    /// <summary>Beyond these nobody sees him any more.</summary>
    const float LeftEnd = -482, RightEnd = 484;

    /// <summary>Longest by which somebody comes nearer than he must before he strikes.</summary>
    const int MostExtraMove = 8;

    const float ButtonOverBar = 15;

    readonly TimelessWhileChecker mainRoutineWhileChecker = new();
    readonly Func<string> describeLoop;
    readonly UnitMover unitMover = new();
    CreatureInstance creature = null!;
    float spawnBarOffset;

    /// <summary>He has left the road on his feet.</summary>
    public event Action<CommonUnitBehaviour> RanAwayFromBattleField = delegate { };

    protected CommonUnitBehaviour() => describeLoop = () => $"{Object.Name} {GetType().Name}";

    /// <summary>State of his figure that he plays while he waits; 0 if he never does.</summary>
    public int ClipIdle { get; set; }

    /// <summary>His decisions begin later than his life.</summary>
    public bool DenyStartMainRoutineOnInit { get; set; }
    public UnitRandomizer Randomizer { get; set; } = null!;

    /// <summary>He comes this much nearer than his reach before he strikes, so that a crowd doesn't stand in a line.</summary>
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

    /// <summary>Missing only until his branch has made him.</summary>
    public override CreatureInstance? Creature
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
    /// <summary>The player has bought it for his kind.</summary>
    public bool HasSpecialPower => SpawnInfo.Spawner!.UnitUpgradesProvider.IsSpecialPowerBought(CreatureType);

    public bool CanRest => HaveIdle;
    public virtual int ClipSpecial => BattleUnit.GetClip(ClipData.HashSpecial);

    /// <summary>Of his health bar and what he says.</summary>
    public float SpawnBarOffset
    {
        get => spawnBarOffset == 0 ? spawnBarOffset = CreaturesOffsets.GetSpawnBarOffset(VisualType) : spawnBarOffset;
        set => spawnBarOffset = value;
    }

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

    /// <summary>Measures him. The branches call this first.</summary>
    public override void SpawnerInitialization(Spawner.SpawnInfo info) => Width = Depth = 2 * info.BattleUnit!.Footprint!.Radius;

    public override FreezeConfig? GetFreezeConfig() => creature.Template.FreezeConfig;

    /// <summary>Everybody whom he may fight, asked anew each time.</summary>
    public virtual Enemies GetTargets() =>
        throw new NotImplementedException("GetTargets() is not implemented for " + CreatureType);

    /// <returns>false if that was his target already</returns>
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

    /// <summary>He stands at the edge of the base that he marches on.</summary>
    public bool IsEnemyBaseReached => MoveDirectionX < 0 ? IsBehindLeftBase : IsBehindRightBase;

    /// <summary>He hasn't come out yet.</summary>
    public bool IsInsideOwnBase => MoveDirectionX < 0 ? IsBehindRightBase : IsBehindLeftBase;

    bool IsBehindLeftBase => GameController.Instance.LeftTeam.Base is { } left && XZ.X <= left.Right;

    bool IsBehindRightBase => GameController.Instance.RightTeam.Base is { } right && XZ.X >= right.Left;

    /// <summary>He has walked off the road.</summary>
    public bool IsPastRoadEnd => MoveDirectionX < 1 ? XZ.X < LeftEnd : XZ.X > RightEnd;

    /// <summary>He is gone for good. On Turnip Night people come back for the next wave.</summary>
    public bool IsAwayFromBattlefield() =>
        IsPastRoadEnd && !(Team == UnitTeam.Left && GameController.Settings.Mode == GameController.Mode.Halloween);

    public void RaiseRunAwayEvent() => RanAwayFromBattleField(this);

    /// <summary>At the top of each pass of his decisions: a loop without an end becomes an error with his name.</summary>
    public void CheckTimelessWhileInMainRoutine() => mainRoutineWhileChecker.CheckTimelessWhile(describeLoop);

    public override void Destroy()
    {
        creature?.Speed.KillStormTween();
        KillStormPull();
        base.Destroy();
    }
}
