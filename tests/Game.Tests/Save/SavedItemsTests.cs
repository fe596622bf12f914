using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class SavedItemsTests : SaveTest
{
    static readonly DateTime noon = new(2026, 3, 29, 12, 0, 0, 1);

    /// <summary>Writes the items into a file and returns what is read from it.</summary>
    static SaveGameJsonLoader SaveAndLoad(SaveGameJsonSaver saver)
    {
        saver.SaveToStorage();
        var loader = new SaveGameJsonLoader(SaveGameJsonSaver.Version, SaveGameJsonSaver.Filename);
        Assert.True(loader.LoadFromStorage());
        return loader;
    }

    /// <summary>Saved games and servers know units by their numbers, and a name that is added in the middle of a group moves all after it.</summary>
    [Fact]
    public void Units_keep_their_numbers()
    {
        CreatureType[] lastOfGroups = [h_carlos, h_chopper, h_welder, h_sniper, h_turbogirl, item_red_barrel, item_turret, z_crank, b_biker, b_bill, h_glenn1];
        Assert.Equal([5, 8, 12, 30, 41, 104, 109, 263, 306, 402, 504], lastOfGroups.Select(it => (int)it));
    }

    [Fact]
    public void Items_of_every_type_are_loaded_as_they_were_saved()
    {
        var saver = new SaveGameJsonSaver();
        var tree = new JsonObject { ["list"] = new JsonArray(1, "two", null) };
        saver.SaveItem("int", int.MinValue);
        saver.SaveItem("utc", DateTime.SpecifyKind(noon, DateTimeKind.Utc));
        saver.SaveItem("local", DateTime.SpecifyKind(noon, DateTimeKind.Local));
        saver.SaveItem("span", TimeSpan.FromTicks(-1));
        saver.SaveItem("float", 0.1f);
        saver.SaveItem("no number", float.NaN);
        saver.SaveItem("bool", true);
        saver.SaveItem("long", long.MinValue);
        saver.SaveItem("ulong", ulong.MaxValue);
        saver.SaveItem("text", "Ж\"\n");
        saver.SaveItem("no text", (string?)null);
        saver.SaveItem("tree", tree);
        saver.SaveItem("array", tree["list"]!.AsArray());
        saver.SaveItem("no array", (JsonArray?)null);

        var loader = SaveAndLoad(saver);
        Assert.Equal(int.MinValue, loader.LoadItem("int", 0));

        var utc = loader.LoadItem("utc", DateTime.MinValue);
        Assert.Equal((noon.Ticks, DateTimeKind.Utc), (utc.Ticks, utc.Kind));

        var local = loader.LoadItem("local", DateTime.MinValue);
        Assert.Equal((noon.Ticks, DateTimeKind.Local), (local.Ticks, local.Kind));
        Assert.Equal(TimeSpan.FromTicks(-1), loader.LoadItem("span", TimeSpan.Zero));
        Assert.Equal(0.1f, loader.LoadItem("float", 0f));
        Assert.Equal(float.NaN, loader.LoadItem("no number", 0f));
        Assert.True(loader.LoadItem("bool", false));
        Assert.Equal(long.MinValue, loader.LoadItem("long", 0L));
        Assert.Equal(ulong.MaxValue, loader.LoadItem("ulong", 0UL));
        Assert.Equal("Ж\"\n", loader.LoadItem("text", ""));
        Assert.Null(loader.LoadItem("no text", "default"));
        Assert.True(JsonNode.DeepEquals(tree, loader.LoadItem("tree", (JsonObject?)null)));
        Assert.Equal(3, loader.LoadItem("array", (JsonArray?)null)!.Count);
        Assert.Null(loader.LoadItem("no array", new JsonArray()));
    }

    [Fact]
    public void An_item_that_is_missing_or_of_another_type_loads_as_its_default()
    {
        var loader = SaveGameJsonLoader.FromServerJsonObject(new JsonObject
        {
            ["tree"] = new JsonObject(),
            ["large"] = 1e15, // too large for an int
            ["nothing"] = null,
        });

        foreach (string name in new[] { "missing", "tree", "large", "nothing" })
        {
            Assert.False(loader.LoadItem(name, out int number, 7));
            Assert.Equal(7, number);
            Assert.True(loader.LoadItem(name, true));
        }

        Assert.Equal("default", loader.LoadItem("tree", "default"));
        Assert.False(loader.LoadItem("tree", out JsonArray? _, null));
        Assert.Equal(noon, loader.LoadItem("tree", noon));
    }

    /// <summary>Earlier versions saved the places of opened tiles with the minus sign of the player's language.</summary>
    [Theory]
    [InlineData("\u2212", "Swedish")]
    [InlineData("\u061c-", "Arabic")]
    [InlineData("\u200e-\u200e", "Pashto")]
    [InlineData("-", "English")]
    public void Localised_minus_signs_are_read(string minus, string language)
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("tiles", $"{minus}1:{minus}12 3:{minus}4");
        saver.SaveItem("name", $"Ada {minus} {language}");

        string record = CognitoUtils.ConvertJsonToRecordValue(saver.JsonObject, isProduction: true);
        foreach (var loader in (SaveGameJsonLoader[])
            [SaveAndLoad(saver), SaveGameJsonLoader.FromServerJsonObject(CognitoUtils.GetJObject(record, isProduction: true))])
        {
            Assert.Equal("-1:-12 3:-4", loader.LoadItem("tiles", ""));
            Assert.Equal($"Ada {minus} {language}", loader.LoadItem("name", ""));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(257)]
    [InlineData(1030)]
    public void Encrypted_bytes_of_any_length_can_be_decrypted(int length)
    {
        byte[] plain = [.. Enumerable.Range(0, length).Select(i => (byte)(i * 31))];
        var buffer = new MemoryStream();
        var writer = new CryptStream(buffer, CryptMode.Crypt, 0xFEDC0102);
        writer.Write(plain.AsSpan(0, length / 3));
        writer.Write(plain.AsSpan(length / 3));

        buffer.Position = 0;
        byte[] decryptedBytes = new byte[length];
        var reader = new CryptStream(buffer, CryptMode.Decrypt, 0xFEDC0102);
        reader.ReadExactly(decryptedBytes, 0, length / 2);
        reader.ReadExactly(decryptedBytes, length / 2, length - length / 2);
        Assert.Equal(plain, decryptedBytes);
        Assert.Equal(0, reader.Read(decryptedBytes, 0, length));
    }

    /// <summary>Players' existing files must stay readable.</summary>
    [Fact]
    public void The_encryption_of_saved_games_never_changes()
    {
        var buffer = new MemoryStream();
        new CryptStream(buffer, CryptMode.Crypt, 0x04030201).Write([10, 10, 10, 10, 10]);
        Assert.Equal([0x64, 0x64, 0x64, 0x6C, 0x68], buffer.ToArray());
    }

    [Fact]
    public void A_text_can_be_decrypted_only_with_its_own_key()
    {
        Assert.Equal("", CryptUtils.DecryptString(CryptUtils.EncryptString("", 5), 5));
        Assert.Throws<InvalidDataException>(() => CryptUtils.DecryptString(CryptUtils.EncryptString("coins", 5), 6));
    }

    [Fact]
    public void A_small_file_that_unpacks_to_a_huge_text_is_refused()
    {
        string packed = CryptUtils.EncryptString(new string(' ', 40_000_000), 5);
        Assert.Throws<InvalidDataException>(() => CryptUtils.DecryptString(packed, 5));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_profile_can_be_read_back_from_its_record_and_a_damaged_record_is_refused(bool isProduction)
    {
        string record = CognitoUtils.ConvertJsonToRecordValue(new JsonObject { ["Coins"] = 5 }, isProduction);
        Assert.Equal("""{"Coins":5}""", CognitoUtils.GetJObject(record, isProduction).ToJsonString());
        Assert.Equal(!isProduction, record.Contains("Coins"));
        Assert.Empty(CognitoUtils.GetJObject(null, isProduction));

        var error = Assert.Throws<InvalidOperationException>(() => CognitoUtils.GetJObject(record[..^3], isProduction));
        Assert.StartsWith("Save data is ", error.Message);
    }
}
