using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Measures what one person deals in a hundred seconds of battle, and writes it down as a line of a file.</summary>
public sealed class DPSController(GameController battle, DPSManager.BattleSettings run)
{
    const int Seconds = 100, FixedTicksPerSecond = 60;

    /// <summary>
    /// Where the measured person stands. A shooter stands out of reach of its own blows, or it would strike in place of reloading.
    /// </summary>
    const float ShooterX = -70, FighterX = -1;

    CommonUnitBehaviour enemy = null!;

    /// <summary>The file with the results. Each run begins it anew.</summary>
    public static string FilePath => Path.Combine(DataFolder.Path, "DPS.txt");

    public void Init()
    {
        battle.FixedStepEvent += Look;
        if (run.CurrentUnitIndex == 0)
        {
            Log.Line("Writing DPS data to " + FilePath);
            File.WriteAllText(FilePath, $"UnitLevel:{run.UnitLevel} IsSpecPowerOn:{run.IsSpecialPowerOn}\n");
        }
        var target = At(CreatureType.z_naked, 0);
        target.OverrideBehaviourType = static () => new TutorialZombieBehaviour();
        enemy = battle.RightTeam.Spawner.SpawnUnit(target)!;
        var unit = At(run.CurrentUnit.CreatureType, UnitsManager.TemplateOf(run.CurrentUnit.CreatureType).IsRanged ? ShooterX : FighterX);
        unit.Skin = run.CurrentUnit.Skin;
        battle.LeftTeam.Spawner.SpawnUnit(unit);
        battle.BattleSpeed = GameController.MaxBattleSpeed;
    }

    static Spawner.Options At(CreatureType type, float x) =>
        new(type, x, GameController.RoadMiddleZ, Spawner.Options.UnsetLevel) { Bonus = UnitRandomizer.Bonus.Disable };

    void Look()
    {
        if (battle.Tick != Seconds * FixedTicksPerSecond)
            return;
        var health = enemy.Creature.HealthPoints;
        string line =
            string.Create(CultureInfo.InvariantCulture, $"{run.CurrentUnit}\t{(health.Max - health.Current) / (double)Seconds:0.00}");
        Log.Line(line);
        // Closed after each line: the player may leave from the pause.
        File.AppendAllText(FilePath, line + "\n");
        run.IsMeasured = run.IsLastUnit;
        if (run.IsMeasured)
            battle.ExitFromBattle(showFade: false);
        else
            run.NextUnit();
    }
}
