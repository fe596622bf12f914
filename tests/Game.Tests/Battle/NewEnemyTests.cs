namespace Skelmoor.Tests;

public sealed class NewEnemyTests : WatchedBattleTest
{
    [Fact]
    public void Two_new_enemies_are_presented_one_after_the_other_while_the_battle_is_paused()
    {
        new SceneObject(nameof(Game)).Add<Game>();
        var book = ZombiepediaManager.Instance;
        book.Init();
        Begin();
        var canvas = new SceneObject("canvas").Add<Canvas>().Object;
        var menus = canvas.AddStretched("screens").Object.Add<MenuManager>();
        var button = NewUnitBattleButton.Add(canvas);
        var dog = Put(CreatureType.z_dog, 100);
        Put(CreatureType.z_cop, 120);
        Seconds(3);
        AttackManager.DoAttack(null, dog, 9999, DamageType.Melee, 1);
        button.Object.GetInChildren<Button>().Single().Clicked!();
        for (int left = 1; left >= 0; left--)
        {
            Seconds(1);
            Assert.Equal((left, true), (book.NotVisitedUnits.Count, Battle.IsBattlePaused));
            menus.CurrentMenu!.OnBackKeyPressed();
        }
        Seconds(2);
        Assert.Equal((1, false), (book.GetKills(CreatureType.z_dog), Battle.IsBattlePaused));
    }
}
