using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Measures one person's damage per second, over a hundred seconds, and appends it to a file.</summary>
public sealed class DPSController(GameController battle, DPSManager.BattleSettings run)
{
    const int Seconds = 100, FixedTicksPerSecond = 60;

    /// <summary>
    /// The x of the measured person. A shooter is out of melee range, because otherwise it would strike instead of reloading.
    /// </summary>
    const float ShooterX = -70, FighterX = -1;

    CommonUnitBehaviour enemy = null!;

    /// <summary>The file with the results. Overwritten by each run.</summary>
    public static string ResultsFile => Path.Combine(DataFolder.Path, "DPS.txt");

    public void Init()
    {
        battle.FixedStepEvent += Check;

        if (run.CurrentUnitIndex == 0)
        {
            Log.Info("Writing DPS data to " + ResultsFile);
            File.WriteAllText(ResultsFile, $"UnitLevel:{run.UnitLevel} IsSpecPowerOn:{run.IsSpecialPowerOn}\n");
        }

        var target = CreateOptions(CreatureType.z_naked, x: 0);
        // This behaviour neither walks nor attacks.
        target.OverrideBehaviourType = () => new TutorialZombieBehaviour();
        enemy = battle.RightTeam.Spawner.SpawnUnit(target)!;

        float x = UnitsManager.GetTemplate(run.CurrentUnit.CreatureType).IsRanged ? ShooterX : FighterX;
        var unit = CreateOptions(run.CurrentUnit.CreatureType, x);
        unit.Skin = run.CurrentUnit.Skin;
        battle.LeftTeam.Spawner.SpawnUnit(unit);
        battle.BattleSpeed = GameController.MaxBattleSpeed;
    }

    static Spawner.Options CreateOptions(CreatureType type, float x) =>
        new(type, x, GameController.RoadMiddleZ, Spawner.Options.UnsetLevel) { Bonus = UnitRandomizer.Bonus.Disable };

    void Check()
    {
        if (battle.Tick != Seconds * FixedTicksPerSecond)
            return;

        var health = enemy.Creature.HealthPoints;
        double damagePerSecond = (health.Max - health.Current) / (double)Seconds;
        string line = string.Create(CultureInfo.InvariantCulture, $"{run.CurrentUnit}\t{damagePerSecond:0.00}");
        Log.Info(line);

        // Closed after each line, because the player may leave at any time.
        File.AppendAllText(ResultsFile, line + "\n");

        run.IsFinished = run.IsLastUnit;
        if (run.IsFinished)
            battle.ExitFromBattle(showFade: false);
        else
            // Starts a new battle.
            run.NextUnit();
    }
}
