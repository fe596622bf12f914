using System.Text;

namespace Skelmoor.Tests;

public sealed class BattleParamsTests
{
    readonly ConfigReport report = new();

    BattleParams Read(params (string Name, string Text)[] values)
    {
        string json = "{" + string.Join(',', values.Select(it => $"\"{BattleParams.Prefix}{it.Name}\": \"{it.Text}\"")) + "}";
        return new BattleParams(ConfigValues.Read(Encoding.UTF8.GetBytes(json), report).WithPrefix(BattleParams.Prefix));
    }

    /// <summary>A size has two numbers. A zombie that appears at random has a type, a chance, and its place on the road.</summary>
    [Theory]
    [InlineData("insectJumpColliderSize", "", false)]
    [InlineData("insectJumpColliderSize", "1 2", true)]
    [InlineData("randomSpawnZombies", "z_cop 5 10 10;z_dog 5 20 20;", false)]
    [InlineData("randomSpawnZombies", "z_cop 5 10", true)]
    [InlineData("randomSpawnZombies", "z_nobody 5 10 10", true)]
    public void A_value_that_would_break_a_battle_makes_the_whole_table_invalid(string name, string text, bool isFatal)
    {
        Read((name, text));
        Assert.Equal(isFatal, report.HasFatalFault);
    }

    [Fact]
    public void Dying_units_turn_into_others_by_weight_and_wrong_entries_are_skipped()
    {
        // who dies, what he turns into, and its weight; all but the first two are wrong
        string[] entries =
            ["z_naked z_cop 1", "z_naked None 3", "z_naked z_cop 99", "z_naked z_dog", "z_naked z_dog x", "z_naked z_nobody 9"];
        var conversion = Read(
        [
            ("onDeadConvertion_List", "0 1 2 3 4 5 missing"),
            .. entries.Select((entry, number) => ("onDeadConvertion_" + number, entry)),
        ]).DeadConversion;

        Assert.False(report.HasFatalFault);
        Assert.Equal(5, report.Faults.Count(it => it.ToString().Contains("onDeadConvertion_")));

        var dice = new Dice(1);
        var results = Enumerable.Range(0, 1000).Select(_ => conversion.TryConvert(CreatureType.z_naked, dice)).ToArray();
        Assert.Equal([CreatureType.None, CreatureType.z_cop], results.Distinct().Order());

        // a quarter, by the weights 1 and 3
        Assert.InRange(results.Count(it => it == CreatureType.z_cop), 200, 300);
        Assert.Equal(CreatureType.None, conversion.TryConvert(CreatureType.z_dog, dice));
    }
}
