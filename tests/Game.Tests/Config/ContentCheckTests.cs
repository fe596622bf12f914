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
    [InlineData("ranks", @"(?<=\n)1260", "126", "126 should be 901 to")]
    [InlineData("leagues", @"\nlegbox.*Prem 300", "", "there are 9 leagues where 10 should be")]
    [InlineData("roulette", @"(?<=Coins 1500\s+)2", "3", "all weights together are 101 and not 100")]
    [InlineData("waves", @"2z_naked\^5", "2z_naked^44", "beyond the highest level")]
    [InlineData("offers", @"(?<=bundle_duration\s+)1", "-1", "-1.00:00:00 should be 00:01:00 to")]
    [InlineData("params", @"h_naked#1", "h_naked#7", "nobody sells h_naked#7")]
    [InlineData("params", @"(?<=ValuePacksMinRank\s+)4", "88", "88 should be 1 to 30")]
    [InlineData("synergies", @"DamageMultiplier 1\.15", "DamageMultiplier 1,15", "value: 1,15")]
    [InlineData("synergies", @"TriggerChance 0\.15", "TriggerChance 15", "15 should be 0 to 1")]
    [InlineData("synergies", "RageAmount 5; TriggerChance", "RageAmount 5; TrigerChance", "has no use for TrigerChance")]
    [InlineData("boosts", @"\|OnHitRow", "|OnHitRwo", "takes 3 words", "BoostRangeOnHitRow has no row")]
    [InlineData("boosts", @"(?<=EnhancedTeam\s+0\.3\s+)30", "0", "0 should be 1 to 600")]
    [InlineData("seller", @"stamina 15(?=\s)", "unit h_cop", "no price for h_cop")]
    [InlineData("products", @"(?<=CoinPack\t2\t)Prem 200", "unit h_cop", "isn't an amount of one currency")]
    [InlineData("products", "Coins 650", "Prem 650", "a CoinPack holds Coins")]
    [InlineData("starsroad", @"Coins 60(?=\s)", "unit h_builder", "the road gives h_builder twice")]
    [InlineData("bus", @"\tTube1", "\tStep1", "Step1 is open already", "no level opens the slot Tube1")]
    [InlineData("roulette", @"Coins 400\t", "Coins 150\t", "this reward has a row already")]
    [InlineData("quests", @"(?<=TakeStars\s+)4", "4000", "4000 should be 1 to 30")]
    [InlineData("events-rage", @"(?<=grenadeCost\s+)4", "400", "400 should be 0 to 20")]
    [InlineData("waves", @"(?<=\n103\s+)2z_naked\^7", "7", "nobody comes in this wave")]
    [InlineData("features", @"Feature\.quest_7\b", "Feature.quest_77", "nothing asks for Feature.quest_77", "there is no Feature.quest_7")]
    [InlineData("battleparams", @"(?<=banditTruckMissionId\s+)505", "550", "there is no mission 550")]
    [InlineData("bus", @"Coins 505\b", "Coins 5050", "5050 is far from the numbers above and below it")]
    [InlineData("params", @"(?<=staminaMinutesToGain\s+)3", "33", "33 should be 0.1 to 12")]
    [InlineData("events-cornfarm", "00:05:00", "00:50", "\"00:50\" lacks its seconds")]
    [InlineData("skylines", "town-near", "town-far", "another layer of 102 shows town-far already")]
    [InlineData("battleparams", @"(?<=waterGainSpeedPer10Seconds\s+)16", "0", "0 should be 1 to 100")]
    [InlineData("params", @"(?<=ForceUpdateGame\s+)false", "true", "nobody could play")]
    [InlineData("specials", @"(?<=minigun\s+)13", "0", "0 should be 0.1 to 600")]
    [InlineData("boosts", @"(?<=Shield\|Set\|)40", "-40", "players pay for this, and Shield gets no better by it")]
    [InlineData("waves", @"(?<=\t4 )5z_naked\^1", "5h_naked^1", "h_naked is no enemy")]
    [InlineData("waves", @"(?<=\t)4 (?=5z_naked)", "", "it should begin with a pause")]
    [InlineData("waves", @"(?<=\t4 )(?=5z_naked)", "4 ", "nobody comes between the pauses 4 and 4")]
    [InlineData("waves", @"(?<=\n102\s+)2z_naked", "-", "nobody stands in the road before it")]
    [InlineData("items", @"(?<=\nbread\s+CommonItem\s+1\s+)18", "0", "0 should be 1 to 1000")]
    [InlineData("missions", "item_bread 100;item_brush 100", "\"\"", "a win brings no item in this mission")]
    [InlineData("missions", @"40 15(?=\t)", "40", "it takes two amounts")]
    [InlineData("missions", @"(?<=coins 3 3 50;)stamina", "coins", "coins stands there twice")]
    [InlineData("missions", @"(?<=Van\(70 98;2)z_naked", "h_naked", "h_naked is no enemy")]
    [InlineData("products", @"(?<=Safe\s+1\s+)Prem 800", "Prem 900", "the safe has another price in safeCost, Prem 800")]
    [InlineData("sets", @"(?<=\n1\s+1\s+)false", "true", "there is no cutscene for this set")]
    [InlineData("tips", "mission808", "mission880", "there is no mission880")]
    [InlineData("tips", @"(?<=entry\s+)402", "420", "there is no mission 420")]
    [InlineData("starsroad", @"(?<=\t)Coins 60", "Coins 60;Prem 5", "a milestone shows one thing")]
    [InlineData("events-wallmart", @"(?<=finalWave\s+).*", "4z_naked^20", "it needs a pause")]
    [InlineData("specials", @"\nminigun.*", "", "special_minigun")]
    [InlineData("levels", @"(?<=item_turret\](.*\n)+?)Damage.*", "", "its card says Damage")]
    [InlineData("params", @"\nMaxBusLevel", "\n\"\t5\nMaxBusLevel", "nobody reads this")]
    [InlineData("leagues", @"(?<=Coins 80\s+)20", "0", "this is the only 0 among the numbers above and below it")]
    public void Each_mistake_in_a_row_is_reported_once(string table, string pattern, string slip, params string[] reasons)
    {
        string file = $"config/{table}.tsv";
        CheckCopy(file, text => Changed(text, pattern, slip), ["config", "sets"], sources => ConfigCheck.Run(sources));

        Assert.All(faults.Sorted, fault => Assert.Equal(file, fault.File));
        Assert.Equal(reasons.Length, faults.Sorted.Count());
        Assert.All(reasons, reason => Assert.Contains(faults.Sorted, fault => fault.Reason.Contains(reason)));
    }

    /// <summary>Nothing in the place of the slip takes the file away.</summary>
    [Theory]
    [InlineData("services/arenadecks.txt", "h_welder", "h_weldr", "nobody is called \"h_weldr\"")]
    [InlineData("services/strength.txt", @"(?<=\t| )\d\.\d+", "1,258", "\"1,258\" is no number between 0 and 100")]
    [InlineData("services/topdecks.txt", @"(?<=\n)1 1 3", "1 1 4", "nobody can have 4 stars there")]
    [InlineData("services/nicknames.txt", "After You", "Agnes Rigg", "Agnes Rigg stands there twice")]
    [InlineData("version/app-version.txt", @"\.\d$", "", "isn't three single digits")]
    [InlineData("version/build-number.txt", @"-\d\d-", "-13-", "is no date")]
    [InlineData("version/build-number.txt", "(?s).+", "", "it takes two lines")]
    [InlineData("settings.ini", "hoursAhead = 0", "hoursAhead = 48", "the game comes with \"0\"")]
    [InlineData("sounds/soundBells.txt", "", null, "this file is missing, and the game plays it")]
    [InlineData("music/menu_ost.tune", "", null, "this file is missing, and the game plays it")]
    [InlineData("config/weapons.tsv", "", null, "this file is missing, and config/")]
    [InlineData("texts/en/player.txt", @"gui\.settingsmenu\.title", "gui.settingsmenu.titel",
        "gui.settingsmenu.title is missing, and the game shows it")]
    [InlineData("texts/en/people.txt", "unit.h_cop = Constable", "unit.h_cop = Con\0stable", "isn't written in UTF-8")]
    [InlineData("texts/en/people.txt", "unit.h_farmer = Shepherd",
        "unit.h_farmer = Constable", "unit.h_farmer is called \"Constable\" too")]
    [InlineData("services/topdecks.txt", @"(?<=\n)1 1 3.*\n", "", "no top decks for mission 1:")]
    [InlineData("services/arenadecks.txt", @"(?s).+", "", "nobody stands in this file")]
    [InlineData("migration/packs.txt", ".+", "", "this file is empty")]
    [InlineData("news/news.json", "2026-11", "2062-11", "it is dated 2062-11-02")]
    public void Every_source_is_held_against_the_game(string file, string pattern, string? slip, string reason)
    {
        ConfigCheck.Apply(new ConfigFolder(new Sources(Check.ContentFolder, new Faults())));
        CheckCopy(file, text => slip == null ? null : Changed(text, pattern, slip),
            ["config", "services", "version", "migration", "sounds", "music", "news", "texts/en"], static sources =>
        {
            SettingsCheck.Run(sources);
            ServicesCheck.Run(sources);
            VersionCheck.Run(sources);
            NewsCheck.Run(sources);
            TableCheck.Run(sources);
            var texts = new Translations(sources);
            CodeCheck.Run(sources, texts);
            WordsCheck.Run(sources, texts);
        });
        var fault = Assert.Single(faults.Sorted);
        Assert.Equal(file, fault.File);
        Assert.Contains(reason, fault.Reason);
    }

    static string Changed(string text, string pattern, string slip)
    {
        string changed = new Regex(pattern).Replace(text, slip, count: 1);
        Assert.NotEqual(text, changed);
        return changed;
    }

    void CheckCopy(string changed, Func<string, string?> change, string[] folders, Action<Sources> check)
    {
        var copy = Directory.CreateTempSubdirectory("content");
        var files = folders.SelectMany(static folder => Directory.GetFiles(Path.Combine(Check.ContentFolder, folder)),
            static (folder, file) => $"{folder}/{Path.GetFileName(file)}");
        foreach (string file in files.Append("settings.ini"))
        {
            string source = Path.Combine(Check.ContentFolder, file), target = Path.Combine(copy.FullName, file);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            if (file != changed)
                File.Copy(source, target);
            else if (change(File.ReadAllText(source)) is { } text)
                File.WriteAllText(target, text);
        }
        check(new Sources(copy.FullName, faults));
        copy.Delete(recursive: true);
    }
}
