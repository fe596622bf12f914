namespace Skelmoor;

/// <summary>
/// What the player can ask of the gunner on the roof: the numbers of each special, and which one is on. Its rows are keyed "special_" and
/// the special's name in lower case.
/// </summary>
public sealed class XRayManager() : CommonReader("special_")
{
    public enum SpecialsType { Default, Minigun, Grenade }

    /// <param name="ActionTime">in seconds</param>
    /// <param name="Damage">damage of each shot, without the rifle's share</param>
    /// <param name="RifleShare">share of the rifle's damage that each shot deals on top; the rifle grows with the bus</param>
    /// <param name="BossShare">the most that one burst takes of a boss's health</param>
    public sealed record SpecialsInfo(float ActionTime, int Damage, float RifleShare, float BossShare, int DamageToBase)
    {
        public int GetShotDamage(int rifle) => Damage + (int)(RifleShare * rifle);
    }

    /// <summary>The gunner on the roof of every bus. Her specials have cards of their own, which the shop doesn't sell.</summary>
    public const CreatureType Gunner = CreatureType.h_bill, Grenade = CreatureType.item_grenade;

    public static XRayManager Instance { get; } = new();

    /// <summary>The numbers of all specials that have a row.</summary>
    public Dictionary<SpecialsType, SpecialsInfo> Specials { get; } = [];

    /// <summary>The special that is on; <see cref="SpecialsType.Default"/> if none is.</summary>
    public SpecialsType ActiveSpecial { get; private set; }

    /// <summary>Raised when a special begins, with the place at which it is aimed.</summary>
    public event Action<SpecialsType, Vector3> SpecialActivated = delegate { };

    public override void ClearLoadedItems() => Specials.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var type in Enum.GetValues<SpecialsType>())
        {
            string key = ItemPrefix + type.ToString().ToLowerInvariant();
            if (GetValues(dict, key, warn: type == SpecialsType.Minigun) is not { } row)
                continue;
            Specials[type] = new SpecialsInfo(
                ActionTime: row.Seconds("ActionTime"),
                Damage: row.Whole("Damage", min: 1),
                RifleShare: row.Number("RifleShare", 0, min: 0, max: 100),
                BossShare: row.Number("BossShare", 1, min: 0, max: 1),
                DamageToBase: row.Whole("BaseDamage", min: 0));
        }
        return true;
    }

    public void ActivateSpecial(SpecialsType type, Vector3 battlePoint)
    {
        ActiveSpecial = type;
        SpecialActivated(type, battlePoint);
    }

    public void DeactivateSpecial() => ActiveSpecial = SpecialsType.Default;

    /// <summary>Switches off a special that was still on when the last battle ended.</summary>
    public void InitForBattle() => DeactivateSpecial();
}
