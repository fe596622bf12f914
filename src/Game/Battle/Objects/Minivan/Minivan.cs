using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The small car in the wave-by-wave events, Halloween and Xmas, on either side of the road. Nobody gets off it.
/// <see cref="MinivanBehaviour"/> stores its health and blows it up.
/// </summary>
public sealed class Minivan : CommonCar
{
    /// <summary>The <see cref="CommonCar.Speed"/> of a minivan that has to stay behind its people: a duration, in seconds.</summary>
    public const float SlowSpeed = 18;

    /// <summary>The minivan is drawn at the back of the road, though it occupies all of it.</summary>
    const float PictureZ = 70;

    static readonly Vector2 footprintSize = new(MinivanBehaviour.BusWidth, 2 * GameController.RoadMaxZ);

    readonly GameController battle = GameController.Instance;
    float initialSpeed;
    bool eventWon;

    public Spawner Spawner { get; private set; } = null!;
    public MinivanBehaviour Behaviour { get; private set; } = null!;
    public MinivanPresenter Presenter { get; private set; } = null!;

    /// <summary>Whether the minivan drives slowly, to stay behind its people.</summary>
    public bool NeedsToFollowUnits
    {
        get;
        set
        {
            field = value;
            Speed = value ? SlowSpeed : initialSpeed;
        }
    }

    public override CommonBaseBehaviour CarBehaviour => Behaviour;
    public override bool HasSpawner => false;
    public override SceneObject WheelsTransform => Presenter.Object;

    protected override Ease Easing => Ease.InSine;
    protected override IReadOnlyList<Vector3> WheelsDustOffsets { get; } = [new(36, 0, -0.5f), new(-37, 0, -0.5f)];

    protected override void OnCreate() => Behaviour = Object.Add<MinivanBehaviour>();

    /// <param name="spawner">must already know its side</param>
    public void Init(Spawner spawner)
    {
        Spawner = spawner;

        var position = new Vector3(0, ApplySpriteOffsetY.Get(PictureZ), PictureZ - Object.WorldDepth);
        Presenter = new SceneObject("picture", Object) { Position = position }.Add(new MinivanPresenter { Team = spawner.Team });
        InitBody(footprintSize, Vector2.Zero);

        // Only the player's minivan drives over units.
        if (spawner.Team == UnitTeam.Left)
        {
            Object.Layer = BattleLayers.LeftTeamAttacker;
            Object.Add<CarBumper>().KilledByBumper += OnKilledByBumper;
        }

        var options = new Spawner.Options(CreatureType.h_base, x: 0, z: 0, level: 0);
        Behaviour.Init(new Spawner.SpawnInfo { Spawner = spawner, Options = options });
        Behaviour.ResetPosition();
        initialSpeed = Speed;
        battle.BattleEnded += OnBattleEnded;
    }

    protected override void OnDestroy()
    {
        battle.BattleEnded -= OnBattleEnded;
        base.OnDestroy();
    }

    /// <summary>Keeps the minivan intact when the battle ends.</summary>
    public void WinEvent() => eventWon = true;

    public void SetPVPNameplate(string pvpNickname, int pvpRank) => Presenter.InitPVP(pvpNickname, pvpRank);

    /// <summary>Damages the minivan after it has run over a unit.</summary>
    void OnKilledByBumper(CommonBehaviour? unit)
    {
        // The Xmas event has no value of its own.
        int ownDamage = WeeklyEventManager.Instance.Config.Halloween.DamageFromRunningOver;
        AttackManager.DoAttack(unit, Behaviour, ownDamage, DamageType.Melee, dmgDirX: -1);
    }

    void OnBattleEnded()
    {
        if (eventWon)
            return;

        StopMoving();
        SoundManager.StopPlaying(CarAudioSource);
        Presenter.Break();
    }

    /// <summary>Does nothing: <see cref="MinivanBehaviour.MoveFromBack"/> moves the minivan.</summary>
    protected override IEnumerator<float> CoSlow()
    {
        yield return Timing.WaitForFrame;
    }

    protected override void MoveBack()
    {
        base.MoveBack();
        if (!Presenter.IsBroken)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBusSound(CarAudioSource, State.Moving));
    }

    protected override void CarStateChanged()
    {
        Footprint.Enabled = CarState == State.Moving;
        UpdateCarcass();
    }

    protected override void UpdateCarcass()
    {
        if (CarState == State.Waiting)
            Presenter.StopRolling();
        else
            Presenter.StartRolling();
    }

    public override void ShakeCarcassOnHit() => Presenter.StartRollingTouch();
}
