using System.Text;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class OnlineConfigTests : SaveTest
{
    static int DefaultFuel => (int)JsonNode.Parse(Assets.ReadBytes(WebConfigLoader.DefaultConfigFile))!["param_MaxStamina"]!;

    readonly WebConfigABTest abTest = new();

    public OnlineConfigTests()
    {
        Assets.Load();
        SettingsFile.Set("online.config", "yes");
        SettingsFile.Set("online.texts", "yes");

        if (!Game.Instance.Exists())
            new SceneObject("game").Add<Game>();

        AWSManager.Instance.Init();
        Directory.CreateDirectory(PublishedFiles.Folder);
    }

    static byte[] Table(int fuel, int chance = 0)
    {
        var table = JsonNode.Parse(Assets.ReadBytes(WebConfigLoader.DefaultConfigFile))!;
        table["param_MaxStamina"] = fuel;
        table["param_WebConfigABTestChance"] = chance;
        return Encoding.UTF8.GetBytes(table.ToJsonString());
    }

    static void Publish(string name, byte[] content) => File.WriteAllBytes(Path.Combine(PublishedFiles.Folder, name), content);

    /// <summary>Applies the best available table, and returns its fuel tank size.</summary>
    int Load()
    {
        bool? isGood = null;
        new WebConfigLoader { ABTest = abTest, CanJoinABTest = true }.ApplyConfig((success, _) => isGood = success);
        Frames(30);
        Assert.True(isGood);
        return WebConfigParams.Instance.MaxStamina;
    }

    [Fact]
    public void A_published_table_is_used_until_there_is_a_valid_newer_one_or_the_setting_is_off()
    {
        Assert.Equal(DefaultFuel, Load());
        Publish("primarydata.json", Table(77));
        Assert.Equal(77, Load());

        // cut short, of the wrong type, empty, and with a value out of range
        foreach (byte[] broken in (byte[][])[Table(88)[..^999], [.. "[]"u8], [.. "{}"u8], Table(-5)])
        {
            Publish("primarydata.json", broken);
            Assert.Equal(77, Load());
        }

        SettingsFile.Set("online.config", "no");
        Assert.Equal(DefaultFuel, Load());
    }

    /// <param name="bytesLost">how much is missing from the variant, whose tank is 55; that of the standard table is 77</param>
    [Theory]
    [InlineData(0, 55)]
    [InlineData(999, 77)]
    public void A_player_keeps_his_variant_of_the_table_unless_it_is_damaged(int bytesLost, int fuel)
    {
        Publish("primarydata.json", Table(77, chance: 100));
        Publish($"{Game.ApplicationVersionShort}-small.cfg", WebConfigLoader.Scramble(Table(55))[..^bytesLost]);
        Assert.Equal(fuel, Load());
        // later, the service is gone, and the game uses its backup
        Directory.Delete(PublishedFiles.Folder, recursive: true);
        Assert.Equal((fuel, bytesLost == 0), (Load(), abTest.IsABTestingActive));
    }

    /// <summary>The name becomes part of a file path, and saves can't be trusted.</summary>
    [Theory]
    [InlineData("small", true)]
    [InlineData("/../../../small", false)]
    public void The_name_of_a_saved_variant_must_be_a_safe_file_name(string name, bool isActive)
    {
        var save = SaveGameJsonLoader.FromServerJsonObject(new JsonObject
        {
            ["WebConfigABTest.LastCheckedAppVersion"] = Game.ApplicationVersionShort,
            ["WebConfigABTest.Url"] = "https://files/small.cfg",
            ["WebConfigABTest.ConfigName"] = name,
        });
        abTest.OnLoad(save, save);
        Assert.Equal(isActive, abTest.IsABTestingActive);
    }

    [Fact]
    public void Newer_texts_are_applied_and_kept_and_broken_ones_change_nothing()
    {
        var texts = new LocalizationManager();
        texts.Init();

        var table = JsonNode.Parse(Assets.ReadBytes("texts/localization.json"))!;
        table["gui.btn.ok"]!["en"] = "Aye";
        byte[] newer = Encoding.UTF8.GetBytes(table.ToJsonString());

        // a text that the game doesn't have, and that the next table lacks again
        table["test"] = new JsonObject { ["en"] = "Test" };
        byte[] withExtraText = Encoding.UTF8.GetBytes(table.ToJsonString());
        table.AsObject().Remove("test");

        // the game has no values for these placeholders, so this table is broken, too
        table["alert.dataFolder"]!["en"] = "{0} and {1}";

        List<bool> results = [];
        byte[] withExtraPlaceholders = Encoding.UTF8.GetBytes(table.ToJsonString());
        foreach (byte[] published in (byte[][])[withExtraText, newer, newer[..^999], [.. "{}"u8], withExtraPlaceholders])
        {
            Publish("localization.json", published);
            texts.DownloadAndApplyNewL10n(forProduction: false, force: true, (isGood, _) => results.Add(isGood));
            Frames(10);
            Assert.Equal("Aye", texts.Get("gui.btn.ok"));
        }

        Assert.Equal([true, true, false, false, false], results);
        texts.LoadLanguage(texts.CurrentLanguage, LocalizationManager.AssetLocation.PreferCache);
        Assert.Equal("Aye", texts.Get("gui.btn.ok"));
        Assert.Equal("a.gz", LocalizationManager.GetShortUrlFromFullUrl("https://files/a.gz?from=a/b"));
    }
}
