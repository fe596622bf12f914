using System.Text.RegularExpressions;

namespace Skelmoor.Workbench;

/// <summary>What makes a mission hard: its waves, and the health of the barricade behind them.</summary>
sealed record Opposition(string StartWave, string MainWave, string FinalWave, uint BarricadeHealth)
{
    /// <summary>The barricade's health is rounded to a multiple of this.</summary>
    const int HealthStep = 100;

    /// <summary>A weaker barricade would break at the first blows.</summary>
    const int MinBarricadeHealth = 400;

    public static Opposition From(MissionInfo mission) =>
        new(mission.ZombieStartWave, mission.ZombieMainWave, mission.ZombieFinalWave, mission.HP);

    public MissionInfo ApplyTo(MissionInfo mission) =>
        mission with { ZombieStartWave = StartWave, ZombieMainWave = MainWave, ZombieFinalWave = FinalWave, HP = BarricadeHealth };

    /// <summary>Returns this with higher levels, and even higher ones in the final wave.</summary>
    public Opposition Raise(int levels, int finalWaveLevels = 0) => this with
    {
        StartWave = Raise(StartWave, levels),
        MainWave = Raise(MainWave, levels),
        FinalWave = Raise(FinalWave, levels + finalWaveLevels),
    };

    public Opposition ScaleBarricade(double factor)
    {
        if (factor == 1)
            return this;

        double health = Math.Round(BarricadeHealth * factor / HealthStep) * HealthStep;
        return this with { BarricadeHealth = (uint)Math.Max(MinBarricadeHealth, health) };
    }

    /// <summary>Raises the levels in a wave's text. Units without a level stay as they are.</summary>
    static string Raise(string wave, int levels) => Regex.Replace(wave, $@"(?<=\{DeckItem.LevelIndicator})\d+",
        it => $"{Math.Clamp(ContentNumber.ParseInt(it.Value) + levels, 1, BattleParams.Instance.MaxZombieLevel)}");
}
