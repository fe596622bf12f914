namespace Skelmoor;

/// <summary>A unit's gun. Each unit on the road has its own copy of its template's gun.</summary>
public sealed partial class Weapon
{
    readonly Damage damage;
    WeaponType type;

    /// <summary>Also determines the damage type, and whether bullets are visible.</summary>
    public WeaponType Type
    {
        get => type;
        set
        {
            type = value;
            damage.Type = value == WeaponType.Flamethrower ? DamageType.Fire : DamageType.Range;
        }
    }

    /// <summary>The damage of one bullet.</summary>
    public Damage Damage => damage;

    public AmmoCage Cage { get; }

    /// <summary>The full angle of the cone in which it hits, in degrees.</summary>
    public float ShootAngle { get; init; } = 178;

    /// <summary>Bullets in one shot.</summary>
    public int Charges { get; init; }

    /// <summary>The shooter reloads when the magazine contains less.</summary>
    public int NeedAmmoToShoot { get; init; }

    /// <summary>In units per second.</summary>
    public float BulletSpeed { get; init; }

    public float BulletMaxDist { get; init; }

    /// <summary>The noise of each shot, which may wake zombies.</summary>
    public int WeaponNoise { get; init; } = 100;

    public PushInfo PushInfo { get; } = new(common: 0, BattleParams.Instance.DefaultRangeCriticalPush, resist: 0);

    /// <summary>The range in which the shooter finds targets.</summary>
    public float RangeRadius { get; set; }

    /// <summary>The bullet's start, ahead of the shooter.</summary>
    public float OffsetX { get; init; }

    /// <summary>The chance that a bullet can hit the shooter's own side, in percent.</summary>
    public int FriendlyFireChance { get; init; } = 100;

    /// <summary>Units of the shooter's side closer than this are never hit.</summary>
    public int FriendlyFireMinDist { get; init; }

    public bool BulletsVisible => Type is WeaponType.Shotgun or WeaponType.Smoker or WeaponType.Spas;

    public Weapon(WeaponType type, int bulletDamage, int ammoOnReload)
        : this(type, new Damage(DamageType.Range, bulletDamage), new AmmoCage(ammoOnReload)) { }

    Weapon(WeaponType type, Damage damage, AmmoCage cage)
    {
        this.damage = damage;
        Cage = cage;
        Type = type;
    }

    /// <summary>Halves a flamethrower's range in a sandstorm, which blows the flames back.</summary>
    public void CheckSandstormDebuff(bool isSandstorm)
    {
        if (Type == WeaponType.Flamethrower && isSandstorm)
            RangeRadius *= 0.5f;
    }

    /// <summary>Returns a copy with a full magazine and the usual push.</summary>
    public Weapon Clone() => new(Type, damage.Clone(), Cage.Clone())
    {
        ShootAngle = ShootAngle,
        Charges = Charges,
        NeedAmmoToShoot = NeedAmmoToShoot,
        BulletSpeed = BulletSpeed,
        BulletMaxDist = BulletMaxDist,
        WeaponNoise = WeaponNoise,
        RangeRadius = RangeRadius,
        OffsetX = OffsetX,
        FriendlyFireChance = FriendlyFireChance,
        FriendlyFireMinDist = FriendlyFireMinDist,
    };

    public static Weapon? Read(ConfigValues row)
    {
        if (!row.Has("WeaponName"))
            return null;

        var type = row.GetParsed("WeaponName", GetTypeFromString);
        int bulletDamage = row.GetInt("bulletDamage", min: 1, max: 300);
        int ammoOnReload = row.GetInt("ammoOnReload", min: 1);
        float range = row.GetFloat("rangeRadius", min: 1);
        return new Weapon(type, bulletDamage, ammoOnReload)
        {
            OffsetX = row.GetFloat("BulletSpawnOffsetX"),
            // With less, a shooter would fire forever at a target that no bullet reaches.
            BulletMaxDist = row.GetFloat("BulletMaxDist", min: range),
            WeaponNoise = row.GetInt("WeaponNoise", 100, min: 0),
            RangeRadius = range,
            // With more, a shooter would reload forever.
            NeedAmmoToShoot = row.GetInt("needAmmoToShoot", min: 0, max: ammoOnReload),
            Charges = row.GetInt("charges", min: 1),
            BulletSpeed = row.GetFloat("bulletSpeed", min: 1),
            FriendlyFireChance = row.GetInt("friendlyFireChance", min: 0, max: 100),
            FriendlyFireMinDist = row.GetInt("friendlyFireMinDist", min: 0),
            ShootAngle = row.GetFloat("ShootAngle", min: 0, max: 180),
        };
    }
}
