namespace Skelmoor;

/// <summary>Which side a unit is on, and what follows from it.</summary>
public abstract partial class Spawner
{
    /// <summary>Returns the direction that a side looks in when it enters the road: 1 to the right, -1 to the left.</summary>
    public static int TeamToDir(UnitTeam team) => team == UnitTeam.Right ? -1 : 1;

    public static int GetLayer(UnitTeam team) => team switch
    {
        UnitTeam.Left => BattleLayers.LeftTeamVictim,
        UnitTeam.Right => BattleLayers.RightTeamVictim,
        _ => BattleLayers.NeutralVictim,
    };

    public static void SetLayerByTeam(UnitTeam team, SceneObject it) => it.Layer = GetLayer(team);

    /// <summary>Whether the unit becomes neutral. The last wave of zombies does if bandits defend the road.</summary>
    bool BecomesNeutral(Options options) =>
        options.FromFinalWave && Team != UnitTeam.Neutral && GameController.Instance.BattleMode.HasBandits;

    /// <summary>Returns the side of a unit that rises from a corpse or turns into this kind.</summary>
    public static UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam) =>
        GameController.Instance.BattleMode.GetSpawnTeamForUnit(spawnVisualType, corpseTeam);

    /// <summary>Returns the side on which a new unit of this kind fights. Fails in the arena.</summary>
    public static UnitTeam GetTeamForUnitExceptPvp(CreatureType visualType) =>
        GameController.Instance.BattleMode.GetTeamForUnitExceptPvp(visualType);
}
