namespace Skelmoor.Workbench;

/// <summary>Tracks the number of units on the road, when the last enemy was there, and whether nothing moves for a long time.</summary>
sealed class RoadMonitor
{
    /// <summary>Players get bored if units stand still for longer.</summary>
    const double MaxQuietSeconds = 30;

    const int StepsBetweenChecks = 30;

    readonly GameController battle;

    /// <summary>The sums of all units' positions and health, which change if any of them moves or is hurt.</summary>
    (Vector2 Position, int Health) lastSums;

    /// <summary>When a unit was last hurt or moved, in seconds of the battle.</summary>
    double lastActivityTime;

    /// <summary>When an enemy was last on the road or still to come, in seconds of the battle.</summary>
    public double LastEnemyTime { get; private set; }

    public int PeakUnits { get; private set; }

    /// <summary>The most units at once that were created by others, such as eggs.</summary>
    public int PeakSummons { get; private set; }

    /// <summary>Whether no unit moved or was hurt for half a minute.</summary>
    public bool IsStalled { get; private set; }

    public RoadMonitor(GameController battle)
    {
        this.battle = battle;
        battle.FixedStepEvent += Update;
    }

    void Update()
    {
        if (battle.Tick % StepsBetweenChecks != 0)
            return;

        double now = battle.BattleDuration;
        bool willEnemyRise = battle.CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(UnitTeam.Right)
            || battle.CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(UnitTeam.Neutral);
        if (!battle.RightTeam.Spawner.HaveWavesEnded || willEnemyRise)
            LastEnemyTime = now;

        var position = Vector2.Zero;
        int health = 0, units = 0, summons = 0;
        foreach (var unit in battle.UnitRegister.Units)
        {
            position += unit.XZ;
            health += GetHealth(unit);
            units++;

            if (unit.Team != UnitTeam.Left && unit.Type != UnitType.Base)
                LastEnemyTime = now;
            if (unit.CreatureType is CreatureType.z_egg or CreatureType.z_sphere or CreatureType.z_blackSkeleton)
                summons++;
        }

        PeakUnits = Math.Max(PeakUnits, units);
        PeakSummons = Math.Max(PeakSummons, summons);

        if ((position, health) != lastSums)
            lastActivityTime = now;

        lastSums = (position, health);
        IsStalled |= now - lastActivityTime > MaxQuietSeconds;
    }

    static int GetHealth(ICommonBehaviour unit) =>
        unit is CommonBaseBehaviour building ? building.HealthPoints.Total : unit.Creature?.HealthPoints.Total ?? 0;
}
