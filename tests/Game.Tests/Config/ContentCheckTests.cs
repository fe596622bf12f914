using System.Text.RegularExpressions;
using Skelmoor.Bake;
using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>The game's own tables and maps, as they are and with one slip in them.</summary>
public sealed class ContentCheckTests : EngineTest
{
    readonly Faults faults = new();

    public ContentCheckTests() => Assets.Load();

    [Fact]
    public void The_tables_and_maps_have_no_fault()
    {
        var sources = new Sources(Check.ContentFolder, faults);
        if (ConfigCheck.Run(sources))
            SetCheck.Run(sources, orders: 20);

        Assert.True(faults.IsEmpty, string.Join('\n', faults.Sorted.Select(static it => $"content/{it.File}: {it.Reason}")));
    }

    [Theory]
    [InlineData("params", "MaxBusLevel", "Unheard\t1\nMaxBusLevel", "param_Unheard: nobody reads this")]
    [InlineData("params", @"(?<=specialPowerCost\s+)Prem", "Premqx", "unknown item: Premqx")]
    [InlineData("starsroad", @"(?<=\t)Coins", "Coinsqx", "unknown item: Coinsqx")]
    [InlineData("starsroad", @"Feature\.set_7", "Feature.set_7qx", "Feature.set_7qx has no row")]
    [InlineData("missions", @"(?<=\t)bg\w+", "bgqx", "no ground picture \"bgqx\"")]
    [InlineData("missions", @"(?<=\t)coins(?= \d)", "coinsqx", "unknown item: coinsqx")]
    [InlineData("waves", @"(?<=\t.*)z_naked\^\d+", "z_naked^-7", "^-7 has a number below zero")]
    [InlineData("waves", @"(?<=\t)\dz_naked", "-3z_naked", "-3z_naked has a number below zero")]
    [InlineData("features", @"(?<=\t)Set(?=\t)", "10", "there is no FeatureTypes \"10\"")]
    [InlineData("people", @"(?<=\nh_farmer\s+)\d+", "10", "h_naked has this number")]
    [InlineData("people", @"\[unit_\]", "[unit_]\tNoise\tIdleCount\nh_cop\t1\t-\nh_cop\t-\t1\n[unit_]", "unit_h_cop stands in line")]
    [InlineData("sodden", @"(?<=\nz_rotten\t+2\t)0\.\d+", "0", "it takes a critical blow")]
    [InlineData("boosts", @"(?<=\nh_builder\s+)\w+", "DoubleBulletClip", "never does anything")]
    [InlineData("synergies", @"(?<=DeckMin )\d", "6", "has only 3 people")]
    [InlineData("params", @"(?<=MaxStamina\s+)\d+", "many", "\"many\" is no whole number")]
    public void One_slip_is_one_fault(string table, string pattern, string slip, string reason)
    {
        var copy = Directory.CreateTempSubdirectory("tables");
        foreach (string folder in (string[])["config", "sets"])
        {
            foreach (string source in Directory.GetFiles(Path.Combine(Check.ContentFolder, folder)))
                File.Copy(source, Path.Combine(copy.CreateSubdirectory(folder).FullName, Path.GetFileName(source)));
        }
        string file = Path.Combine(copy.FullName, "config", table + ".tsv");
        File.WriteAllText(file, new Regex(pattern).Replace(File.ReadAllText(file), slip, count: 1));

        ConfigCheck.Run(new Sources(copy.FullName, faults));
        copy.Delete(recursive: true);

        var fault = Assert.Single(faults.Sorted);
        Assert.Equal($"config/{table}.tsv", fault.File);
        Assert.Contains(reason, fault.Reason);
    }
}
