namespace Skelmoor.Tests;

public sealed class NewEnemyTests : WatchedBattleTest
{
    [Fact]
    public void Two_new_enemies_are_presented_one_after_the_other_while_the_battle_is_paused()
    {
        new SceneObject(nameof(Game)).Add<Game>();

        var zombiepedia = ZombiepediaManager.Instance;
        zombiepedia.Init();
        Begin();

        var canvas = new SceneObject("canvas").Add<Canvas>().Object;
        var menus = canvas.AddStretched("screens").Object.Add<MenuManager>();
        var button = NewUnitBattleButton.Add(canvas);
        var dog = Put(CreatureType.z_dog, 100);
        Put(CreatureType.z_cop, 120);
        Seconds(3);
        Kill(dog);
        button.Object.GetInChildren<Button>().Single().Clicked!();

        // closing the first presentation opens the second
        for (int unseenCount = 1; unseenCount >= 0; unseenCount--)
        {
            Seconds(1);
            Assert.Equal(unseenCount, zombiepedia.NotVisitedUnits.Count);
            Assert.True(Battle.IsBattlePaused);
            menus.CurrentMenu!.OnBackKeyPressed();
        }

        Seconds(2);
        Assert.Equal(1, zombiepedia.GetKills(CreatureType.z_dog));
        Assert.False(Battle.IsBattlePaused);
    }
}
