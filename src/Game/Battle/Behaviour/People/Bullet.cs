namespace Skelmoor;

/// <summary>
/// Flies almost straight along the road until it hits a target or reaches its range. It passes through bases. It may hit friends, except
/// right beside the shooter.
/// </summary>
public sealed class Bullet : Component, IFixedStepHandler
{
    /// <param name="SpriteOffsetY">height of the picture over the muzzle</param>
    /// <param name="BulletPosY">height of the muzzle over the road</param>
    /// <param name="ScatterY">how much higher or lower the picture starts, at random</param>
    readonly record struct BulletInfo(float SpriteOffsetY, float BulletPosY, FloatRange ScatterY = default);

    const float Radius = 3;

    /// <summary>The visible bullets. Others are too fast.</summary>
    static readonly Dictionary<Weapon.WeaponType, BulletInfo> bulletInfos = new()
    {
        [Weapon.WeaponType.Shotgun] = new(-1, 23),
        [Weapon.WeaponType.Smoker] = new(0, 30, ScatterY: new FloatRange(-7, 7)),
        [Weapon.WeaponType.Spas] = new(-1, 24),
    };

    ICommonBehaviour dealer = null!;

    // Copies, so that changes to the gun after the shot don't affect the bullet.
    Damage dmg = null!;
    float bulletSpeed;
    float bulletMaxDist;
    int friendlyFireMinDist;

    Vector3 startPos;
    Vector3 moveDirection;
    float shooterX;
    float timeLived;
    int friendlyLayer;
    UnitTeam dealerTeam;
    bool isCritical;

    /// <summary>Raised when the bullet reaches its range without a hit.</summary>
    public event Action BulletMissed = delegate { };

    /// <summary>Creates a bullet. Call <see cref="Init"/> right afterwards.</summary>
    /// <param name="origin">on the road</param>
    public static Bullet Create(Vector2 origin) =>
        new SceneObject("bullet") { Position = new Vector3(origin.X, 0, origin.Y) }.Add<Bullet>();

    /// <param name="shootAngleDegrees">full angle of the cone in which it may fly</param>
    /// <param name="friendlyLayer">layer of the shooter's own side</param>
    public void Init(ICommonBehaviour dealer, Weapon weapon, Vector3 shooterPos, float shootAngleDegrees, int friendlyLayer,
        int shooterMoveDirectionX, UnitTeam team, bool isCritical)
    {
        this.dealer = dealer;
        dmg = weapon.Damage.Clone();
        bulletSpeed = weapon.BulletSpeed;
        bulletMaxDist = weapon.BulletMaxDist;
        friendlyFireMinDist = weapon.FriendlyFireMinDist;
        this.friendlyLayer = friendlyLayer;
        this.isCritical = isCritical;
        shooterX = shooterPos.X;
        dealerTeam = team;
        startPos = Object.WorldPosition;

        var dice = GameController.Instance.Dice;
        float angle = float.DegreesToRadians(dice.Range(-0.5f, 0.5f) * shootAngleDegrees);
        var (sin, cos) = MathF.SinCos(angle);
        moveDirection = new Vector3(cos * shooterMoveDirectionX, 0, sin);

        bool hitsAll = BattleParams.Instance.FriendlyFireOn && dice.Percent() < weapon.FriendlyFireChance;
        int ownLayer = team == UnitTeam.Left ? BattleLayers.LeftTeamAttacker : BattleLayers.RightTeamAttacker;
        Object.Layer = hitsAll ? BattleLayers.AllAttacker : ownLayer;
        Object.Add(new Footprint { Radius = Radius }).Entered += OnEntered;

        if (weapon.BulletsVisible && BattleEffects.IsShown)
            Show(weapon.Type);
    }

    public void OnFixedStep()
    {
        var offset = moveDirection * (bulletSpeed * timeLived);
        if (MathF.Abs(offset.X) > bulletMaxDist)
        {
            BulletMissed();
            Object.Destroy();
            return;
        }

        Object.WorldPosition = startPos + offset;
        timeLived += Clock.Step;
    }

    void OnEntered(Footprint other)
    {
        var target = other.Object.GetInParents<CommonBehaviour>();
        if (target == null || PassesThrough(target))
            return;

        Hit(target);
        Object.Destroy();
    }

    bool PassesThrough(CommonBehaviour target)
    {
        if (target.Object.Layer == friendlyLayer && MathF.Abs(target.XZ.X - shooterX) <= friendlyFireMinDist)
            return true;

        // Otherwise a target that the shooter leaves alone might shield the one behind it forever.
        if (dealer is CommonUnitBehaviour shooter && !shooter.CanStrike(target))
            return true;

        return target.Type == UnitType.Base || UnitTargeter.IsSupportUnitIgnoredByBullets(target, dealerTeam);
    }

    void Hit(CommonBehaviour target)
    {
        bool isFireDamage = dmg.Type == DamageType.Fire;
        var fire = GameController.Instance.FireManager;
        if (isFireDamage)
        {
            if (!FireManager.CanBurnTarget(target))
                return;

            if (!fire.IsTargetIgnitedByDealer(target, dealer))
                fire.MakeRepeatDamage(target, FireManager.DefaultInterval, dmg.Value, dealer);
        }

        int directionX = moveDirection.X > 0 ? 1 : -1;
        AttackManager.DoAttack(dealer, target, dmg.Value, dmg.Type, directionX, options =>
        {
            options.TransformPosition = Object;
            options.Critical = isCritical;
            // A critical bullet does no more damage, but pushes harder and may freeze or poison.
            options.CritMultiplier = 1;
            options.PlaySound = !isFireDamage;
            options.DenySpawnDamageEffect = isFireDamage;
        });

        bool ignites = !isFireDamage && dealer is HumanRangeBehaviour { IsFireBullet: true };
        if (ignites && GameController.Instance.Dice.Percent() < BattleParams.Instance.BulletFireChance)
            fire.MakeRepeatDamage(target, FireManager.DefaultInterval,
                BattleParams.Instance.BulletFireDamage, dealer.CreatureType, dealerTeam);
    }

    /// <summary>Draws the bullet. It starts at the muzzle as drawn, which in a crowd is slightly beside the shooter's position.</summary>
    void Show(Weapon.WeaponType type)
    {
        var info = bulletInfos[type];
        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>().OnLateFrame();

        var muzzle = (dealer as CommonUnitBehaviour)?.BattleUnit.Animator.FindJointPosition("flash");
        var from = muzzle is { } position
            ? position - new Vector2(Object.WorldPosition.X, ApplySpriteOffsetY.Get(Object.WorldDepth))
            : new Vector2(0, info.BulletPosY + info.SpriteOffsetY);
        var icon = new SceneObject("icon", container)
        {
            Position = new Vector3(from.X, from.Y + info.ScatterY.GetRandom(), 0),
            Angle = float.RadiansToDegrees(MathF.Atan2(ApplySpriteOffsetY.Get(moveDirection.Z), moveDirection.X)),
        };
        icon.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/bullet_" + type) });
    }
}
