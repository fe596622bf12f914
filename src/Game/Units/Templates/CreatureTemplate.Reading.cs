namespace Skelmoor;

public sealed partial class CreatureTemplate
{
    /// <summary>All types of units and items, in order. Some have no name.</summary>
    public static IEnumerable<CreatureType> AllUnitIds { get; } =
    [
        .. Between(CreatureType.HumanPeopleBegin, CreatureType.HumanPeopleEnd),
        .. Between(CreatureType.HumanItemsBegin, CreatureType.HumanItemsEnd),
        .. Between(CreatureType.ZombiesBegin, CreatureType.ZombiesEnd),
        .. Between(CreatureType.BanditsBegin, CreatureType.BanditsEnd),
        .. Between(CreatureType.SpecialHumansBegin, CreatureType.SpecialHumansEnd),
        .. Between(CreatureType.UncollectibleHumansBegin, CreatureType.UnCollectibleHumansEnd),
    ];

    static IEnumerable<CreatureType> Between(CreatureType begin, CreatureType end)
    {
        for (var type = begin + 1; type < end; type++)
            yield return type;
    }

    /// <summary>Finds a type by its name in saves, decks or the configuration.</summary>
    public static bool TryParseUnit(string text, out CreatureType unit, bool warnIfFailed)
    {
        if (EnumNames.TryParseStored(text, out unit))
            return true;
        unit = CreatureType.None;
        if (warnIfFailed)
            Log.Warning($"{text} is no creature");
        return false;
    }

    /// <summary>Returns None if there is no such type.</summary>
    public static CreatureType ParseUnit(string text) => TryParseUnit(text, out var unit, warnIfFailed: false) ? unit : CreatureType.None;

    /// <summary>Reads a unit's row. Errors are reported, and then the template must not be used.</summary>
    internal static CreatureTemplate Read(CreatureType unit, ConfigValues row) => Read(unit, row, CreatureNature.Read(row));

    static CreatureTemplate Read(CreatureType unit, ConfigValues row, CreatureNature nature) => new()
    {
        UnitId = unit,
        Nature = nature,
        Cost = ReadCost(row),
        ownCooldown = row.Has("cooldown") ? TimeSpan.FromSeconds(row.Number("cooldown", min: 0, max: 300)) : null,
        PlayerRank = row.Whole("PlayerRank", 0, min: 0, max: WebConfigParams.Instance.MaxPlayerRank),
        BuyCondition = ReadBuyCondition(row),
        PresentationOrderId = row.Whole("presentationOrderId"),
        MaxHP = row.Whole("healthPoints", min: 1, max: MostHealth(unit, nature)),
        MaxShield = row.Whole("shieldPoints", 0, min: 0),
        MeleeDamage = new Damage(DamageType.Melee, row.Whole("damage", min: 0, max: 300), row.Number("critChance", min: 0, max: 1)),
        PoisonDamage = new Damage(DamageType.Poison, row.Whole("poison", 0, min: 0, max: 300)),
        MoveSpeedVisual = ReadSpeed(unit, row, nature),
        AvailableInPVP = row.Switch("AvailableInPVP", false),
        RandomWeight = row.Whole("randomWeight", 0, min: 0),
        UpgradeCategory = Member(row, "UpgradeCategory", CreatureUpgradeCategory.Regular, isFatal: true),
        Rarity = Member(row, "CreatureRarity", CreatureRarity.None, isFatal: false),
        FightCategory = Member(row, "FightCategory", CreatureFightCategory.None, isFatal: false),
        PushInfoTemplate = ReadPush(row, row.Number("pushResist", min: 0, max: 1)),
        FreezeConfig = row.Parsed("freeze", FreezeConfig.Parse, "", "freeze \"Melee;2;0.5\""),
        Agility = row.Whole("agility", min: 0, max: 100),
        Aggression = row.Whole("aggression", min: 0, max: 100),
        AoeRadius = row.Number("AoeX", min: 0),
        AoeHalfRadiusZ = row.Number("AoeHalfZ", min: 0),
        DamageResistConfig = ReadResists(row),
        IdleCount = row.Whole("IdleCount", min: 0),
        MoraleV2 = ReadMorale(row),
        SpecialActionProbability = row.Whole("specialActionProbability", 0, min: 0, max: 100),
        Weapon = Weapon.Read(row),
        Targeting = UnitTargetingInfo.Read(row),
        Noise = row.Whole("Noise", 0, min: 0, max: 100),
        SpawnShift = row.Whole("spawnShift"),
    };

    /// <summary>Returns the maximum health allowed in a row. No reasonable balance needs more.</summary>
    static int MostHealth(CreatureType unit, CreatureNature nature)
    {
        if (UnitsManager.IsAnyHumanPerson(unit))
            return 500;
        return nature.Size == CreatureNature.CreatureSize.Boss ? 100_000 : 2_000;
    }

    static MoraleV2Params ReadMorale(ConfigValues row) => new(
        row.Whole("Moral"), row.Whole("BDMoral"), row.Whole("MoralDistanceForward", min: 0), row.Whole("MoralDistanceBack", min: 0),
        row.Number("AggressionPenalty", min: 0), row.Number("AgilityPenalty", min: 0));

    /// <summary>Notes critical effects of a unit without critical blows. Battle items freeze in their own way.</summary>
    internal void NoteUselessCriticalEffects(ConfigValues row)
    {
        if (MeleeDamage.CritChance > 0 || UnitsManager.IsHumanItem(UnitId))
            return;
        Note("poison", PoisonDamage.Value > 0);
        Note("push", PushInfoTemplate.Critical > 0);
        Note("freeze", FreezeConfig != null);

        void Note(string name, bool isGiven)
        {
            if (isGiven)
                row.Note(name, "it takes a critical blow, and critChance is 0", isFatal: false);
        }
    }

    static CreatureCost ReadCost(ConfigValues row)
    {
        int water = row.Whole("cost", 0, min: 0, max: WaterManager.MaxWater);
        int rage = row.Whole("rageCost", 0, min: 0, max: WaterManager.MaxRage);
        bool isEitherOr = water == 0 != (rage == 0);
        if (isEitherOr)
            return new CreatureCost(water, rage);
        row.Note("cost", "exactly one of cost and rageCost is needed");
        return new CreatureCost(WaterManager.Resource.Water, water);
    }

    static UnitBuyCondition? ReadBuyCondition(ConfigValues row)
    {
        for (var currency = InGameCurrencies.Coins; currency < InGameCurrencies.Count; currency++)
        {
            string price = "unlock" + currency;
            if (row.Has(price))
                return new UnitBuyCondition(QuestRewardFactory.FromCurrency(currency, row.Whole(price, min: 1, max: 100_000)));
        }
        return null;
    }

    static int ReadSpeed(CreatureType unit, ConfigValues row, CreatureNature nature)
    {
        int speed = row.Whole("moveSpeed", max: 30);
        if (speed < 0)
            row.Note("moveSpeed", $"Speed is negative {speed}");
        else if (speed == 0 && Walks(unit, nature) && row.Whole("damage") > 0)
            row.Note("moveSpeed", "he never gets anywhere", isFatal: false);
        return speed;
    }

    /// <summary>Whether a unit has to walk to the fight. Battle items and some bosses don't.</summary>
    static bool Walks(CreatureType unit, CreatureNature nature) =>
        UnitsManager.IsAnyHumanPerson(unit)
        || UnitsManager.IsEvilUnit(unit) && !UnitsManager.IsBase(unit) && nature.Size != CreatureNature.CreatureSize.Boss;

    static PushInfo ReadPush(ConfigValues row, float resist) =>
        row.Parsed("push", text => PushInfo.Parse(text, resist), "0", "push \"critical\" or \"common critical\"")
        ?? new PushInfo(0, 0, resist);

    static DamageResist ReadResists(ConfigValues row)
    {
        var resists = new DamageResist();
        resists.SetResist(DamageType.Melee, Share("meleeResist"));
        resists.SetResist(DamageType.Range, Share("rangeResist"));
        resists.SetResist(DamageType.Explosion, Share("explosionResist"));
        resists.SetResist(DamageType.Fire, Share("fireResist"));
        resists.SetResist(DamageType.Poison, Share("poisonResist"));
        resists.SetAntiResist(DamageType.Range, Share("antiRangeResist"));
        resists.SetAntiResist(DamageType.Fire, Share("antiFireResist"));
        return resists;

        // other values would throw at the first hit
        float Share(string name)
        {
            float share = row.Number(name);
            if (share is >= 0 and <= 1)
                return share;
            row.Note(name, $"{share} should be 0 to 1");
            return 0;
        }
    }

    /// <summary>An empty text also means the default.</summary>
    static T Member<T>(ConfigValues row, string name, T orElse, bool isFatal) where T : struct, Enum
    {
        string text = row.Text(name, "");
        if (text == "")
            return orElse;
        if (EnumNames.TryParse(text, out T member))
            return member;
        row.Note(name, $"{text} is no {typeof(T).Name}", isFatal);
        return orElse;
    }
}
