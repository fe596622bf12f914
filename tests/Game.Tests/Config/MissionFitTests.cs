using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>How the workbench writes balanced values into the table of missions. An arrow represents a tab.</summary>
public sealed class MissionFitTests : EngineTest
{
    const string Table = """
        # who comes
        [mission_]→startWave→mainWave
        103→→z_cop^9→→6 z_cop^2→# guns
        104→→3z_dog^2→6 z_dog^3→# hands

        [mission_]→hasBoss
        103→→true
        """;

    [Theory]
    [InlineData("startWave", "z_cop^10", "103→→z_cop^10→6 z_cop^2→# guns")]
    [InlineData("startWave", "", "103→→-→→6 z_cop^2→# guns")]
    [InlineData("startWave", "z_cop^9 z_cop^10", "[mission_]→startWave→→mainWave",
        "103→→z_cop^9 z_cop^10→6 z_cop^2→# guns", "104→→3z_dog^2→→6 z_dog^3→# hands")]
    [InlineData("mainWave", "6 2z_cop^12 9 z_cop^3", "103→→z_cop^9→→6 2z_cop^12 9 z_cop^3→# guns", "104→→3z_dog^2→6 z_dog^3→→# hands")]
    [InlineData("hasBoss", "false", "103→→false")]
    [InlineData("finalWave", "z_cop")]
    public void A_changed_cell_leaves_other_cells_and_the_alignment_intact(string column, string value, params string[] changedLines)
    {
        string text =
            MissionTable.Rewrite(Table.Replace('→', '\t'), column, new Dictionary<int, string> { [103] = value }).Replace('\t', '→');

        var pairs = Table.Split('\n').Zip(text.Split('\n')).ToList();
        Assert.Equal(changedLines, pairs.Where(it => it.First != it.Second).Select(it => it.Second));
        Assert.Equal(Table.Split('\n').Length, text.Split('\n').Length);
    }

    /// <param name="levels">how much the levels of all waves rise</param>
    /// <param name="finalWaveLevels">how much those of the final wave rise in addition</param>
    /// <param name="barricade">the factor for the barricade's health</param>
    /// <param name="expected">the three waves and the health, with TOP for the highest level</param>
    [Theory]
    [InlineData(1, 0, 1, "z_boss 2z_cop^3|6 z_dog^TOP 9|4 z_cop^13|1260")]
    [InlineData(-2, 3, 1.3, "z_boss 2z_cop^1|6 z_dog^TOP-2 9|4 z_cop^13|1600")]
    [InlineData(0, -3, 0.1, "z_boss 2z_cop^2|6 z_dog^TOP 9|4 z_cop^9|400")]
    public void Fitted_levels_and_barricades_stay_within_their_limits(int levels, int finalWaveLevels, double barricade, string expected)
    {
        FreshStart.LoadConfig();
        int top = BattleParams.Instance.MaxZombieLevel;
        var row = new Opposition("z_boss 2z_cop^2", $"6 z_dog^{top} 9", "4 z_cop^12", 1260);

        var (start, main, final, health) = row.Raise(levels, finalWaveLevels).ScaleBarricade(barricade);
        Assert.Equal(expected.Replace("TOP-2", $"{top - 2}").Replace("TOP", $"{top}"), $"{start}|{main}|{final}|{health}");
    }
}
