using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class DailyQuestTests : BattleTest
{
    /// <param name="quest">the quest's row: kills, wins, stars and fuel</param>
    [Theory]
    [InlineData(1, "2/60")]
    [InlineData(2, "1/2")]
    [InlineData(3, "3/4")]
    [InlineData(4, "5/40")]
    public void A_daily_quest_counts_what_it_asks_for_and_nothing_else(int quest, string progress)
    {
        FreshStart.LoadPlayer(SaveGameJsonLoader.FromServerJsonObject(new JsonObject { ["DailyQuest.currentQuest"] = $"{quest}" }));
        DailyQuestManager.Instance.Init();
        Begin();

        foreach (var unit in (CreatureType[])[z_naked, b_naked, h_naked])
            Kill(Put(unit, 0));

        StaminaManager.Instance.Remove(5);
        StaminaManager.Instance.Add(3);
        MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, MissionsStorage.MaxStars);
        Assert.Equal(progress, DailyQuestManager.Instance.ProgressText);
        Assert.InRange(DailyQuestManager.Instance.Progress, 0.01, 0.99);
    }
}
