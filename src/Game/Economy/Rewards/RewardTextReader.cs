/*
 * Builds a reward from text in two stages. Read splits the text into tokens, and ReadToken chooses
 * a reader for each by its kind and number of values. The readers fill the shared reward field,
 * but only collect the ids of store products, whose contents are added when all tokens are done.
 * Unknown kinds go to logFail and are skipped, while a repeated item, part or buff, or an unknown
 * rarity, throws and ends the whole reading. An instance keeps what it has read, so use a new one
 * for each text.
 */
using static Skelmoor.QuestReward;

namespace Skelmoor;

/// <summary>
/// Parses a reward text: tokens separated by ";", each with a kind and values, such as "Coins 100;unit h_cop;RandomItems 2". Unknown
/// tokens are reported and skipped. An invalid number or a duplicate item fails the whole text.
/// </summary>
sealed class RewardTextReader(Action<string> logFail)
{
    /// <summary>
    /// The rarities of random items and parts when the token names none.
    /// </summary>
    static readonly ItemType[] defaultTypes = [ItemType.CommonItem, ItemType.RareItem];

    /// <summary>Kinds with several values.</summary>
    static readonly Dictionary<string, Action<RewardTextReader, string[]>> listReaders = new(StringComparer.OrdinalIgnoreCase)
    {
        [QuestRewardTokens.RandomItems] = (it, values) => it.ReadRandomItems(RandomElement.Category.Item, values),
        [QuestRewardTokens.RandomCarParts] = (it, values) => it.ReadRandomItems(RandomElement.Category.CarPart, values),
        [QuestRewardTokens.RandomUnit] = (it, values) => it.ReadRandomUnit(values),
        [QuestRewardTokens.Unit] = (it, values) => it.ReadUnit(values),
        [QuestRewardTokens.UnitSkin] = (it, values) => it.ReadSkins(values),
    };

    /// <summary>Kinds with exactly one value.</summary>
    static readonly Dictionary<string, Action<RewardTextReader, string>> singleReaders = new(StringComparer.OrdinalIgnoreCase)
    {
        [QuestRewardTokens.Xp] = (it, value) => it.reward.XP = ContentNumber.ParseInt(value),
        [QuestRewardTokens.Stamina] = (it, value) => it.reward.Stamina = ContentNumber.ParseInt(value),
        [QuestRewardTokens.SafeCoins] = (it, value) => it.reward.SafeCoins = ContentNumber.ParseInt(value),
        [QuestRewardTokens.Paint] = (it, value) => it.ReadPaint(value),
    };

    readonly QuestReward reward = new();
    readonly List<string> inApps = [];

    /// <summary>
    /// Runs after the field initializers, so the dictionary already exists. Each currency gets its
    /// own entry under its enum name, and the lambda captures the currency of its own iteration.
    /// </summary>
    static RewardTextReader()
    {
        foreach (var currency in MoneyManager.AllCurrencies)
            singleReaders[currency.ToString()] = (it, value) => it.ReadCurrency(currency, value);
    }

    /// <exception cref="FormatException">the text is invalid</exception>
    public QuestReward Read(string text)
    {
        foreach (string token in text.Split(QuestRewardTokens.SplitRewards))
        {
            string[] parts = token.Split(QuestRewardTokens.SplitTokens, StringSplitOptions.RemoveEmptyEntries);
            // Empty tokens have no parts and are skipped, so a trailing ";" does no harm and an
            // empty text gives an empty reward.
            if (parts.Length > 0)
                ReadToken(parts[0], parts[1..]);
        }

        // Last, because adding a product's contents creates a new reward, and the readers fill the old one.
        return inApps.Aggregate(reward, AddInApp);
    }

    /// <summary>
    /// The order of the checks matters. List kinds come first, because they may have two or more
    /// values, which the later checks would take for a buff or an error. "Coins 100" gets through
    /// to ReadSingle, while "Coins 100 5" ends in ReadBuff, which reports an unknown type.
    /// </summary>
    void ReadToken(string kind, string[] values)
    {
        if (listReaders.TryGetValue(kind, out var read))
            read(this, values);
        else if (kind.StartsWith(QuestRewardTokens.FeaturePrefix, StringComparison.Ordinal))
            ReadFeature(kind);
        else if (kind == QuestRewardTokens.InApp)
            ReadInApp(values);
        else if (values.Length > 2)
            logFail("Too many tokens for " + kind);
        // Only a buff has two values: its type and its count.
        else if (values.Length == 2)
            ReadBuff(kind, values);
        else
            ReadSingle(kind, values.FirstOrDefault());
    }

    void ReadRandomItems(RandomElement.Category category, string[] values)
    {
        // The first value is always the count, so rarities can only be named after one:
        // "RandomItems" means 1, and "RandomItems 2 RareItem" means 2 rare ones.
        int count = values.Length > 0 ? ContentNumber.ParseInt(values[0]) : 1;
        var types = values.Length > 1 ? values[1..].Select(type => ParseEnum<ItemType>(type, isLenient: false)) : defaultTypes;
        // Tokens with the same category and rarities are merged: "RandomItems 1;RandomItems 2"
        // gives one element with a count of 3.
        new RandomElement(category, types, count).AddToList(reward.RandomItems);
    }

    /// <summary>Reads the rarities of a random unit. Without any, it can have each.</summary>
    void ReadRandomUnit(string[] values)
    {
        if (values.Length == 0)
            reward.RandomUnitTypes.AddRange(Enum.GetValues<CreatureTemplate.CreatureRarity>());

        // The rarities of a second token join the same list, so there is still only one random
        // unit.
        foreach (string rarity in values)
            reward.RandomUnitTypes.Add(ParseEnum<CreatureTemplate.CreatureRarity>(rarity, isLenient: true));
    }

    void ReadUnit(string[] values)
    {
        // The count is checked first, so that values[0] exists. Both checks report their own
        // failure, so nothing more is logged here.
        if (!CheckValueCount(QuestRewardTokens.Unit, values, count: 1)
            || !TryParseUnit(values[0], "Failed to parse reward unit (invalid type): ", out var unit))
            return;

        if (!UnitsManager.IsHumanPersonOrItem(unit))
            logFail("Failed to parse reward unit (NOT IsHumanPersonOrItem): " + unit);
        else if (reward.Units.Contains(unit))
            logFail("Duplicate unit in reward: " + unit);
        else
            reward.Units.Add(unit);
    }

    void ReadSkins(string[] values)
    {
        if (!CheckValueCount(QuestRewardTokens.UnitSkin, values, count: 2)
            || !TryParseUnit(values[0], "Failed to parse reward unit skin (invalid unit type): ", out var unit))
            return;

        var skins = values[1].Split(QuestRewardTokens.SplitSkins).Select(ContentNumber.ParseInt).ToList();
        // A second token for the same unit is reported and dropped, and the first list of skins
        // stays. To give several skins, list them in one token, such as "1,3".
        if (!reward.UnitSkins.TryAdd(unit, skins))
            logFail("Failed to parse reward unit skin (it already has this unit type): " + unit);
    }

    void ReadInApp(string[] values)
    {
        // Whether the product exists is only checked later, in AddInApp.
        if (CheckValueCount(QuestRewardTokens.InApp, values, count: 1))
            inApps.Add(values[0]);
    }

    void ReadFeature(string feature)
    {
        if (!reward.Features.Add(feature))
            logFail("Failed add feature to reward: " + feature);
    }

    void ReadBuff(string kind, string[] values)
    {
        // Any token with two values that no earlier check took arrives here, so the kind still has
        // to be compared.
        if (!Matches(kind, QuestRewardTokens.Buff))
            logFail("Unknown reward type " + kind);
        else if (!TryParseEnum(values[0], isLenient: false, out BuffManager.Type buff)
            || buff is BuffManager.Type.None or BuffManager.Type.Count)
            logFail("Failed to parse buff type " + values[0]);
        else
            AddUnique(reward.Buffs, buff, ContentNumber.ParseInt(values[1]));
    }

    /// <summary>Reads a kind with one value or none.</summary>
    void ReadSingle(string kind, string? value)
    {
        // Kinds found here need a value, so "Coins" alone is reported. The others go to
        // ReadCounted, where the value is optional.
        var read = singleReaders.GetValueOrDefault(kind) ?? FindBoxReader(kind);
        if (read == null)
            ReadCounted(kind, value);
        else if (value == null)
            logFail("Missing reward amount value for " + kind);
        else
            read(this, value);
    }

    static Action<RewardTextReader, string>? FindBoxReader(string kind)
    {
        // A name that is no box, or a box that can't be opened, returns null, so the kind is then
        // tried as an item or part.
        if (!TryParseEnum(kind, isLenient: true, out Shop.Box box) || !RewardServices.Instance.IsOpenableBox(box))
            return null;

        // Repeated boxes add up, unlike items: counts of 1 and 2 for the same box give 3.
        return (it, value) => it.reward.Packs[box] = it.reward.Packs.GetValueOrDefault(box) + ContentNumber.ParseInt(value);
    }

    /// <summary>Reads an item, a part of the bus, or random buffs or paints, with an optional count that defaults to 1.</summary>
    void ReadCounted(string kind, string? value)
    {
        // Item ids are tried first, so an item whose id equals a later keyword would hide it.
        if (RewardServices.Instance.FindItem(kind) is { } item)
            AddUnique(reward.Items, item, Count());
        else if (TryParseCarPart(kind, out var part))
            AddUnique(reward.CarParts, part, Count());
        else if (Matches(kind, QuestRewardTokens.RandomBuffs))
            reward.RandomBuffs += Count();
        else if (kind == QuestRewardTokens.RandomPaints)
            reward.RandomPaints += Count();
        else
            logFail("Mission reward parsing failed, unknown item: " + kind);

        // Called only once the kind is known, so an unknown kind is reported even if its number is
        // invalid.
        int Count() => value == null ? 1 : ContentNumber.ParseInt(value);
    }

    /// <summary>Reads an amount, such as "100", or the limits of a random one, such as "10-20".</summary>
    void ReadCurrency(InGameCurrencies currency, string value)
    {
        // Empty pieces are removed, so "-5" has one limit and counts as a fixed amount.
        string[] limits = value.Split(QuestRewardTokens.SplitRange, StringSplitOptions.RemoveEmptyEntries);
        if (limits.Length == 1)
        {
            // Parses the whole value, not limits[0], which has lost a leading minus sign. A
            // repeated currency replaces the earlier amount: "Coins 5;Coins 7" gives 7.
            reward.Currencies[currency] = ContentNumber.ParseInt(value);
            return;
        }

        if (limits.Length == 2)
        {
            var range = new RandomRange(ContentNumber.ParseInt(limits[0]), ContentNumber.ParseInt(limits[1]));
            if (range.Min <= range.Max)
            {
                // Kept apart from the fixed amount, so "Coins 5;Coins 10-20" holds both, and
                // Resolve adds the random result to the 5.
                reward.RandomCurrencies[currency] = range;
                return;
            }
        }

        // Reached by reversed limits such as "20-10", by more than two limits, and by a value
        // without any.
        logFail($"Invalid reward amount ({value}) value for {currency}");
    }

    void ReadPaint(string value)
    {
        if (!TryParseEnum(value, isLenient: true, out PaintManager.Paint paint) || paint == PaintManager.Paint.none)
            logFail("Failed to parse paint type " + value);
        else if (reward.Paints.Contains(paint))
            logFail("Duplicate paint in reward: " + paint);
        else
            reward.Paints.Add(paint);
    }

    /// <summary>Adds a store product and its contents to the reward.</summary>
    QuestReward AddInApp(QuestReward sum, string id)
    {
        // An unknown product leaves the sum as it is, so the remaining products are still added.
        if (RewardServices.Instance.FindInAppContents(id) is not { } contents)
        {
            logFail("Could not resolve iap for QuestReward: " + id);
            return sum;
        }

        // The id goes on the sum and not on the contents, which belong to the product and must not
        // change.
        sum.InApps.Add(id);
        return sum + contents;
    }

    bool CheckValueCount(string kind, string[] values, int count)
    {
        // This is a minimum. Further values are ignored by the callers.
        if (values.Length >= count)
            return true;

        logFail("Missing reward value for " + kind);
        return false;
    }

    bool TryParseUnit(string name, string failure, out CreatureType unit)
    {
        // The name must match exactly, and None is refused although it is a valid name.
        if (TryParseEnum(name, isLenient: false, out unit) && unit != CreatureType.None)
            return true;

        logFail(failure + name);
        return false;
    }

    static bool TryParseCarPart(string kind, out CarPartId part)
    {
        // The out parameter needs a value even if the prefix is missing and nothing is parsed.
        part = CarPartId.None;
        return kind.StartsWith(QuestRewardTokens.PartJsonPrefix, StringComparison.Ordinal)
            && TryParseEnum(kind[QuestRewardTokens.PartJsonPrefix.Length..], isLenient: false, out part)
            && !CarPartsManager.IsMetaPartId(part);
    }

    static void AddUnique<T>(IDictionary<T, int> counts, T thing, int count)
    {
        // A repeated entry is not summed: "buff" twice with the same type throws, and the text
        // gives no reward at all.
        if (!counts.TryAdd(thing, count))
            throw new FormatException($"duplicate {thing} in a reward");
    }

    static bool Matches(string word, string token) => word.Equals(token, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// For names whose failure must end the reading. Callers of TryParseEnum decide themselves how
    /// to go on.
    /// </summary>
    static T ParseEnum<T>(string text, bool isLenient) where T : struct, Enum =>
        TryParseEnum(text, isLenient, out T value) ? value : throw new FormatException($"\"{text}\" is not a valid {typeof(T).Name}");

    /// <param name="isLenient">whether the name can be in any case, or a number</param>
    static bool TryParseEnum<T>(string text, bool isLenient, out T value) where T : struct, Enum =>
        isLenient ? EnumUtils.TryParseStored(text, out value, ignoreCase: true) : EnumUtils.TryParse(text, out value);
}
