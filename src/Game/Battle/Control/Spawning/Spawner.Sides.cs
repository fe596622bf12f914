namespace Skelmoor;

/// <summary>Which side a unit is on, and what follows from it.</summary>
public abstract partial class Spawner
{
    /// <summary>Where a side looks when it comes onto the road.</summary>
    public static int TeamToDir(UnitTeam team) => team == UnitTeam.Right ? -1 : 1;

    public static int LayerOf(UnitTeam team) => team switch
    {
        UnitTeam.Left => BattleLayers.LeftTeamVictim,
        UnitTeam.Right => BattleLayers.RightTeamVictim,
        _ => BattleLayers.NeutralVictim,
    };

    public static void SetLayerByTeam(UnitTeam team, SceneObject it) => it.Layer = LayerOf(team);

    /// <summary>Where bandits hold the road, the last wave of zombies is on nobody's side.</summary>
    bool GoesNeutral(Options options) => options.FromFinalWave && Team != UnitTeam.Neutral && HasBandits;

    static bool HasBandits => GameController.Settings is { Mode: GameController.Mode.Campaign, Mission.MainWaveHasBandits: true };

    /// <summary>The side of a unit that rises from a corpse or turns into another kind.</summary>
    /// <param name="corpseTeam">the side that the dead unit was on</param>
    public static UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam)
    {
        bool isHuman = UnitsManager.IsAnyHumanPerson(spawnVisualType);
        switch (GameController.Settings.Mode)
        {
            case GameController.Mode.Campaign when !HasBandits:
            case GameController.Mode.WallMart or GameController.Mode.Halloween or GameController.Mode.Rage:
                return isHuman ? UnitTeam.Left : UnitTeam.Right;
            case GameController.Mode.Campaign or GameController.Mode.CornFarm:
                return isHuman ? UnitTeam.Left : UnitsManager.IsBandit(spawnVisualType) ? UnitTeam.Right : UnitTeam.Neutral;
            case GameController.Mode.PvP or GameController.Mode.Xmas:
                return isHuman ? corpseTeam : UnitTeam.Neutral;
            case GameController.Mode.DPS:
                return UnitTeam.Right;
            default:
                throw new InvalidOperationException("GetTeamForUnit: " + spawnVisualType);
        }
    }

    public static UnitTeam GetTeamForUnitExceptPvp(CreatureType visualType) =>
        GameController.Settings.Mode == GameController.Mode.PvP
            ? throw new InvalidOperationException("GetTeamForUnitExceptPvp called in PvP")
            : GetSpawnTeamForUnit(visualType, UnitTeam.None);
}
