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

    /// <summary>Here the stars road leads nowhere.</summary>
    [Fact]
    public void Unreachable_content_is_reported()
    {
        var sources = new Sources(Check.ContentFolder, faults);
        var table = ConfigCheck.Apply(new ConfigFolder(sources));
        StarsManager.Instance.ClearLoadedItems();
        ReachCheck.Run(table);
        Assert.Contains(table.Report.Faults, static fault => fault is { Key: "Feature_3" } && fault.Reason.Contains("never opens"));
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
    [InlineData("enemies", @"(?<=\nz_rotten\t+2\t)0\.\d+", "0", "it takes a critical blow")]
    [InlineData("boosts", @"(?<=\nh_builder\s+)\w+", "DoubleBulletClip", "never does anything")]
    [InlineData("synergies", @"(?<=DeckMin )\d", "6", "has only 3 people")]
    [InlineData("params", @"(?<=MaxStamina\s+)\d+", "many", "\"many\" is no whole number")]
    [InlineData("products", @"Prem 50(?=\t)", "Prem -50", "-50 has a number below zero")]
    [InlineData("products", @"(?<=\nCoinPack\t)2", "1", "there is a CoinPack 1 already")]
    [InlineData("items", @"(?<=\nbread\s+CommonItem\s+1\s+18\s+)8", "80", "80 should be 1 to 60")]
    [InlineData("ranks", @"(?<=\n)1380", "138", "138 should be 981 to")]
    [InlineData("leagues", @"\nlegbox.*Prem 300", "", "there are 9 leagues where 10 should be")]
    [InlineData("roulette", @"(?<=Coins 150\s+)16", "17", "all weights together are 101 and not 100")]
    [InlineData("waves", @"2z_naked\^5", "2z_naked^44", "beyond the highest level")]
    [InlineData("offers", @"(?<=bundle_duration\s+)1", "-1", "-1.00:00:00 should be 00:01:00 to")]
    [InlineData("params", @"h_naked#1", "h_naked#7", "nobody sells h_naked#7")]
    [InlineData("params", @"(?<=ValuePacksMinRank\s+)4", "88", "88 should be 1 to 30")]
    public void Each_mistake_in_a_row_is_reported_once(string table, string pattern, string slip, string reason)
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
