namespace Skelmoor;

/// <summary>
/// The specials of the gunner on the roof, the minigun and the grenade: their values, and which one is active. "X-ray" is only a name for
/// the roof gun. The keys of its rows are "special_" and the special's name in lower case.
/// </summary>
public sealed class XRayManager() : CommonReader("special_")
{
    public enum SpecialsType { Default, Minigun, Grenade }

    /// <param name="ActionTime">in seconds</param>
    /// <param name="Damage">damage of each shot, without the rifle's share</param>
    /// <param name="RifleShare">share of the rifle's damage that is added to each shot; the rifle improves with the bus</param>
    /// <param name="BossShare">the largest share of a boss's health that one burst can take</param>
    public sealed record SpecialsInfo(float ActionTime, int Damage, float RifleShare, float BossShare, int DamageToBase)
    {
        public int GetShotDamage(int rifleDamage) => Damage + (int)(RifleShare * rifleDamage);
    }

    /// <summary>The gunner on the roof of every bus. Her specials have their own cards, which the shop doesn't sell.</summary>
    public const CreatureType Gunner = CreatureType.h_bill, Grenade = CreatureType.item_grenade;

    public static XRayManager Instance { get; } = new();

    /// <summary>The values of all specials that have a row.</summary>
    public Dictionary<SpecialsType, SpecialsInfo> Specials { get; } = [];

    /// <summary>The active special; <see cref="SpecialsType.Default"/> if there is none.</summary>
    public SpecialsType ActiveSpecial { get; private set; }

    /// <summary>Raised with its target when a special is activated.</summary>
    public event Action<SpecialsType, Vector3> SpecialActivated = delegate { };

    public override void ClearLoadedItems() => Specials.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var type in Enum.GetValues<SpecialsType>())
        {
            string key = ItemPrefix + type.ToString().ToLowerInvariant();
            // Only the minigun must have a row.
            if (GetValues(dict, key, warn: type == SpecialsType.Minigun) is not { } row)
                continue;

            Specials[type] = new SpecialsInfo(
                ActionTime: row.GetSeconds("ActionTime"),
                Damage: row.GetInt("Damage", min: 1),
                RifleShare: row.GetFloat("RifleShare", 0, min: 0, max: 100),
                BossShare: row.GetFloat("BossShare", 1, min: 0, max: 1),
                DamageToBase: row.GetInt("BaseDamage", min: 0));
        }

        return true;
    }

    /// <summary>Orders the gunner to use the minigun or the grenade.</summary>
    public void ActivateSpecial(SpecialsType type, Vector3 battlePoint)
    {
        ActiveSpecial = type;
        SpecialActivated(type, battlePoint);
    }

    public void DeactivateSpecial() => ActiveSpecial = SpecialsType.Default;

    /// <summary>Deactivates a special that was still active when the last battle ended.</summary>
    public void InitForBattle() => DeactivateSpecial();
}
