/*
 * Turns a configuration row into an immutable CreatureTemplate and turns text into unit types.
 * Read first takes the traits from the row, then fills the template through helpers that check
 * each other's values: the health limit and the walking rule depend on the unit's type and its
 * size in the traits. A bad value is reported on the row, and the helpers still return something,
 * so reading goes on and one pass can show several faults. ReportUselessCritEffects compares
 * finished values, so it is called on the built template, with the row it came from.
 */
namespace Skelmoor;

public sealed partial class CreatureTemplate
{
    /// <summary>All types of units and items, in order, including unused numbers.</summary>
    public static IEnumerable<CreatureType> AllUnitIds { get; } =
    [
        .. GetRange(CreatureType.HumanPeopleBegin, CreatureType.HumanPeopleEnd),
        .. GetRange(CreatureType.HumanItemsBegin, CreatureType.HumanItemsEnd),
        .. GetRange(CreatureType.ZombiesBegin, CreatureType.ZombiesEnd),
        .. GetRange(CreatureType.BanditsBegin, CreatureType.BanditsEnd),
        .. GetRange(CreatureType.SpecialHumansBegin, CreatureType.SpecialHumansEnd),
        .. GetRange(CreatureType.UncollectibleHumansBegin, CreatureType.UnCollectibleHumansEnd),
    ];

    /// <summary>
    /// Both ends are markers and are left out: with begin at 10 and end at 13 it yields 11 and 12,
    /// and with neighbouring markers nothing. A new type must therefore be numbered between its
    /// group's markers to appear in AllUnitIds.
    /// </summary>
    static IEnumerable<CreatureType> GetRange(CreatureType begin, CreatureType end)
    {
        for (var type = begin + 1; type < end; type++)
            yield return type;
    }

    /// <summary>Finds a type by its name in saves, decks or the configuration.</summary>
    public static bool TryParseUnit(string text, out CreatureType unit, bool warnIfFailed)
    {
        if (EnumUtils.TryParseStored(text, out unit))
            return true;

        // Overwrites whatever the failed parse left in the out parameter, so callers that ignore
        // the result still get None.
        unit = CreatureType.None;
        if (warnIfFailed)
            Log.Warning($"Failed to parse: {text} Exception message: no such {nameof(CreatureType)}");

        return false;
    }

    /// <summary>Returns None if there is no such type.</summary>
    public static CreatureType ParseUnit(string text) => TryParseUnit(text, out var unit, warnIfFailed: false) ? unit : CreatureType.None;

    /// <summary>Reads a unit's row. Errors are reported, and then the template must not be used.</summary>
    internal static CreatureTemplate Read(CreatureType unit, ConfigValues row) => Read(unit, row, CreatureTraits.Read(row));

    /// <summary>
    /// An initializer can't read the members it has already set. That is why the traits come in as
    /// a parameter, and why helpers that need another value, such as ReadSpeed with the damage,
    /// take it from the row again. A missing cooldown stays null, which makes Cooldown derive it
    /// from the cost.
    /// </summary>
    static CreatureTemplate Read(CreatureType unit, ConfigValues row, CreatureTraits traits) => new()
    {
        UnitId = unit,
        Traits = traits,
        Cost = ReadCost(row),
        cooldownOverride = row.Has("cooldown") ? TimeSpan.FromSeconds(row.GetFloat("cooldown", min: 0, max: 300)) : null,
        PlayerRank = row.GetInt("PlayerRank", 0, min: 0, max: WebConfigParams.Instance.MaxPlayerRank),
        BuyCondition = ReadBuyCondition(row),
        PresentationOrderId = row.GetInt("presentationOrderId"),
        MaxHP = row.GetInt("healthPoints", min: 1, max: GetHealthLimit(unit, traits)),
        MaxShield = row.GetInt("shieldPoints", 0, min: 0),
        MeleeDamage = new Damage(DamageType.Melee, row.GetInt("damage", min: 0, max: 300), row.GetFloat("critChance", min: 0, max: 1)),
        PoisonDamage = new Damage(DamageType.Poison, row.GetInt("poison", 0, min: 0, max: 300)),
        MoveSpeedVisual = ReadSpeed(unit, row, traits),
        AvailableInPVP = row.GetBool("AvailableInPVP", false),
        RandomWeight = row.GetInt("randomWeight", 0, min: 0),
        UpgradeCategory = GetEnum(row, "UpgradeCategory", CreatureUpgradeCategory.Regular, isFatal: true),
        Rarity = GetEnum(row, "CreatureRarity", CreatureRarity.None, isFatal: false),
        FightCategory = GetEnum(row, "FightCategory", CreatureFightCategory.None, isFatal: false),
        PushInfoTemplate = ReadPush(row, row.GetFloat("pushResist", min: 0, max: 1)),
        FreezeConfig = row.GetParsed("freeze", FreezeConfig.Parse, defaultValue: "", kind: "freeze \"Melee;2;0.5\""),
        Agility = row.GetInt("agility", min: 0, max: 100),
        Aggression = row.GetInt("aggression", min: 0, max: 100),
        AoeRadius = row.GetFloat("AoeX", min: 0),
        AoeHalfRadiusZ = row.GetFloat("AoeHalfZ", min: 0),
        DamageResistConfig = ReadResists(row),
        IdleCount = row.GetInt("IdleCount", min: 0),
        MoraleV2 = ReadMorale(row),
        SpecialActionProbability = row.GetInt("specialActionProbability", 0, min: 0, max: 100),
        Weapon = Weapon.Read(row),
        Targeting = UnitTargetingInfo.Read(row),
        Noise = row.GetInt("Noise", 0, min: 0, max: 100),
        SpawnShift = row.GetInt("spawnShift"),
    };

    /// <summary>Returns the maximum health allowed in a row. No reasonable balance needs more.</summary>
    static int GetHealthLimit(CreatureType unit, CreatureTraits traits)
    {
        // Comes before the size check, so a person is held to 500 even with the size Boss.
        if (UnitsManager.IsAnyHumanPerson(unit))
            return 500;

        return traits.Size == CreatureTraits.CreatureSize.Boss ? 100_000 : 2_000;
    }

    /// <summary>Reads the unit's own morale ("Moral"), and the morale that it gives to others nearby ("BDMoral").</summary>
    static MoraleV2Params ReadMorale(ConfigValues row) => new(
        InitialMoral: row.GetInt("Moral"),
        BDMoral: row.GetInt("BDMoral"),
        MoralDistanceForward: row.GetInt("MoralDistanceForward", min: 0),
        MoralDistanceBack: row.GetInt("MoralDistanceBack", min: 0),
        AggressionPenalty: row.GetFloat("AggressionPenalty", min: 0),
        AgilityPenalty: row.GetFloat("AgilityPenalty", min: 0));

    /// <summary>Reports effects of critical blows if the unit has none. Battle items freeze in their own way.</summary>
    internal void ReportUselessCritEffects(ConfigValues row)
    {
        // Any critical chance above 0 makes the effects below reachable, so there is nothing to
        // report.
        if (MeleeDamage.CritChance > 0 || UnitsManager.IsHumanItem(UnitId))
            return;

        ReportIf("poison", PoisonDamage.Value > 0);
        // Looks at the critical push alone; a common push doesn't depend on critChance and is not
        // reported.
        ReportIf("push", PushInfoTemplate.Critical > 0);
        ReportIf("freeze", FreezeConfig != null);

        void ReportIf(string name, bool isGiven)
        {
            if (isGiven)
                row.ReportFault(name, "only critical blows have this effect, and critChance is 0", isFatal: false);
        }
    }

    static CreatureCost ReadCost(ConfigValues row)
    {
        int water = row.GetInt("cost", 0, min: 0, max: WaterManager.MaxWater);
        int rage = row.GetInt("rageCost", 0, min: 0, max: WaterManager.MaxRage);
        // True if one price is set and the other is 0. A cost of 5 with rageCost 0 gives true !=
        // false, so it passes; 0 and 0, or 5 and 5, compare equal and are reported below.
        bool hasOnePrice = (water != 0) != (rage != 0);
        if (hasOnePrice)
            return new CreatureCost(water, rage);

        row.ReportFault("cost", "exactly one of cost and rageCost is needed");
        // Lets reading continue after the fault; a rage price is dropped here.
        return new CreatureCost(WaterManager.Resource.Water, water);
    }

    static UnitBuyCondition? ReadBuyCondition(ConfigValues row)
    {
        // Tries the currencies in enum order, with keys such as "unlockCoins", and stops at the
        // first one present. If a row has two prices, the later currency is ignored without a
        // report. Renaming a currency member also renames its key.
        for (var currency = InGameCurrencies.Coins; currency < InGameCurrencies.Count; currency++)
        {
            string price = "unlock" + currency;
            if (row.Has(price))
                return new UnitBuyCondition(QuestRewardFactory.FromCurrency(currency, row.GetInt(price, min: 1, max: 100_000)));
        }

        return null;
    }

    /// <summary>Reads the speed as shown on cards. Only units that do no damage, such as z_egg, may be unable to walk.</summary>
    static int ReadSpeed(CreatureType unit, ConfigValues row, CreatureTraits traits)
    {
        int speed = row.GetInt("moveSpeed", max: 30);
        // A negative speed is a fault for any unit. Zero is reported, as not fatal, if the unit
        // has to walk and its damage is above 0: with damage 0 it passes, with damage 10 it
        // doesn't. The value read is returned in each case.
        if (speed < 0)
            row.ReportFault("moveSpeed", $"Speed is negative {speed}");
        else if (speed == 0 && NeedsToWalk(unit, traits) && row.GetInt("damage") > 0)
            row.ReportFault("moveSpeed", "this unit has to walk, so it can't be 0", isFatal: false);

        return speed;
    }

    /// <summary>Whether a unit has to walk to the fight. Battle items and some bosses don't.</summary>
    static bool NeedsToWalk(CreatureType unit, CreatureTraits traits)
    {
        if (UnitsManager.IsAnyHumanPerson(unit))
            return true;

        bool isBoss = traits.Size == CreatureTraits.CreatureSize.Boss;
        // Bosses and bases are exempt here, but people have already returned true above, whatever
        // their size.
        return UnitsManager.IsEvilUnit(unit) && !UnitsManager.IsBase(unit) && !isBoss;
    }

    /// <summary>
    /// The resistance comes from its own key, so it is handed to the parser along with the text.
    /// The fallback for a null result pushes nobody but keeps that resistance.
    /// </summary>
    static PushInfo ReadPush(ConfigValues row, float resist) =>
        row.GetParsed("push", text => PushInfo.Parse(text, resist), defaultValue: "0", kind: "push \"critical\" or \"common critical\"")
        ?? new PushInfo(common: 0, critical: 0, resist);

    static DamageResist ReadResists(ConfigValues row)
    {
        var resists = new DamageResist();
        resists.SetResist(DamageType.Melee, ReadShare("meleeResist"));
        resists.SetResist(DamageType.Range, ReadShare("rangeResist"));
        resists.SetResist(DamageType.Explosion, ReadShare("explosionResist"));
        resists.SetResist(DamageType.Fire, ReadShare("fireResist"));
        resists.SetResist(DamageType.Poison, ReadShare("poisonResist"));

        // The share of an enemy's resistance that the unit's own hits ignore.
        resists.SetAntiResist(DamageType.Range, ReadShare("antiRangeResist"));
        resists.SetAntiResist(DamageType.Fire, ReadShare("antiFireResist"));
        return resists;

        // Other values would throw an exception at the first hit.
        float ReadShare(string name)
        {
            float share = row.GetFloat(name);
            // Both bounds are valid. The values are shares, not percentages: 0.25 passes, while 25
            // is reported and replaced by 0. NaN fails the comparison too.
            if (share is >= 0 and <= 1)
                return share;

            row.ReportFault(name, $"{share} should be 0 to 1");
            return 0;
        }
    }

    /// <summary>Reads the name of an enum member. A missing or empty text means the default.</summary>
    static T GetEnum<T>(ConfigValues row, string name, T defaultValue, bool isFatal) where T : struct, Enum
    {
        string text = row.GetString(name, "");
        if (text == "")
            return defaultValue;
        if (EnumUtils.TryParse(text, out T member))
            return member;

        // The caller decides how serious an unknown name is: fatal for UpgradeCategory, not for
        // CreatureRarity and FightCategory. The default is returned either way.
        row.ReportFault(name, $"{text} is not a valid {typeof(T).Name}", isFatal);
        return defaultValue;
    }
}
