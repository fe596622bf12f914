/*
 * Builds a mission from one row of the configuration. Read first takes the columns whose values
 * are checked together or used more than once, then fills the whole record in one initializer.
 * Columns with a format of their own hand a parser from this class to the row's GetParsed, and a
 * null result mostly becomes an empty value. Mistakes surface in two ways: a parser throws, or it
 * reports a fault on the row and goes on with a fallback. The vehicle on the road comes from two
 * columns, the second completing what the first gave.
 */
using System.Text.Json;

namespace Skelmoor;

public sealed partial record MissionInfo
{
    /// <summary>
    /// Compared exactly with the "cutscene" column. If the two drift apart, the boss mission loses
    /// its guaranteed damage flag, and its wins are rated by the ordinary health borders.
    /// </summary>
    const string BossCutsceneWithBusDamage = "Set2Boss";

    /// <summary>Reads a mission, and reports errors in its row. After a fatal error the mission must not be used.</summary>
    internal static MissionInfo Read(int id, ConfigValues row)
    {
        var (waterInterval, waterPerDrop) = ReadWater(row);
        var (firstCoins, nextCoins) = ReadAmounts(row, "coins");
        var (firstXP, nextXP) = ReadAmounts(row, "xp");
        // The record keeps waves only as text, so the parsed decks live just as long as this
        // method: this one is searched for creatures that surely damage the bus, the main one for
        // bandits and a missing pause.
        string startWave = ReadWave(row, "startWave", out var startDeck);
        string mainWave = ReadWave(row, "mainWave", out var deck);
        if (Spawner.HasNoPause(deck))
            row.ReportFault("mainWave", "a repeating wave needs a pause");

        string cutscene = row.GetString("cutscene", "", TextKinds.Cutscene);
        string weather = row.GetString("weather", "");
        bool hasBoss = row.GetBool("hasBoss", false);
        // This changes the stars: a win with 40 percent bus health earns three with the flag, but
        // two without it.
        bool bossHitsBus = hasBoss && cutscene == BossCutsceneWithBusDamage;
        return new MissionInfo
        {
            Id = id,
            IsAdditional = row.GetBool("isAdditional"),
            SetId = row.GetInt("set", min: 1, max: SetManager.MaxSetCount),
            // a number outside the range is reported, but returned unchanged
            HP = (uint)Math.Max(0, row.GetInt("zombieBaseHp", min: 1, max: 100_000)),
            ZombieStartWave = startWave,
            ZombieMainWave = mainWave,
            ZombieFinalWave = ReadWave(row, "finalWave", out _),
            SpawnUnderTheRoad = row.GetParsed("spawnUnderTheRoad", CheckSkeletons, defaultValue: "", kind: "creature with a pause") ?? "",
            MainWaveHasBandits = IsHaveBanditsInDeck(deck),
            IsMissionWithGuaranteedBusDamage = bossHitsBus
                || startDeck.Any(card => UnitsManager.GetTraits(card.CreatureType).IsUnitMakeGuaranteedBusDamage),
            NoiseLevel = row.GetInt("noiseLevel", min: 0),
            NoiseDeck = row.GetString("noiseWave", kind: TextKinds.Wave),
            Driver = row.Has("driver") ? row.GetParsed("driver", EnumUtils.Parse<DriverMoveFromBus.DriverState>) : null,
            CooldownMultiplier = row.GetFloat("restShare", 1, min: 0, max: 10),
            WaterDropInterval = waterInterval,
            WaterPerDrop = waterPerDrop,
            InBattleReward = row.GetString("inBattleReward", kind: TextKinds.MissionLoot),
            FirstCoins = firstCoins,
            NextCoins = nextCoins,
            FirstXP = firstXP,
            NextXP = nextXP,
            RewardItems = row.GetParsed("rewardItems", CheckItems, defaultValue: "", kind: "list of items and chances") ?? "",
            BackgroundName = row.GetString("backgroundName", kind: TextKinds.GroundPicture),
            ForegroundName = row.GetString("foregroundName", kind: TextKinds.GroundPicture),
            CameraOverlayColor = row.GetParsed("cameraOverlayColor", ParseColor, defaultValue: "", kind: "colour"),
            Weather = weather,
            WeatherType = ReadWeatherType(row, weather),
            MissionComplexity = row.GetInt("missionComplexity", 0, min: 0, max: 3),
            HasBoss = hasBoss,
            Cutscene = new CutsceneManager.CutsceneId(cutscene),
            MissionObjects =
                row.GetParsed("missionObjects", ParseObjects, defaultValue: "", kind: "list of objects with Name, X and Z") ?? [],
            ExtraCarInfo = ReadExtraCar(row),
        };
    }

    /// <summary>
    /// Returns a wave as text, and also parsed. A wave that can't be parsed is reported. The text is only passed to the parser, which
    /// therefore stores it for the result.
    /// </summary>
    static string ReadWave(ConfigValues row, string column, out List<DeckItem> deck)
    {
        // Stays empty if the row never calls the parser.
        string text = "";
        deck = row.GetParsed(column, Parse, defaultValue: "", TextKinds.Wave) ?? [];
        return text;

        List<DeckItem> Parse(string wave)
        {
            // Stored before parsing, so that the text isn't lost if the parser throws.
            text = wave;
            return Spawner.ParseDeckFromString(wave);
        }
    }

    // The methods named Check… parse a text only to find mistakes, and return it as it is. It is parsed again where it is used.

    static string CheckSkeletons(string text)
    {
        // An empty column is valid and means that nothing climbs out of the road, so the parser
        // isn't bothered with it.
        if (text != "")
            SkeletonSpawner.Parse(text);

        return text;
    }

    static (int Interval, int PerDrop) ReadWater(ConfigValues row)
    {
        int[]? water = row.GetParsed("water", ParseInts, kind: "pair of seconds and amount");
        // The pattern also fails on null and on any other count. "5 2" means 2 units of water
        // every 5 seconds, while "5", "5 2 1" and "0 2" all end in the fault below.
        if (water is [var interval, var perDrop] && interval > 0 && perDrop > 0)
            return (interval, perDrop);

        row.ReportFault("water", "parsing water drop failed: expected seconds and an amount, both above zero", isFatal: false);
        // no water ever drops
        return (int.MaxValue, 1);
    }

    /// <summary>Reads the reward for the first win, and for each later one.</summary>
    static (int First, int Next) ReadAmounts(ConfigValues row, string column)
    {
        int[] amounts = row.GetParsed(column, ParseInts, kind: "pair of amounts") ?? [];
        // Missing amounts count as 0 and surplus ones are ignored: "50" gives 50 and 0. A negative
        // first amount needs no test of its own below, since it is then less than any valid second
        // one.
        var (first, next) = (amounts.ElementAtOrDefault(0), amounts.ElementAtOrDefault(1));
        // Without the second amount, later wins pay nothing, which an author would hardly want.
        if (row.Report.IsContentCheck && row.Has(column) && amounts.Length != 2)
            row.ReportFault(column, "it takes two amounts: for the first win, and for each later one", isFatal: false);
        else if (next < 0 || first < next)
            row.ReportFault(column, "an amount is below zero, or the first win pays less than later ones", isFatal: false);

        // Amounts with a fault are still returned unchanged.
        return (first, next);
    }

    static WeatherTypes ReadWeatherType(ConfigValues row, string weather)
    {
        // Only the first word names the type; the rest are settings, which stay in the mission's
        // Weather text. An empty or blank column means no weather and isn't a fault.
        if (weather.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var word, ..])
            return WeatherTypes.None;

        if (!EnumUtils.TryParse(word, out WeatherTypes type))
            row.ReportFault("weather", "Failed to parse: " + word, isFatal: false);

        return type;
    }

    static string CheckItems(string text)
    {
        // With no finds passed in, a null entry can only mean an unknown item.
        var items = new PossibleMissionReward(text, wins: 0, foundIndices: []).Items;
        // Tests the configured chance because the real one is already clamped: a chance of 150
        // would look like 100 there. Null entries fail the pattern too, and an empty list passes.
        if (!items.All(item => item is { ConfigChance: >= 0 and <= 100 }))
            throw new FormatException("unknown item, or a chance outside 0 to 100");

        return text;
    }

    /// <summary>
    /// Null means that the mission has no overlay colour.
    /// </summary>
    static Color? ParseColor(string text) => text == "" ? null : Colors.Parse(text);

    static IReadOnlyList<MissionObject> ParseObjects(string text)
    {
        if (text == "")
            return [];

        using var objects = JsonDocument.Parse(text);
        // The list must be complete before the return, which disposes the document. A lazy query
        // would read the elements too late.
        return [.. objects.RootElement.EnumerateArray().Select(ParseObject)];
    }

    static MissionObject ParseObject(JsonElement element)
    {
        string name = element.GetProperty("Name").GetString() ?? "";
        // Checked while reading, so that a misspelt name is noticed here and not when the object
        // is placed.
        if (!MissionObjectsManager.HasTemplate(name))
            throw new FormatException("Mission object not found: " + name);

        return new MissionObject(name, element.GetProperty("X").GetInt32(), element.GetProperty("Z").GetInt32());
    }

    /// <summary>Reads the columns "name(x z;units)" and "name(reward)".</summary>
    static ExtraCar ReadExtraCar(ConfigValues row)
    {
        // Must come first, because the reward is added to a copy of this car. Without a usable
        // crew column the car has no name, which means that there is no vehicle.
        var car = row.GetParsed("extraWave", text => ParseCar(row, text), defaultValue: "", kind: TextKinds.Crew) ?? new ExtraCar();
        return row.GetParsed("extraReward", text => AddReward(row, text, car), defaultValue: "", kind: "name and reward") ?? car;
    }

    static ExtraCar? ParseCar(ConfigValues row, string text)
    {
        if (ParseNameAndContents(row, "extraWave", text) is not (var name, var contents))
            return null;

        // "name(12 3;units)" puts the car at X 12 and Z 3 with those units inside. Further
        // semicolons only separate parts of the wave, which are joined again with spaces.
        string[] parts = contents.Split(';', StringSplitOptions.RemoveEmptyEntries);
        // An unknown vehicle is reported, but the car is still built.
        if (!ExtraCarsManager.HasTemplate(name))
            row.ReportFault("extraWave", $"unknown vehicle \"{name}\"", isFatal: false);

        if (parts.Length == 0)
        {
            row.ReportFault("extraWave", "Extra car description not found.", isFatal: false);
            return null;
        }

        int[] position = ParseInts(parts[0]);
        if (position is [var x, var z])
            return new ExtraCar(name, new Vector3(x, 0, z), string.Join(' ', parts[1..]));

        row.ReportFault("extraWave", $"Extra car position parsing failed: expected 2 coordinates, found {position.Length}", isFatal: false);
        // Null makes the caller fall back to a car without a name.
        return null;
    }

    static ExtraCar? AddReward(ConfigValues row, string text, ExtraCar car)
    {
        if (ParseNameAndContents(row, "extraReward", text) is not (var name, var contents))
            return null;

        // Parsed only to report faults; the result is dropped and the text itself is stored.
        QuestReward.Parse(contents, fault => row.ReportFault("extraReward", fault, isFatal: false));
        // Position and units are kept from the crew column, but the name given here replaces the
        // one from there.
        return car with { Name = name, ExtraReward = contents };
    }

    /// <summary>Parses a text like "name(contents)". Returns null if it is empty or malformed, which is reported.</summary>
    static (string Name, string Contents)? ParseNameAndContents(ConfigValues row, string column, string text)
    {
        // A semicolon separates cars, and may also follow the last one.
        string[] cars = text.TrimEnd(' ', ';').Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        // An empty column ends here without a fault.
        if (cars.Length == 0)
            return null;

        // a road has room for one car
        if (cars.Length > 1)
            row.ReportFault(column, "Only 1 ExtraCar is allowed on level. Other cars will be skipped", isFatal: false);

        // The split above has removed the closing bracket, so "name(12 3;units)" arrives as
        // "name(12 3;units" and gives exactly two elements. A text without an opening bracket
        // gives one, and a second bracket makes three.
        string[] elements = cars[0].Split('(');
        if (elements is [var name, var contents])
            return (name.Trim(), contents);

        row.ReportFault(column, $"Extra Car description parsing failed: expected 2 elems, found {elements.Length}", isFatal: false);
        return null;
    }

    /// <summary>
    /// Repeated spaces are skipped, and an empty text gives an empty array, so callers must check
    /// the count themselves.
    /// </summary>
    static int[] ParseInts(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ContentNumber.ParseInt)];
}
