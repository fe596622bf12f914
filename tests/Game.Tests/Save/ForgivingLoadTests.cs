using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Saved games with wrong values: no saved item can prevent a start or damage another item.</summary>
public sealed class ForgivingLoadTests : SaveTest
{
    /// <summary>Values that have the wrong type for most items.</summary>
    static readonly string[] wrongValues =
    [
        "null", "\"words\"", "\"1;2,3 4_5\"", "-1", "0.5", "999999", "9223372036854775807", "true", "[null]", "[-5]", """["words"]""",
        "[{}]", """{"0":null}""", """{"a":{"b":[]},"c":"d"}""",
    ];

    /// <summary>
    /// Items that others depend on, with the beginnings of those others' names. The seller's deals, for example, are replaced if their day
    /// is wrong.
    /// </summary>
    static readonly Dictionary<string, string[]> dependentItems = new()
    {
        ["StarsManager.CompensationTaken"] = ["StarsManager.", "CompensationManager."],
        ["TimeBoxes.IsTutorialDone"] = ["TimeBox1."],
        ["Seller.Today"] = ["Seller."],
        ["PVPManager.paidResult"] = ["PVPManager.paidResults"],
    };

    public static TheoryData<string> WrongValues => [.. wrongValues];

    /// <summary>Returns the saved game of a player who has won 60 missions.</summary>
    static JsonObject CreateAdvancedProfile()
    {
        WholeGame.Start();
        foreach (var mission in Shortcuts.MissionsNotWon.Take(60).ToList())
            Shortcuts.Win(mission, stars: 3);

        // some items only get their final form when they are loaded
        Load(SaveGameService.Instance.CollectProfile());
        return SaveGameService.Instance.CollectProfile();
    }

    static void Load(JsonObject profile) =>
        SaveGameService.Instance.LoadWithCustomServerLoader(SaveGameJsonLoader.FromServerJsonObject(profile));

    static IEnumerable<string> GetItemNames(JsonObject profile) =>
        profile.Select(it => it.Key).Where(it => it != SaveGameService.SaverVersionKey).ToList();

    [Fact]
    public void An_item_of_the_wrong_type_changes_no_other_item()
    {
        var profile = CreateAdvancedProfile();
        foreach (var (index, name) in GetItemNames(profile).Index())
        {
            string[] dependents = dependentItems.GetValueOrDefault(name, []);

            // each item gets two of the wrong values, which vary
            foreach (int kind in (int[])[index, index + 5])
            {
                var corruptedProfile = (JsonObject)profile.DeepClone();
                corruptedProfile[name] = JsonNode.Parse(wrongValues[kind % wrongValues.Length]);
                Load(corruptedProfile);

                var changed = SaveGameService.FindChanges(profile, SaveGameService.Instance.CollectProfile())
                    .Where(it => it != name && !dependents.Any(it.StartsWith)).ToList();
                Assert.True(changed.Count == 0, $"{name} = {corruptedProfile[name]} changed {string.Join(", ", changed)}");
            }
        }

        ClearErrorLines();
    }

    /// <summary>The map or the first battle must appear after the start.</summary>
    [Theory]
    [MemberData(nameof(WrongValues))]
    public void The_game_starts_even_if_every_item_has_the_wrong_type(string kind)
    {
        var profile = CreateAdvancedProfile();
        foreach (string name in GetItemNames(profile))
            profile[name] = JsonNode.Parse(kind);

        SyncManager.Instance.SaveToDataset(profile);
        WholeGame.Start();
        Frames(300);
        Assert.Contains(Scene.Name, (string[])[nameof(SceneSwitcher.Scene.Map), nameof(SceneSwitcher.Scene.Battle)]);
        ClearErrorLines();
    }
}
