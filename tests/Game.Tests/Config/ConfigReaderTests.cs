using System.Text;

namespace Skelmoor.Tests;

/// <summary>How readers get values from the configuration, and which errors are reported.</summary>
public sealed class ConfigReaderTests : EngineTest
{
    static ConfigValues Table(string json, string? suffix = null) =>
        ConfigValues.Read(Encoding.UTF8.GetBytes(json), new ConfigReport(suffix));

    /// <summary>The value in the row "mission_1", the reader's declaration, the result, and the reported error.</summary>
    public static TheoryData<string, Func<ConfigValues, object>, object, string> Fields => new()
    {
        { "7", row => row.GetInt("a"), 7, "" },
        { "\"7\"", row => row.GetInt("a"), 7, "" },
        // halves are rounded to the even number
        { "12.5", row => row.GetInt("a"), 12, "" },
        { "13.5", row => row.GetInt("a"), 14, "" },
        { "\"12.5\"", row => row.GetInt("a", 3), 3, "mission_1.a: \"12.5\" is not a valid whole number" },
        { "3000000000", row => row.GetInt("a", 3), 3, "mission_1.a: 3000000000 is not a valid whole number" },
        { "0", row => row.GetInt("a", 3, min: 1, max: 9), 0, "mission_1.a: 0 should be 1 to 9" },
        { "4.7", row => row.GetFloat("a"), 4.7f, "" },
        { "-1", row => row.GetFloat("a", min: 0), -1f, "mission_1.a: -1 should be 0 to 1000" },
        { "\"True\"", row => row.GetBool("a"), true, "" },
        { "\"on\"", row => row.GetBool("a", true), true, "mission_1.a: \"on\" is not a valid boolean" },
        { "\"8 z_naked\"", row => row.GetString("a"), "8 z_naked", "" },
        { "8", row => row.GetString("a", "-"), "-", "mission_1.a: 8 is not a valid text, because it isn't in quotes" },
        { "\"\"", row => WaveData.ReadRequired(row, "a", TextKinds.Wave), "", "mission_1.a: the wave is empty" },
        { "\"1.02:00:00\"", row => row.GetTimeSpan("a"), TimeSpan.FromHours(26), "" },
        { "2", row => row.GetTimeSpan("a"), TimeSpan.FromDays(2), "" },
        { "\"Sunday\"", row => row.GetParsed("a", Enum.Parse<DayOfWeek>), DayOfWeek.Sunday, "" },
        { "1", row => row.GetInt("b", 3), 3, "" },
        { "1", row => row.GetInt("b"), 0, "key mission_1.b not found" },
    };

    [Theory, MemberData(nameof(Fields))]
    public void Fields_are_parsed_and_checked_as_declared(string value, Func<ConfigValues, object> read, object expected, string fault)
    {
        var table = Table($$"""{ "mission_1": { "a": {{value}} } }""");
        Assert.Equal(expected, read(CommonReader.GetValues(table, "mission_1", warn: true)!));
        Assert.Equal(fault, string.Join("\n", table.Report.Faults));
    }

    [Theory]
    [InlineData(null, 1)]
    [InlineData(CommonReader.KeySuffixDev, 2)]
    [InlineData(CommonReader.KeySuffixProdTest, 3)]
    [InlineData("@other", 1)]
    public void Each_build_prefers_the_keys_with_its_own_suffix(string? suffix, int expected) =>
        Assert.Equal(expected, Table("""{ "k": 1, "k@dev": 2, "k@prodtest": 3 }""", suffix).GetInt("k"));

    [Fact]
    public void A_missing_single_value_is_reported_unless_it_is_optional()
    {
        var table = Table("""{ "param_a": 1 }""");
        Assert.Equal(60, table.WithPrefix("param_").GetFloat("staminaMinutesToGain", 60));
        Assert.Equal("", table.WithPrefix("param_").Optional.GetString("ComingSoonSets", ""));
        Assert.Equal(["key param_staminaMinutesToGain not found"], Lines);
        Assert.False(table.Report.HasFatalFault);
    }

    [Fact]
    public void Skins_of_unknown_people_are_skipped()
    {
        var table = Table("""{ "param_AvailableUnitSkins": "h_judi 1 2;h_cop;h_tomorrow 1" }""");
        var (unit, skins) = new WebConfigParams(table.WithPrefix("param_")).AvailableUnitSkins.Single();
        Assert.Equal((CreatureType.h_judi, "1 2", false), (unit, string.Join(' ', skins), table.Report.HasFatalFault));
    }

    [Fact]
    public void Numbered_rows_end_at_the_first_gap_or_at_one_that_cannot_be_parsed()
    {
        var reader = new Quests();
        Assert.True(reader.LoadItems(Table("""{ "quests_0": { "n": 5 }, "quests_1": { "n": 6 }, "quests_3": { "n": 7 } }""")));
        Assert.Equal(["5", "6"], reader.Values);
        reader.ClearLoadedItems();
        Assert.False(reader.LoadItems(Table("""{ "quests_0": { "n": 5 }, "quests_1": { "n": 0 }, "quests_2": { "n": 7 } }""")));
        Assert.Equal(["5"], reader.Values);
        Assert.Equal(["Failed parse quests_ row 1"], Lines);
        TakeErrorLines("Failed parse");
    }

    [Theory]
    [InlineData("\"4 8  15\"", "4 8 15", "")]
    [InlineData("7", "7", "")]
    [InlineData("\"4 x 15\"", "-1", "Failed to parse token as int key=k; str=4 x 15")]
    public void A_value_may_list_several_whole_numbers(string value, string expected, string warning)
    {
        Assert.Equal(expected, string.Join(' ', new Quests().Numbers(Table($$"""{ "k": {{value}} }"""))));
        Assert.Equal(warning, string.Join("\n", Lines));
    }

    sealed class Quests() : CommonReader("quests_")
    {
        public List<string> Values { get; } = [];

        public override bool LoadItems(ConfigValues dict) =>
            ParseIncrementValues(dict, (_, row) => Parse(row.GetInt("n")), Values.Add);

        static string? Parse(int number) => number > 0 ? $"{number}" : null;

        public override void ClearLoadedItems() => Values.Clear();

        public int[] Numbers(ConfigValues table) => GetPrefixedIntArray(table, "k", [-1], warn: true);
    }
}
