using System.Text.RegularExpressions;
using Skelmoor.Bake;
using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>
/// Checks the game's own content, both unchanged and with one mistake added. Patterns contain no numbers that balancing may change.
/// </summary>
public sealed class ContentCheckTests : EngineTest
{
    static readonly Lazy<string[]> ownFaults = new(() =>
    {
        var sources = Check.CheckWithoutPictures(new Sources(Check.ContentFolder, new Faults()), orderCount: 20);
        return [.. sources.Faults.Sorted.Select(it => $"content/{it.File}: {it.Reason}")];
    });

    readonly Faults faults = new();

    /// <summary>Whether the content itself has no faults. If it has any, one test reports them, and the other tests do nothing.</summary>
    static bool IsContentGood => ownFaults.Value.Length == 0;

    public ContentCheckTests() => Assets.Load();

    [Fact]
    public void The_content_has_no_fault() => Assert.True(IsContentGood, string.Join('\n', ownFaults.Value));

    /// <summary>Features of the stars road can't be unlocked without it.</summary>
    [Fact]
    public void Unreachable_content_is_reported()
    {
        var sources = new Sources(Check.ContentFolder, faults);
        var table = ConfigCheck.LoadIntoGame(new ConfigFolder(sources));
        StarsManager.Instance.ClearLoadedItems();
        ReachCheck.Run(table);
        Assert.Contains(table.Report.Faults, fault => fault is { Key: "Feature_3" } && fault.Reason.Contains("never opens"));
    }

    /// <summary>The pattern finds a place in the table, and the mistake replaces it.</summary>
    [Theory]
    [InlineData("params", "MaxBusLevel", "Unheard\t1\nMaxBusLevel", "param_Unheard: unknown key")]
    [InlineData("params", @"(?<=specialPowerCost\s+)Prem", "Premqx", "unknown item: Premqx")]
    [InlineData("starsroad", @"(?<=\t)Coins", "Coinsqx", "unknown item: Coinsqx")]
    [InlineData("starsroad", @"Feature\.set_7", "Feature.set_7qx", "unknown feature Feature.set_7qx")]
    [InlineData("missions", @"(?<=\t)bg\w+", "bgqx", "no ground picture \"bgqx\"")]
    [InlineData("missions", @"(?<=\t)coins(?= \d)", "coinsqx", "unknown item: coinsqx")]
    [InlineData("waves", @"(?<=\t.*)z_naked\^\d+", "z_naked^-7", "^-7 has a negative number")]
    [InlineData("waves", @"(?<=\t)\d*z_naked", "-3z_naked", "-3z_naked has a negative number")]
    [InlineData("features", @"(?<=\t)Set(?=\t)", "10", "there is no FeatureTypes \"10\"")]
    [InlineData("people", @"(\nh_naked\s+(\d+)\b(.*\n)+?h_farmer\s+)\d+", "$1$2", "same number as h_naked")]
    [InlineData("people", @"\[unit_\]", "[unit_]\tNoise\tIdleCount\nh_cop\t1\t-\nh_cop\t-\t1\n[unit_]", "duplicate row unit_h_cop")]
    [InlineData("enemies", @"(?<=\nz_rotten\t+\d+\t)0\.\d+", "0", "only critical blows")]
    [InlineData("boosts", @"(?<=\nh_builder\s+)\w+", "DoubleBulletClip", "DoubleBulletClip has no effect")]
    [InlineData("boosts", @"\nh_guard.*", "", "nobody can learn this power")]
    [InlineData("synergies", @"(?<=DeckMin )\d", "6", "has only")]
    [InlineData("synergies", "; h_cop#2", "", "only 1 of these people can be obtained all year")]
    [InlineData("params", @"(?<=MaxStamina\s+)\d+", "many", "\"many\" is not a valid whole number")]
    [InlineData("products", @"(?<=Prem )\d+(?=\t)", "-$&", "has a negative number")]
    [InlineData("products", @"(?<=\nCoinPack\t)2", "1", "duplicate product: CoinPack 1")]
    [InlineData("items", @"(?<=\nbread\s+CommonItem(\s+\d+){2}\s+)\d+", "$&0", "0 should be 1 to")]
    [InlineData("ranks", @"(?<=\n\d{3})\d(?=\t)", "", "should be")]
    [InlineData("leagues", @"\nlegbox.*\n$", "\n", "expected 10 leagues")]
    [InlineData("roulette", @"(?<=\nlegbox.*\t)\d+", "1$&", "instead of 100")]
    [InlineData("waves", @"(?<=\n\d+\t.*z_naked\^)\d+", "99", "exceeds the maximum level")]
    [InlineData("offers", @"(?<=bundle_duration\s+)(?=\d)", "-", "should be 00:01:00 to")]
    [InlineData("params", @"h_naked#\d", "h_naked#7", "no product sells h_naked#7")]
    [InlineData("params", @"(?<=ValuePacksMinRank\s+)\d+", "88", "88 should be 1 to")]
    [InlineData("synergies", @"(?<=DamageMultiplier )\d\.\d+", "1,15", "value: 1,15")]
    [InlineData("synergies", @"(?<=TriggerChance )0\.\d+", "15", "15 should be 0 to 1")]
    [InlineData("synergies", @"(?<=RageAmount \d+; )TriggerChance", "TrigerChance", "unknown key TrigerChance")]
    [InlineData("boosts", @"\|OnHitRow", "|OnHitRwo", "takes 3 words", "BoostRangeOnHitRow has no row")]
    [InlineData("boosts", @"(?<=WeaponPush\|Set\|)\d+", "$&|OnHitRow", "OnHitRow never triggers ModifyStat")]
    [InlineData("boosts", @"(?<=AntiRangeResist\|)Set", "None", "a power must change something", "BulletArmorPenetration has no row")]
    [InlineData("synergies", "SynergyContinuousEffect", "SynergyContinousEffect", "invalid ClassName")]
    [InlineData("synergies", "item_barrel", "None", "value: None")]
    [InlineData("boosts", @"(?<=\nEnhancedTeam\s+\S+\s+)\d+", "0", "0 should be 1 to 600")]
    [InlineData("seller", @"stamina \d+(?=\s)", "unit h_cop", "no price for h_cop")]
    [InlineData("products", @"(?<=CoinPack\t2\t)Prem \d+", "unit h_cop", "isn't an amount of one currency")]
    [InlineData("products", @"(?<=\nCoinPack.*\t)Coins", "Prem", "a CoinPack must contain Coins")]
    [InlineData("starsroad", @"Coins \d+(?=\s)", "unit h_builder", "the stars road gives h_builder twice")]
    [InlineData("bus", @"\tTube1", "\tStep1", "duplicate slot Step1", "no level unlocks the slot Tube1")]
    [InlineData("roulette", @"(\n(Coins \d+)\t(.*\n)+?)Coins \d+", "$1$2", "duplicate reward")]
    [InlineData("quests", @"(?<=TakeStars\s+)\d+", "4000", "4000 should be 1 to 30")]
    [InlineData("events-rage", @"(?<=grenadeCost\s+)\d+", "400", "400 should be 0 to")]
    [InlineData("waves", @"(?<=\n103\s+)[^\t]+", "7", "this wave has no units")]
    [InlineData("features", @"Feature\.quest_7\b", "Feature.quest_77", "Feature.quest_77 unlocks nothing", "there is no Feature.quest_7")]
    [InlineData("battleparams", @"(?<=banditTruckMissionId\s+)\d+", "550", "there is no mission 550")]
    [InlineData("bus", @"(?<=Coins \d+)(?=\s+Shield5)", "0", "0 is far from the numbers above and below it")]
    [InlineData("params", @"(?<=staminaMinutesToGain\s+)\d+", "33", "33 should be 0.1 to")]
    [InlineData("events-cornfarm", @"(?<=maxAttemptTime\s+)\S+", "00:05", "\"00:05\" has no seconds")]
    [InlineData("skylines", "town-near", "town-far", "shows town-far already")]
    [InlineData("battleparams", @"(?<=waterGainSpeedPer10Seconds\s+)\d+", "0", "0 should be 1 to 100")]
    [InlineData("params", @"(?<=ForceUpdateGame\s+)false", "true", "no player could start the game")]
    [InlineData("specials", @"(?<=minigun\s+)\d+", "0", "0 should be 0.1 to 600")]
    [InlineData("boosts", @"(?<=Shield\|Set\|)\d+", "-$&", "players pay for this, but it doesn't improve Shield")]
    [InlineData("waves", @"(?<=\t\d+ \d*)z_naked", "h_naked", "h_naked is not an enemy")]
    [InlineData("waves", @"(?<=\n102(\t+[^\t]+){2}\t+)\d+ ", "", "it should begin with a pause")]
    [InlineData("waves", @"(?<=\t)\d+ (?=\d*z_naked)", "$&$&", "no units between the pauses")]
    [InlineData("waves", @"(?<=\n102\s+)[^\t]+", "-", "startWave is missing")]
    [InlineData("items", @"(?<=\nbread\s+CommonItem\s+\d+\s+)\d+", "0", "0 should be 1 to 1000")]
    [InlineData("missions", @"item_bread \d+;item_brush \d+", "\"\"", "a win gives no items in this mission")]
    [InlineData("missions", @"(?<=\n102\t+\d+\t+\d+) \d+", "", "it takes two amounts")]
    [InlineData("missions", @"(?<=coins( \d+){3};)stamina", "coins", "duplicate coins")]
    [InlineData("missions", @"(?<=Van\([^)]*;\d*)z_naked", "h_naked", "h_naked is not an enemy")]
    [InlineData("missions", @"(?<=Van\()\d+", "left", "is not a valid position and crew of a vehicle")]
    [InlineData("missions", @"(?<=Van\(item_\w+ )\d+", "two", "is not a valid name and reward")]
    [InlineData("products", @"(?<=\nSafe\s+1\s+)Prem \d+", "Prem 901", "the price differs from safeCost")]
    [InlineData("sets", @"(?<=\n1\s+\d+\s+)false", "true", "there is no cutscene for this set")]
    [InlineData("tips", "mission808", "mission880", "there is no mission880")]
    [InlineData("tips", @"(?<=entry\s+)\d+", "420", "there is no mission 420")]
    [InlineData("starsroad", @"(?<=\t)Coins \d+", "$&;Prem 5", "a milestone shows one thing")]
    [InlineData("events-wallmart", @"(?<=finalWave\s+).*", "4z_naked^20", "a looping wave needs a pause")]
    [InlineData("specials", @"\nminigun.*", "", "special_minigun")]
    [InlineData("levels", @"(?<=item_turret\](.*\n)+?)Damage.*", "", "the card shows Damage")]
    [InlineData("params", @"\nMaxBusLevel", "\n\"\t5\nMaxBusLevel", "unknown key")]
    [InlineData("leagues", @"(?<=\nlegbox \d+;.*\tCoins \d+\t+)\d+", "0", "this is the only 0 among the numbers above and below it")]
    public void Each_mistake_in_a_row_is_reported_once(string table, string pattern, string mistake, params string[] reasons)
    {
        if (!IsContentGood)
            return;

        string file = $"config/{table}.tsv";
        CheckCopy(file, text => Changed(text, pattern, mistake), ["config", "sets"], sources => ConfigCheck.Run(sources));

        Assert.All(faults.Sorted, fault => Assert.Equal(file, fault.File));
        Assert.Equal(reasons.Length, faults.Sorted.Count());
        Assert.All(reasons, reason => Assert.Contains(faults.Sorted, fault => fault.Reason.Contains(reason)));
    }

    /// <summary>A mistake of null removes the file.</summary>
    [Theory]
    [InlineData("services/arenadecks.txt", @"h_\w+", "h_weldr", "unknown person \"h_weldr\"")]
    [InlineData("services/strength.txt", @"(?<=\t| )\d\.\d+", "1,258", "\"1,258\" isn't a number between 0 and 100")]
    [InlineData("services/topdecks.txt", @"(?<=\n1 \d+ )\d", "4", "4 stars should be 1 to 3")]
    [InlineData("services/nicknames.txt", @"(\n(\w.*)\n)\w.*", "$1$2", "duplicate name")]
    [InlineData("version/app-version.txt", @"\.\d$", "", "isn't three single digits")]
    [InlineData("version/build-number.txt", @"-\d\d-", "-13-", "isn't a date")]
    [InlineData("version/build-number.txt", "(?s).+", "", "expected two lines")]
    [InlineData("settings.ini", "hoursAhead = 0", "hoursAhead = 48", "the default is \"0\"")]
    [InlineData("sounds/soundBells.txt", "", null, "this file is missing, but the game plays it")]
    [InlineData("music/menu_ost.tune", "", null, "this file is missing, but the game plays it")]
    [InlineData("config/weapons.tsv", "", null, "this file is missing, but config/")]
    [InlineData("texts/en/player.txt", @"gui\.settingsmenu\.title", "gui.settingsmenu.titel",
        "gui.settingsmenu.title is missing, but the game shows it")]
    [InlineData("texts/en/people.txt", @"(?<=unit\.h_cop = \w)", "\0", "not in UTF-8")]
    [InlineData("texts/en/people.txt", @"(unit\.h_naked = (.+)\n(.*\n)*?unit\.h_farmer = ).+", "$1$2", "also used by unit.h_naked")]
    [InlineData("services/topdecks.txt", @"(?<=\n)(1 .*\n)+", "", "no top decks for mission 1:")]
    [InlineData("services/arenadecks.txt", @"(?s).+", "", "this file is empty")]
    [InlineData("migration/packs.txt", ".+", "", "this file is empty")]
    [InlineData("news/news.json", @"(?<=""Date"": "")\d+", "2062", "it is dated 2062-")]
    public void Each_mistake_in_any_other_source_is_reported_once(string file, string pattern, string? mistake, string reason)
    {
        if (!IsContentGood)
            return;

        ConfigCheck.LoadIntoGame(new ConfigFolder(new Sources(Check.ContentFolder, new Faults())));

        CheckCopy(file, text => mistake == null ? null : Changed(text, pattern, mistake),
            ["config", "services", "version", "migration", "sounds", "music", "news", "texts/en"], sources =>
        {
            SettingsCheck.Run(sources);
            ServicesCheck.Run(sources);
            StartFilesCheck.Run(sources);
            NewsCheck.Run(sources);
            TableCheck.Run(sources);

            var texts = new Translations(sources);
            CodeCheck.Run(sources, texts);
            DisplayNameCheck.Run(sources, texts);
        });

        var fault = Assert.Single(faults.Sorted);
        Assert.Equal(file, fault.File);
        Assert.Contains(reason, fault.Reason);
    }

    [Fact]
    public void A_skin_needs_its_own_name()
    {
        if (!IsContentGood)
            return;

        CheckCopy("texts/en/people.txt", text => Changed(text, @"\nunit\.h_cop#2 = .*", ""), ["config", "texts/en"],
            sources => DisplayNameCheck.Run(sources, new Translations(sources)));

        Assert.Contains("there is no text unit.h_cop#2", Assert.Single(faults.Sorted).Reason);
    }

    /// <summary>Also fails if a text of the game itself disappears too early.</summary>
    [Fact]
    public void Only_a_lengthened_text_disappears_before_it_can_be_read()
    {
        FreshStart.LoadConfig();
        string[] languages = [.. Translations.LanguageCodes];
        CheckCopy("texts/de/driver.txt", text => Changed(text, @"(?<=\nballoon\.tutorial_3\.1 = )", "Das kann noch dauern. "),
            [.. languages.Select(code => $"texts/{code}")], sources => ReadingCheck.Run(new Translations(sources), languages));

        string report = string.Join('\n', faults.Sorted);
        Assert.Matches(@"^\(texts/de/driver\.txt, .*balloon\.tutorial_3\.1: disappears before it can be read.*$", report);
    }

    static string Changed(string text, string pattern, string mistake)
    {
        string changed = new Regex(pattern).Replace(text, mistake, count: 1);
        Assert.True(text != changed, $"Nothing matches {pattern}, so the test needs another place for its mistake.");
        return changed;
    }

    void CheckCopy(string changed, Func<string, string?> change, string[] folders, Action<Sources> check)
    {
        var copy = Directory.CreateTempSubdirectory("content");
        var files = folders.SelectMany(folder => Directory.GetFiles(Path.Combine(Check.ContentFolder, folder)),
            (folder, file) => $"{folder}/{Path.GetFileName(file)}");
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
