/*
 * Checks how tab-separated tables become one JSON object, and that faults in them point to the
 * right file and line. Read writes two tables to a temporary folder and parses them, and faults
 * found in parsing land in the shared faults field. The last test takes the JSON on through typed
 * reading, then asks the same ConfigFolder where each key and field came from. The expected line
 * numbers count the lines of the two constants, so a line added there moves them.
 */
using System.Text;
using Skelmoor.Bake;

namespace Skelmoor.Tests;

/// <summary>How tables are written and joined, and how their faults are reported.</summary>
public sealed class ConfigFolderTests : EngineTest
{
    /// <summary>
    /// A cell of "-" leaves its field out, so z_dog gets cost 5 from [unit_*], while h_cop keeps
    /// its own 20. The quotes around push in the header keep its values as texts: 3 becomes "3".
    /// </summary>
    const string Units = """
        # people and creatures
        [unit_]	cost	"push"	WeaponName
        h_cop	20	3	Pistol	# Constable
        z_dog	-	2 3	-

        [unit_*]
        cost	5
        agility	1.5

        [unit_z_*]
        agility	4
        """;

    /// <summary>
    /// Rows below [rank_1..] have an empty first cell and are numbered from 1, so the one with 35
    /// XP becomes rank_2.
    /// </summary>
    const string Others = """
        [param_]
        MaxStamina	120
        MaxStamina@dev	999
        bossMissions	"210"

        [rank_1..]	XP	reward
        	0	-
        	35	Coins 40;stamina 35

        [weeklyEvent_instance]
        UseServerStateCache	true
        """;

    readonly string folder = Directory.CreateTempSubdirectory("config").FullName;
    readonly Faults faults = new();

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    ConfigFolder Read(string units = Units, string others = Others)
    {
        Directory.CreateDirectory(Path.Combine(folder, "config"));
        File.WriteAllText(Path.Combine(folder, "config/units.tsv"), units);
        File.WriteAllText(Path.Combine(folder, "config/others.tsv"), others);
        return new ConfigFolder(new Sources(folder, faults));
    }

    /// <summary>
    /// Compares the whole text, so the order of rows and fields counts too. z_dog gets agility 4
    /// and not 1.5, because the narrower pattern, which also comes later, wins.
    /// </summary>
    [Fact]
    public void All_kinds_of_tables_are_joined_and_shared_fields_are_added_to_their_rows()
    {
        string expected = """
            {
            "param_MaxStamina": 120,
            "param_MaxStamina@dev": 999,
            "param_bossMissions": "210",
            "rank_1": { "XP": 0 },
            "rank_2": { "XP": 35, "reward": "Coins 40;stamina 35" },
            "weeklyEvent_instance": { "UseServerStateCache": true },
            "unit_h_cop": { "cost": 20, "push": "3", "WeaponName": "Pistol", "agility": 1.5 },
            "unit_z_dog": { "push": "2 3", "agility": 4, "cost": 5 }
            }

            """;
        Assert.Equal(expected, Encoding.UTF8.GetString(Read().ToJson()));
        Assert.True(faults.IsEmpty);
    }

    [Theory]
    [InlineData(Units, "", "line 1: this file has no table")]
    [InlineData("[unit_*]", "[unit_*", "line 6: [unit_* should look like [param_], [rank_1..] or [unit_*]")]
    [InlineData("[unit_*]", "[unit_*]\tcost", "line 6: the fields of [unit_*] belong below it, one per line")]
    [InlineData("[unit_]", "unit_", "line 2: the file must start with a table header, such as [param_]")]
    [InlineData("\tPistol", "", "line 3: 3 cells instead of 4 (write \"-\" for an empty one)")]
    [InlineData("z_dog", "h_cop", "line 4: duplicate row unit_h_cop, first in line 3")]
    [InlineData("z_dog", "[unit_]\tNoise\tpush\tagility\nh_cop", "line 5: duplicate field push, first in line 3 of config/units.tsv")]
    public void A_fault_is_reported_with_its_line(string from, string to, string reason)
    {
        Assert.Contains(from, Units);
        Read(Units.Replace(from, to));
        Assert.Equal([("config/units.tsv", reason)], faults.Sorted);
    }

    [Fact]
    public void A_fault_found_when_reading_values_is_reported_with_its_line()
    {
        // reads some values as the wrong type, out of range, or without a row; the suffix is that of a developers' build
        var config = Read();
        var table = ConfigValues.Read(config.ToJson(), new ConfigReport(CommonReader.KeySuffixDev, isContentCheck: true));
        table.WithPrefix("param_").GetInt("MaxStamina", defaultValue: 3, max: 500);
        table.WithPrefix("param_").GetInt("MaxBusLevel", defaultValue: 1);

        var dog = CommonReader.GetValues(table, "unit_z_dog", warn: true)!;
        // The dog has no WeaponName, but with this default that isn't reported, unlike the missing
        // cooldown.
        dog.GetInt("WeaponName", defaultValue: 0);
        dog.GetInt("agility", max: 3);
        dog.GetString("cooldown");
        dog.GetString("push");

        var allFaults = table.Report.Faults.Concat(table.Report.FindUnread(table).Where(fault => fault.Key is "unit_z_dog" or "rank_2"));
        var faultLines = allFaults.Select(fault =>
        {
            var location = config.GetLocation(fault.Key, fault.Field, CommonReader.KeySuffixDev);
            return $"{Path.GetFileName(location.File)} {location.Line}: {fault}";
        });

        Assert.Equal(
            [
                "others.tsv 3: param_MaxStamina: 999 should be 500 or less",
                "others.tsv 0: key param_MaxBusLevel not found",
                "units.tsv 11: unit_z_dog.agility: 4 should be 3 or less",
                "units.tsv 4: key unit_z_dog.cooldown not found",
                "others.tsv 8: rank_2: unknown key",
                "units.tsv 7: unit_z_dog.cost: unknown field",
            ], faultLines);
    }
}
