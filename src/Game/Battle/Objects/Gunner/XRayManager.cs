namespace Skelmoor;

/// <summary>
/// The switch between the player's hand and the gunner on the roof: which special is on, and what it does. Its rows are keyed "special_"
/// and the special's name in lower case.
/// </summary>
public sealed class XRayManager() : CommonReader("special_")
{
    public enum SpecialsType { Default, Minigun, Grenade }

    /// <param name="ActionTime">in seconds</param>
    /// <param name="Damage">of each shot</param>
    /// <param name="RifleShare">of what the gunner's rifle deals, which grows with the bus; each shot has it on top</param>
    /// <param name="BossShare">the most that one burst takes of a boss's health</param>
    public sealed record SpecialsInfo(float ActionTime, int Damage, float RifleShare, float BossShare, int DamageToBase)
    {
        public int GetShotDamage(int rifle) => Damage + (int)(RifleShare * rifle);
    }

    /// <summary>The gunner on the roof of every bus. Her specials have cards of their own, which the shop doesn't sell.</summary>
    public const CreatureType Gunner = CreatureType.h_bill, Grenade = CreatureType.item_grenade;

    public static XRayManager Instance { get; } = new();

    /// <summary>The special powers that have a row.</summary>
    public Dictionary<SpecialsType, SpecialsInfo> Specials { get; } = [];

    /// <summary>What runs now, if not <see cref="SpecialsType.Default"/>.</summary>
    public SpecialsType ActiveSpecial { get; private set; }

    /// <summary>A special power begins, aimed at that place on the road.</summary>
    public event Action<SpecialsType, Vector3> SpecialActivated = delegate { };

    public override void ClearLoadedItems() => Specials.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var type in Enum.GetValues<SpecialsType>())
        {
            string key = ItemPrefix + type.ToString().ToLowerInvariant();
            if (GetValues(dict, key, warn: type == SpecialsType.Minigun) is { } row)
                Specials[type] = new SpecialsInfo(row.Seconds("ActionTime"), row.Whole("Damage", min: 1),
                    row.Number("RifleShare", 0, min: 0, max: 100),
                    row.Number("BossShare", 1, min: 0, max: 1), row.Whole("BaseDamage", min: 0));
        }
        return true;
    }

    public void ActivateSpecial(SpecialsType type, Vector3 battlePoint)
    {
        ActiveSpecial = type;
        SpecialActivated(type, battlePoint);
    }

    public void DeactivateSpecial() => ActiveSpecial = SpecialsType.Default;

    /// <summary>The last battle may have ended in the middle of one.</summary>
    public void InitForBattle() => DeactivateSpecial();
}
