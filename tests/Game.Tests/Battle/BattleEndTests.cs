using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

public sealed class BattleEndTests : BattleTest
{
    static ISaveable[] Progress =>
    [
        MissionsStorage.Instance, StarsManager.Instance, FeaturesLocker.Instance, MoneyManager.Instance, ItemStorage.Instance,
        TilesStorage.Instance, RankStorage.Instance, TutorialStorage.Instance, SetManager.Instance,
    ];

    /// <summary>A new player's own battle, not one of the test's people.</summary>
    static void BeginOwnBattle()
    {
        foreach (var progress in Progress)
        {
            progress.CleanupBeforeOnLoad();
            progress.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        }
        Begin();
        GameController.Settings.Mission = MissionsStorage.Instance.FirstMission;
        GameController.Settings.Deck = null;
    }

    static void Fell(CommonBaseBehaviour it) =>
        AttackManager.DoAttack(it, it, it.HealthPoints.Total, DamageType.Melee, 1, static options => options.DamagePastShield = true);

    [Fact]
    public void A_victory_shows_what_the_map_gives_and_it_is_given_once()
    {
        BeginOwnBattle();
        bool isDue = false;
        Battle.ResultDue += () => isDue = true;
        Fell(Battle.ZombieBase!);
        var missions = MissionsStorage.Instance;
        Assert.Equal((1, 3), (missions[1].Wins, missions[1].Stars));
        string[] found = [.. Battle.BattleLoot.ActualMissionItemsReward!.Reward.ItemsList.Select(static it => it.Id)];
        Assert.NotEmpty(found);
        Seconds(15);
        Assert.True(isDue);
        Assert.Equal(0, MoneyManager.Instance.Coins);

        var shown = missions.GetOwedReward(missions.FirstMission!);
        var given = missions.GiveReward(missions.TakeMissionToReward()!);
        Assert.Equal(shown, given);
        Assert.Equal(found, given.ItemsList.Select(static it => it.Id));
        Assert.Equal(missions.FirstMission!.FirstCoins, MoneyManager.Instance.Coins);
        Assert.Null(missions.TakeMissionToReward());
    }
}
