using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Tests;

public sealed class MigrationTests : SaveTest
{
    /// <summary>
    /// journey.json is a profile in the format of version 3.2.3, shortly before the end of the campaign. No later version may lose any of
    /// it. Its values differ from a new player's wherever a loss would matter, even if that combines offers that exclude each other.
    /// </summary>
    [Fact]
    public void A_saved_journey_loads_with_everything()
    {
        string path = Path.Combine(AppContext.BaseDirectory, "../../../Save/journey.json");
        var journey = JsonNode.Parse(File.ReadAllText(path))!.AsObject();
        WholeGame.Start(prepare: () => Clock.SetUtcNow(new DateTime(2026, 12, 31, 1, 10, 0, DateTimeKind.Utc)));
        // as if it had been saved where the test runs: the game notices a new time zone
        journey[TimeManager.ZoneKey] = TimeUtils.TimezoneOffset.Ticks;
        SaveGameService.Instance.LoadWithCustomServerLoader(SaveGameJsonLoader.FromServerJsonObject(journey));

        // the reward of a set can be earned again if a mission was added to it
        const string setsKey = "SetManager.ClaimedRewardSets";
        var claimedSets = $"{journey[setsKey]}".Split('_').Where(set => SetManager.IsSetHaveMaxEarnedStars(int.Parse(set)));
        journey[setsKey] = string.Join('_', claimedSets);

        var now = SaveGameService.Instance.CollectProfile();
        var losses = SaveGameService.FindChanges(journey, now)
            .Where(it => journey.ContainsKey(it) && !HasAllWords($"{now[it]}", $"{journey[it]}"));
        Assert.Empty(losses.Select(it => $"{it}: {journey[it]} became {now[it]}"));
    }

    /// <summary>Whether the value still has all words of the old one, in their order. New people, items and missions add others.</summary>
    static bool HasAllWords(string value, string oldValue)
    {
        var missing = new Queue<string>(Regex.Split(oldValue, @"[\s,|]+"));
        foreach (string word in Regex.Split(value, @"[\s,|]+"))
        {
            if (missing.TryPeek(out string? next) && word == next)
                missing.Dequeue();
        }

        return missing.Count == 0;
    }

    /// <param name="list">lines with a player's id and his boxes; a malformed line ends the list</param>
    [Theory]
    [InlineData("a,2\nme,3\nb,4", 3)]
    [InlineData("me,3\nme,5", 5)]
    [InlineData("Me,3", 0)]
    [InlineData("me,3\nme,many\nme,4", 0)]
    [InlineData("a\nme,3", 0)]
    public void The_number_of_an_old_players_boxes_is_read_from_the_list(string list, int packs) =>
        Assert.Equal(packs, Migration.GetPacksCountToRefund(list, "me"));

    [Fact]
    public void An_old_player_keeps_his_id_and_gets_his_box_once_even_after_a_restart()
    {
        var oldStore = new DatasetStore(Path.Combine(DataFolder.Path, Migration.CognitoFilenamePre110));
        oldStore.Put(identity: "unknown", dataset: "tev", key: "json", """{"SyncManager.userId":"me"}""");

        // the box is offered at each start until he takes it
        for (int start = 0; start < 2; start++)
        {
            WholeGame.Start();
            WholeGame.RunUntil(() => MenuManager.Instance?.CurrentMenu is NewUpdateMenu { IsShowCompleted: true });
            Frames(180);
        }

        // takes the box, and waits until that is saved
        Press(Key.Enter, frames: 180);

        WholeGame.Start();
        WholeGame.RunUntil(() => GameController.Instance.Exists());
        Assert.Equal(("me", 1, 0), (SyncManager.Instance.UserId,
            Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1), Migration.Instance.PacksToRefund));
    }

    /// <param name="order">1 if the first profile has more progress, -1 if the other has</param>
    [Theory]
    [InlineData("""{"UnitsManager.OwnedUnits":"a  b c"}""", """{"UnitsManager.ClaimedUnits":"a b","RankStorage.xp":900}""", 1)]
    [InlineData("""{"Missions.Stars.101":3}""", """{"Missions.Stars.101":1,"Missions.Stars.102":1}""", -1)]
    [InlineData("""{"MoneyManager.coins_acc":2}""", """{"MoneyManager.coins_acc":1}""", 1)]
    [InlineData("{}", """{"SyncManager.userId":"me"}""", 0)]
    public void Profiles_are_compared_by_people_first_and_then_by_other_progress(string one, string other, int order)
    {
        FreshStart.LoadContent();
        Assert.Equal(order, new SaveData(JsonNode.Parse(one)!.AsObject()).CompareTo(new SaveData(JsonNode.Parse(other)!.AsObject())));
    }

    [Fact]
    public void The_date_of_a_save_names_its_year_unless_it_is_this_year()
    {
        FreshStart.LoadContent();
        // east of Greenwich, the next year has already begun
        Clock.SetUtcNow(new DateTime(2026, 12, 31, 23, 30, 0, DateTimeKind.Utc));
        var today = Clock.UtcNow.ToLocalTime();
        Assert.DoesNotContain($"{today.Year}", SaveView.FormatDate(today));
        Assert.Contains($"{today.Year - 1}", SaveView.FormatDate(today.AddYears(-1)));
    }
}
