using static Skelmoor.UnitAbilitiesManager.AbilityId;
using static Skelmoor.UnitAbilitiesManager.AbilityType;

namespace Skelmoor;

/// <summary>
/// The abilities of each kind of unit, which its card shows as icons. They are read from the unit's template and mostly just describe it,
/// but the battle checks a few of them.
/// </summary>
public sealed class UnitAbilitiesManager
{
    /// <summary>The names are also used for icons and texts.</summary>
    public enum AbilityId
    {
        None, BaseAttacker, BuffTeammates, FastShooting, FireDamage, FireResist, Freezing, Push, RangeResist, ResurrectResist, Resurrection,
        Healing, TeammatesDebuffer, SpecialAttack, Dodge, Shield, Drop, Thief, PoisonResist, DirectControl, MeleeResist, HeadStart,
        SilentKill, DoubleAttack, Dash, Repair,
    }

    /// <summary>Kinds of abilities, in the order in which a card shows them.</summary>
    public enum AbilityType { None, Special, Attack, Resist }

    /// <param name="IsImpliedBy">whether a unit's stats imply this ability; null if only the unit's row can name it</param>
    public sealed record Ability(AbilityId Id, AbilityType Type, Func<CreatureTemplate, bool>? IsImpliedBy = null)
    {
        public string Icon => "abilities/" + Id;

        /// <summary>The icon while the ability's text is open.</summary>
        public string PressedIcon => "abilities/" + Type;

        public bool IsCreatureHaveAbility(CreatureTemplate unit) => unit.Traits.Abilities.Contains(Id) || IsImpliedBy?.Invoke(unit) == true;
    }

    static readonly CreatureUpgradesProvider player = new CreatureUpgradesProvider.FromCurrentUser();

    public static UnitAbilitiesManager Instance { get; } = new();

    /// <summary>All abilities, in the order of their ids.</summary>
    public IReadOnlyList<Ability> All { get; } =
    [
        new(BaseAttacker, Special, it => it.Targeting.IsEnemyBaseAttacker),
        new(BuffTeammates, Special),
        new(FastShooting, Attack, it =>
            it.Weapon?.Type is Weapon.WeaponType.Uzi or Weapon.WeaponType.Mp5 or Weapon.WeaponType.AK47 or Weapon.WeaponType.Turret),
        new(FireDamage, Attack, it => it.Weapon?.Type == Weapon.WeaponType.Flamethrower || it.Traits.HasFireBullets),
        new(FireResist, Resist, it => GetResist(it, DamageType.Fire) >= 1),
        new(Freezing, Attack, it => it.FreezeConfig != null),
        new(Push, Attack, it => it.PushInfoTemplate.HavePush),
        new(RangeResist, Resist, it => GetResist(it, DamageType.Range) > 0),
        new(ResurrectResist, Resist, it => UnitsManager.IsAnyHumanPerson(it.UnitId) && it.Traits.ResurrectInfo == null),
        new(Resurrection, Special, it => RisesAsHuman(it.UnitId)),
        new(Healing, Special),
        new(TeammatesDebuffer, Special, it => it.MoraleV2.BDMoral < 0),
        new(SpecialAttack, Special),
        new(Dodge, Special),
        new(Shield, Special, HasShield),
        new(Drop, Special, it => UnitsManager.IsSpawnedByDropArea(it.UnitId)),
        new(Thief, Special),
        new(PoisonResist, Resist, it => UnitsManager.IsCollectableHumanPerson(it.UnitId) && GetResist(it, DamageType.Poison) > 0),
        new(DirectControl, Special),
        new(MeleeResist, Resist, it => GetResist(it, DamageType.Melee) > 0),
        new(HeadStart, Special),
        new(SilentKill, Special),
        new(DoubleAttack, Special),
        new(Dash, Special),
        new(Repair, Special),
    ];

    public static bool HasShield(CreatureTemplate unit) => unit.MaxShield > 0 && UnitsManager.IsCollectableHumanPerson(unit.UnitId);

    /// <summary>Whether the unit can be hired as soon as the battle begins.</summary>
    public static bool HasHeadStart(CreatureTemplate unit) => unit.Traits.Abilities.Contains(HeadStart);

    /// <summary>Whether the unit wakes no zombies when it gets off the bus.</summary>
    public static bool IsSilent(CreatureTemplate unit) => unit.Traits.Abilities.Contains(SilentKill);

    /// <summary>Returns how many ordinary blows the unit's first blow is worth.</summary>
    public static int GetFirstHitMultiplier(CreatureTemplate unit)
    {
        if (unit.Traits.Abilities.Contains(SpecialAttack))
            return MechanicBehaviour.FirstHitMultiplier;

        // A leap ends in a critical blow.
        return unit.Traits.Abilities.Contains(Dash) ? 2 : 1;
    }

    static float GetResist(CreatureTemplate unit, DamageType type) => unit.DamageResistConfig.GetResist(type);

    /// <summary>Whether the player's unit rises again as a human. For some this requires their special power.</summary>
    static bool RisesAsHuman(CreatureType unit) =>
        CorpseManager.GetResurrectingInfo(unit, player) is { } resurrectInfo
        && !UnitsManager.IsZombie(resurrectInfo.ResurrectTo);

    public IEnumerable<Ability> GetAbilitiesForUnit(CreatureTemplate unit) =>
        All.Where(it => it.IsCreatureHaveAbility(unit)).OrderBy(it => it.Type);

    /// <summary>Returns the abilities that all units of an offer share.</summary>
    public Ability[] GetAbilitiesForBundle(Product product)
    {
        var units = product.Reward.Units;
        var abilities = units.SelectMany(it => GetAbilitiesForUnit(UnitsManager.GetTemplate(it)));
        var shared = abilities.CountBy(it => it).Where(it => it.Value == units.Count);
        return [.. shared.Select(it => it.Key)];
    }

    public string GetDescription(AbilityId id) => Texts.Get("unit.ability.description." + id);
}
