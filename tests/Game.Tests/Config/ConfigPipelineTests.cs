using System.Text;

namespace Skelmoor.Tests;

/// <summary>How the configuration is passed to its readers.</summary>
public sealed class ConfigPipelineTests : EngineTest
{
    static readonly List<string> calls = [];

    sealed class Reader(string prefix, bool takesWholeTable) : CommonReader(prefix)
    {
        public override bool LoadItems(ConfigValues dict)
        {
            calls.Add($"{ItemPrefix} loads");
            if (takesWholeTable && dict.GetInt("rank_1") == 0)
                throw new InvalidOperationException("no rank");

            return takesWholeTable;
        }

        public override bool LoadItem(string unparsedKey, object? value)
        {
            calls.Add($"{ItemPrefix} reads {unparsedKey}");
            return !unparsedKey.EndsWith("bad");
        }

        public override void PostLoadItems() => calls.Add($"{ItemPrefix} post-loads");

        public override void ClearLoadedItems() => calls.Add($"{ItemPrefix} clears");
    }

    static bool Apply(string json)
    {
        calls.Clear();
        var pipeline = new ConfigPipeline(
            new Reader("mission_", takesWholeTable: false), new Reader("rank_", takesWholeTable: true),
            new Reader("tip_", takesWholeTable: false));
        return pipeline.Apply(ConfigValues.Read(Encoding.UTF8.GetBytes(json), new ConfigReport()));
    }

    [Fact]
    public void Readers_take_the_whole_table_or_their_keys_in_turn()
    {
        Assert.True(Apply("""{ "tip_1": 1, "rank_1": 1, "Mission_2": 1, "other": 1 }"""));

        Assert.Equal(
            [
                "mission_ clears", "rank_ clears", "tip_ clears",
                "mission_ loads", "rank_ loads", "tip_ loads",
                "tip_ reads tip_1", "mission_ reads Mission_2",
                "rank_ post-loads", // only readers of the whole table do
            ], calls);
    }

    [Fact]
    public void A_table_with_faults_is_rejected_and_all_faults_are_reported()
    {
        Assert.False(Apply("""{ "mission_bad": 1, "rank_1": 0, "tip_bad": 1 }"""));

        Assert.Equal(
            [
                "rank_: ParseConfigFromJson, reader.LoadItems exception: no rank",
                "did not load mission_bad",
                "did not load tip_bad",
            ], Lines);

        Assert.DoesNotContain("rank_ post-loads", calls);
    }

    [Fact]
    public void The_games_own_table_is_checked_and_then_applied_without_a_warning()
    {
        new SceneObject("game").Add<Game>();

        var loader = new WebConfigLoader();
        var results = new List<(bool, string?)>();
        loader.ApplyConfig((success, error) => results.Add((success, error)));
        Assert.Equal(0, loader.GetProgress());
        Assert.Empty(results);
        Frames(2);
        Assert.Equal([(true, null)], results);
        Assert.Equal(1, loader.GetProgress());
        // the table is first checked, and then, because there is no newer one, used
        Assert.Equal(["Applying DEFAULT config", "Applying DEFAULT config", "Applied DEFAULT config"], Lines);

        // the default, without a row in the table, is 3
        Assert.True(WebConfigParams.Instance.MaxStamina > 3);
        Assert.Equal(new Vector3(50, 60, 30), BattleParams.Instance.InsectJumpColliderSize);

        // after a success, further calls do nothing
        loader.ApplyConfig((_, _) => Assert.Fail("called again"));
        Frames(2);
    }
}
