namespace Skelmoor;

/// <summary>For developers: one person against a zombie that doesn't move and hardly ever dies.</summary>
public sealed class DPSMode : BattleMode
{
    public override GameController.Mode Id => GameController.Mode.DPS;

    public override bool IsDeveloperOnly => true;

    /// <summary>Null, because a mission only provides the road.</summary>
    public override MissionInfo? Mission => null;

    public override bool CountsDownToFinalWave => false;

    static DPSManager.BattleSettings CurrentRun => GameController.Settings.DPSSettings!;

    public override bool IsBuffAvailable(BuffManager.Type type) => false;

    /// <summary>Returns the zombie's side, because nothing else here could die and rise again.</summary>
    public override UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam) => UnitTeam.Right;

    /// <summary>Returns a fixed seed, so that results are reproducible.</summary>
    public override int GenerateSeed() => 0;

    public override void CreateTeams()
    {
        // Despite its name, CreateZombieSpawner serves any side without a base.
        Battle.LeftTeam = Battle.CreateZombieSpawner(UnitTeam.Left, new CreatureUpgradesProvider.FromDPSSettings(CurrentRun));
        Battle.RightTeam = Battle.CreateZombieSpawner(UnitTeam.Right, CreatureUpgradesProvider.HighHealth);
        new DPSController(Battle, CurrentRun).Init();
    }

    public override void BuildStage(BattleStage stage) => stage.Background.InitRoadOnly(GameController.Settings.Mission);

    public override void Begin() { }

    public override void RecordResult() { }

    public override IEnumerator<float> CoEndScenario()
    {
        yield break;
    }

    public override void PresentResult(MenuManager menus) { }
}
