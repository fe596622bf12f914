namespace Skelmoor.Workbench;

/// <summary>Tracks the number of units on a battle's road, when the last enemy was there, and whether all stand still for long.</summary>
sealed class RoadWatch
{
    /// <summary>Players get bored if units stand still for longer.</summary>
    const double QuietSecondsAllowed = 30;

    const int StepsBetweenLooks = 30;

    readonly GameController battle;
    Vector2 sumOfPlaces;

    /// <summary>When a unit was last hurt or moved, in seconds of the battle.</summary>
    double lastStir;

    /// <summary>When an enemy was last on the road or still to come, in seconds of the battle.</summary>
    public double LastEnemy { get; private set; }

    public int MostUnits { get; private set; }

    /// <summary>The most units at once that were created by others, such as eggs.</summary>
    public int MostBred { get; private set; }

    /// <summary>Whether no unit moved or was hurt for half a minute.</summary>
    public bool IsDull { get; private set; }

    public RoadWatch(GameController battle)
    {
        this.battle = battle;
        battle.UnitRegister.UnitWasAttacked += (_, _, _, _, _, _) => lastStir = battle.BattleDuration;
        battle.FixedStepEvent += Look;
    }

    void Look()
    {
        if (battle.Tick % StepsBetweenLooks != 0)
            return;
        double now = battle.BattleDuration;
        var sum = Vector2.Zero;
        int units = 0, bred = 0;
        if (!battle.RightTeam.Spawner.HaveWavesEnded || battle.CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(UnitTeam.Right))
            LastEnemy = now;
        foreach (var unit in battle.UnitRegister.Units)
        {
            sum += unit.XZ;
            units++;
            if (unit.Team == UnitTeam.Right && unit.Type != UnitType.Base)
                LastEnemy = now;
            if (unit.CreatureType is CreatureType.z_egg or CreatureType.z_sphere or CreatureType.z_blackSkeleton)
                bred++;
        }
        MostUnits = Math.Max(MostUnits, units);
        MostBred = Math.Max(MostBred, bred);
        if (sum != sumOfPlaces)
            lastStir = now;
        sumOfPlaces = sum;
        IsDull |= now - lastStir > QuietSecondsAllowed;
    }
}
