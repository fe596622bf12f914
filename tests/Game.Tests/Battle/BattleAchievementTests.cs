using static Skelmoor.Achievement;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class BattleAchievementTests : BattleTest
{
    [Theory]
    [InlineData(Aoe.Template.Freeze, z_naked, 3, Freeze3Zombies, 1)]
    [InlineData(Aoe.Template.Freeze, z_naked, 2, Freeze3Zombies, 0)]
    [InlineData(Aoe.Template.MolotovExplosion, z_undead, 1, KillUndeadMolotov, 1)]
    [InlineData(Aoe.Template.MolotovExplosion, z_naked, 1, KillUndeadMolotov, 0)]
    [InlineData(Aoe.Template.MolotovExplosion, z_naked, 3, Kill100Zombies, 3)]
    [InlineData(Aoe.Template.MolotovExplosion, b_naked, 1, Kill100Zombies, 0)]
    public void An_area_attack_advances_an_achievement_only_by_the_victims_that_it_counts(
        Aoe.Template area, CreatureType victim, int count, Achievement achievement, int steps)
    {
        // Achievements exist only on this platform.
        Utils.Platform.IsIOS = true;
        BattleAchievements.Init();
        Begin();

        for (int i = 0; i < count; i++)
            Put(victim, 0);

        var spawnInfo =
            new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = new Spawner.Options(item_molotov, 0, 0, level: 13) };

        // the ground burns for eight seconds
        Battle.AoeTemplates.Spawn(area, new Vector3(0, 0, GameController.RoadMiddleZ), spawnInfo);
        Seconds(8);
        Assert.Equal(steps, AchievementService.Instance[achievement].CurrentSteps);
    }
}
