using System.Text.Json.Nodes;
using static Skelmoor.UnitUpgradeManager;

namespace Skelmoor;

/// <summary>Converts decks to and from lists of bytes for requests and saves. Skins and special powers are stored separately.</summary>
public static class ServerUnitsSerializer
{
    public enum ServerUnitsSerializerOptions
    {
        /// <summary>Type and cell, for the player's own decks, which always use the current strength.</summary>
        OnlyPositions,

        /// <summary>Type, level, health, attack, fortune and cell.</summary>
        WithUpgradeRates,
    }

    /// <summary>Bytes per unit.</summary>
    public const int VPUFull = 6, VPUCompact = 2;

    public static void SerializeServerUnitsCurrentPlayer(JsonObject target, IReadOnlyList<ServerUnit> units)
    {
        target["Deck"] = SerializeCommon(units, ServerUnitsSerializerOptions.WithUpgradeRates);
        target["Skins"] = SerializeSkins(units);
        target["SpecPowers"] = SerializeSpecialPower(units);
    }

    /// <summary>Writes a deck as a list of bytes, with the current strength of the player's own units.</summary>
    public static JsonArray SerializeCommon(IEnumerable<ServerUnit> deck, ServerUnitsSerializerOptions option)
    {
        return ToJsonArray(deck.SelectMany(GetNumbers));

        int[] GetNumbers(ServerUnit unit)
        {
            int[] strength = option == ServerUnitsSerializerOptions.OnlyPositions ? [] : GetRankAndUpgrades(unit);
            return [(int)unit.CreatureType, .. strength, unit.Position];
        }
    }

    static int[] GetRankAndUpgrades(ServerUnit unit)
    {
        if (UnitUpgradeManager.Instance.GetRecord(unit.CreatureType) is not { } record)
            return [0, 0, 0, 0];

        var attack = UnitsManager.GetTemplate(unit.CreatureType).IsMeleeUnit ? UpgradeType.Melee : UpgradeType.Ranged;
        UpgradeType[] upgrades = [UpgradeType.Health, attack, UpgradeType.Fortune];
        return [record.CurrentRank, .. upgrades.Select(record.GetTotalUpgrade)];
    }

    public static JsonArray SerializeSkins(IEnumerable<ServerUnit> deck) => ToJsonArray(deck.Select(unit => unit.SkinId));

    /// <summary>Returns a mask with a bit for each unit that has its special power.</summary>
    public static uint SerializeSpecialPower(IEnumerable<ServerUnit> deck)
    {
        uint mask = 0;
        foreach (var (index, unit) in deck.Index())
        {
            if (SpecialPowerManager.Instance.IsSpecialPowerBought(unit.CreatureType))
                mask |= 1u << index;
        }

        return mask;
    }

    static JsonArray ToJsonArray(IEnumerable<int> numbers) =>
        [.. numbers.Select(number => JsonValue.Create(number & byte.MaxValue))];

    /// <summary>Reads bytes from a list of numbers or a Base64 string; null if the format is invalid.</summary>
    public static byte[]? ToBytes(JsonNode? list)
    {
        try
        {
            return list switch
            {
                JsonArray numbers =>
                    [.. numbers.Select(number => byte.Parse($"{number}", System.Globalization.CultureInfo.InvariantCulture))],
                JsonValue text => Convert.FromBase64String(text.ToString()),
                _ => null,
            };
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            return null;
        }
    }

    /// <summary>
    /// Reads a deck, skipping units that can't be used. Skipped units still count in the indices of skins and special powers.
    /// </summary>
    /// <param name="skins">null in a compact deck means the player's chosen skins</param>
    public static List<ServerUnit> Deserialize(
        byte[] serializedDeck, ServerUnitsSerializerOptions option, byte[]? skins, uint specialPowers = 0,
        Func<byte, bool>? isValidCreatureType = null, bool validatePos = false)
    {
        bool isFull = option == ServerUnitsSerializerOptions.WithUpgradeRates;
        int bytesPerUnit = isFull ? VPUFull : VPUCompact;
        List<ServerUnit> deck = [];
        var units = serializedDeck.Chunk(bytesPerUnit).Where(numbers => numbers.Length == bytesPerUnit);
        foreach (var (index, numbers) in units.Index())
        {
            var type = (CreatureType)numbers[0];
            int cell = numbers[^1];

            int defaultSkin = isFull ? 0 : UnitSkinsManager.Instance.GetCurrentSkin(type);
            int skin = skins?.ElementAtOrDefault(index) ?? defaultSkin;
            bool hasSpecialPower = (specialPowers >> index & 1) != 0;

            bool isUnknown = isValidCreatureType != null && !isValidCreatureType(numbers[0]);
            if (isUnknown)
                Log.Warning($"Skip unknown creature type: {numbers[0]}");
            else if (!isFull)
                deck.Add(new ServerUnit(type, cell, skin));
            else if (validatePos && cell >= PVPManager.Rows * PVPManager.Columns)
                Log.Warning($"Skip unexpected position. CreatureType: {type}; Position: {cell}");
            else if (validatePos && deck.Exists(unit => unit.Position == cell))
                Log.Warning($"Position duplicate detected. CreatureType: {type}; Position: {cell}");
            else
                deck.Add(ReadRankAndUpgrades(new ServerUnit(type, cell, skin), numbers) with { HasSpecialPower = hasSpecialPower });
        }

        return deck;
    }

    static ServerUnit ReadRankAndUpgrades(ServerUnit unit, byte[] numbers) =>
        unit with { UnitLevel = numbers[1], HealthBonus = numbers[2], AttackBonus = numbers[3], LuckBonus = numbers[4] };

    /// <summary>
    /// Whether another player's deck may contain this creature: the people that players can collect. Not only used in the Xmas event.
    /// </summary>
    public static bool IsValidCreatureTypeXmas(byte creatureTypeByte) =>
        UnitsManager.Instance.CollectableHumanPeople.Any(unit => (byte)unit.UnitId == creatureTypeByte);
}
