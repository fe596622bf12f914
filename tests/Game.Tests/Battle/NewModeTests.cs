namespace Skelmoor.Tests;

/// <summary>
/// Adds a battle mode to the game, as a developer would: with a number, a class, and a screen for its result. The game's code doesn't know
/// it. Rules that it doesn't override are the campaign's.
/// </summary>
public sealed class NewModeTests : WatchedBattleTest
{
    const GameController.Mode Siege = (GameController.Mode)99;

    /// <summary>A mode in which zombies come until the bus is destroyed.</summary>
    public sealed class SiegeMode : BattleMode
    {
        public override GameController.Mode Id => Siege;

        public override void CreateTeams()
        {
            Battle.InitHumanBus();
            Battle.InitNoBarricadeEventZombieSpawner();
            Battle.InitHiring(Deck);
        }

        public override void BuildStage(BattleStage stage) => stage.Background.InitEvent("rage", "rage1");

        public override void Begin() =>
            Battle.ZombieSpawner.BeginSpawn(startWave: "z_naked", spawnUnderRoad: "", mainWave: "60", finalWave: "", missionTimeSeconds: 0);

        public override void RecordResult() { }

        public override IEnumerator<float> CoEndScenario()
        {
            while (!Battle.HasLosingBaseCollapsed)
                yield return Skedra.Timing.WaitForFrame;
        }

        public override void PresentResult(MenuManager menus) => menus.Present<SiegeResult>();
    }

    public sealed class SiegeResult : WindowMenu
    {
        protected override void Build(SceneObject content)
        {
            var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 300, 150);
            window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, -12, 164, 48).Clicked =
                () => GameController.Instance.ExitFromBattle();
        }
    }

    [Fact]
    public void A_new_mode_needs_only_a_number_and_a_class_and_shows_its_own_result()
    {
        GameController.Settings.Mode = Siege;
        GameController.Settings.Mission = null;
        GameController.Settings.Deck = [CreatureType.h_naked];
        BeginWithSettings();

        var stage = new SceneObject("stage").Add<BattleStage>();
        BattleScreens.Add(new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = stage.Camera }), stage.Camera);
        Seconds(1);
        Assert.Equal(UnitTeam.Right, Battle.UnitRegister.Units.Single(it => it.CreatureType == CreatureType.z_naked).Team);

        DestroyBase(Battle.HumanBase);
        Until(() => MenuManager.Instance.CurrentMenu is SiegeResult);
    }
}
