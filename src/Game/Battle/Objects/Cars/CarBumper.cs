namespace Skelmoor;

/// <summary>Makes the car hit whatever it runs into: see <see cref="KillByBumper"/>.</summary>
public sealed class CarBumper : Component
{
    public const int BumperDamage = 500;

    /// <summary>Raised with the object that was hit; null if it takes no part in the fight.</summary>
    public event Action<CommonBehaviour?> KilledByBumper = delegate { };

    protected override void OnCreate() => Object.Require<Footprint>().Entered += OnEntered;

    void OnEntered(Footprint other)
    {
        var target = other.Object.GetInParents<CommonBehaviour>();
        KillByBumper(target);
        KilledByBumper(target);
    }

    /// <summary>Destroys an item, or deals a unit damage that few survive. Doesn't hurt bases.</summary>
    public static void KillByBumper(CommonBehaviour? target)
    {
        if (target is null or { Type: UnitType.Base } or { Disintegrated: true })
            return;

        if (target.Type == UnitType.Support)
        {
            AttackManager.DoAttackPastShield(dealer: null, target, GetDamageForTarget(target), DamageType.Melee, dmgDirX: 1);
            return;
        }

        var effects = GameController.Instance.BattleEffects;
        effects.Show("fxBloodSplash", target.XYZ, 0, 50, z: 0.02f);
        effects.SpawnSmallDeathExploson(target.XYZ);
        SoundManager.TryPlayAt<SoundsBattle>(target.XYZ, it => it.CarBumperZombieDeath());

        // A hide that absorbs blows doesn't help against a car.
        float share = MathF.Max(0.01f, 1 - target.GetResist(DamageType.Melee));
        AttackManager.DoAttackPastShield(dealer: null, target, (int)(BumperDamage / share), DamageType.Melee, dmgDirX: 1);
    }

    /// <summary>Returns the target's remaining health and shield. Resistance is applied later.</summary>
    public static int GetDamageForTarget(ICommonBehaviour target) => target switch
    {
        CommonUnitBehaviour { Creature: { } creature } => creature.HealthPoints.Total,
        CommonBaseBehaviour baseOrItem => baseOrItem.HealthPoints.Total,
        _ => BumperDamage,
    };
}
