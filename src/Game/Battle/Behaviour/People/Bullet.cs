namespace Skelmoor;

/// <summary>
/// Flies straight along the road, a little to one side, until it meets somebody or has gone too far. Bases let it pass. It may hit the
/// shooter's own people, if they don't stand right beside him.
/// </summary>
public sealed class Bullet : Component, IFixedStep
{
    const float Radius = 2;
    const float PelletHeight = 24, PelletScale = 0.6f;

    ICommonBehaviour dealer = null!;
    Weapon weapon = null!;
    Vector3 startPos;
    Vector3 moveDirection;
    float shooterX;
    float timeLived;
    int friendlyLayer;
    UnitTeam dealerTeam;
    bool isCritical;

    /// <summary>It hit nobody.</summary>
    public event Action BulletMissed = delegate { };

    /// <param name="shootAngleDegrees">the whole cone in which it may fly</param>
    /// <param name="friendlyLayer">of the shooter's own side</param>
    public void Init(ICommonBehaviour dealer, Weapon weapon, Vector3 shooterPos, float shootAngleDegrees, int friendlyLayer,
        int shooterMoveDirectionX, UnitTeam team, bool isCritical)
    {
        this.dealer = dealer;
        this.weapon = weapon;
        this.friendlyLayer = friendlyLayer;
        this.isCritical = isCritical;
        shooterX = shooterPos.X;
        dealerTeam = team;
        startPos = Object.WorldPosition;
        var dice = GameController.Instance.Dice;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(dice.Range(-0.5f, 0.5f) * shootAngleDegrees));
        moveDirection = new Vector3(cos * shooterMoveDirectionX, 0, sin);
        bool hitsAll = BattleParams.Instance.FriendlyFireOn && dice.Percent() < weapon.FriendlyFireChance;
        Object.Layer = hitsAll ? BattleLayers.AllAttacker
            : team == UnitTeam.Left ? BattleLayers.LeftTeamAttacker : BattleLayers.RightTeamAttacker;
        Object.Add(new Footprint { Radius = Radius }).Entered += OnEntered;
        if (weapon.BulletsVisible && BattleEffects.IsShown)
            ShowPellet();
    }

    public void OnFixedStep()
    {
        var way = moveDirection * (weapon.BulletSpeed * timeLived);
        if (MathF.Abs(way.X) > weapon.BulletMaxDist)
        {
            BulletMissed();
            Object.Destroy();
            return;
        }
        Object.WorldPosition = startPos + way;
        timeLived += Clock.Step;
    }

    void OnEntered(Footprint other)
    {
        var target = other.Object.GetInParents<CommonBehaviour>();
        if (target == null || Passes(target))
            return;
        Hit(target);
        Object.Destroy();
    }

    bool Passes(CommonBehaviour target)
    {
        if (target.Object.Layer == friendlyLayer && MathF.Abs(target.XZ.X - shooterX) <= weapon.FriendlyFireMinDist)
            return true;
        bool isGun = target.CreatureType is CreatureType.item_turret or CreatureType.item_generator;
        return target.Type == UnitType.Base || target.Type == UnitType.Support && (target.Team == dealerTeam || !isGun);
    }

    void Hit(CommonBehaviour target)
    {
        var damage = weapon.Damage;
        bool burns = damage.Type == DamageType.Fire;
        var fire = GameController.Instance.FireManager;
        if (burns)
        {
            if (!FireManager.CanBurnTarget(target, null))
                return;
            if (!fire.IsTargetIgnitedByDealer(target, dealer))
                fire.MakeRepeatDamage(target, FireManager.DefaultInterval, damage.Value, dealer);
        }
        AttackManager.DoAttack(dealer, target, damage.Value, damage.Type, moveDirection.X > 0 ? 1 : -1, options =>
        {
            options.TransformPosition = Object;
            options.Critical = isCritical;
            options.CritMultiplier = 1;
            options.PlaySound = !burns;
            options.DenySpawnDamageEffect = burns;
        });
        bool ignites = !burns && dealer is HumanRangeBehaviour { IsFireBullet: true };
        if (ignites && GameController.Instance.Dice.Percent() < BattleParams.Instance.BulletFireChance)
            fire.MakeRepeatDamage(target, FireManager.DefaultInterval, BattleParams.Instance.BulletFireDamage, dealer.CreatureType, dealerTeam);
    }

    /// <summary>Most are too fast to be seen.</summary>
    void ShowPellet()
    {
        var place = new SceneObject("pellet", Object) { Position = new Vector3(0, PelletHeight + ApplySpriteOffsetY.Get(startPos.Z), 0) };
        place.Scale = new Vector2(moveDirection.X < 0 ? -PelletScale : PelletScale, PelletScale);
        place.Add(new SpriteRenderer { Sprite = Assets.GetSprite("fxBulletHit/streak") });
    }
}
