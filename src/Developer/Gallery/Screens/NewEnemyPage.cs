using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The first encounter with an enemy: the button slides in, and is tapped shortly after.</summary>
sealed class NewEnemyPage(CreatureType enemy) : BattlePage
{
    public static IEnumerable<NamedPage> Pages =>
        CreatePages("photo", [CreatureType.z_dog, CreatureType.z_boss], enemy => new NewEnemyPage(enemy));

    public override double ScreenshotDelaySeconds => 5;

    public override void Build()
    {
        var stage = StartBattle(missionId: 107, [CreatureType.h_naked]);
        GiveUnits([CreatureType.h_naked]);

        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);

        // forgets all enemies, so that this one is new
        ZombiepediaManager.Instance.CleanupBeforeOnLoad();
        ZombiepediaManager.Instance.TryRegisterUnit(enemy);
        Timing.CallDelayed(3.5f, TapButton, Root);

        void TapButton()
        {
            var newEnemy = hud.Canvas.GetInChildren<NewUnitBattleButton>().Single();
            newEnemy.Object.GetInChildren<Button>().Single().Clicked!();
        }
    }
}
