using System.Text.RegularExpressions;

namespace Skelmoor.Workbench;

/// <summary>What makes a mission hard: its waves, and the health of the barricade behind them.</summary>
sealed record Opposition(string StartWave, string MainWave, string FinalWave, uint Barricade)
{
    /// <summary>The health of a barricade is rounded, as authors write it, and never so low that the first blows break it.</summary>
    const int RoundHealth = 100, WeakestBarricade = 400;

    public static Opposition Of(MissionInfo mission) =>
        new(mission.ZombieStartWave, mission.ZombieMainWave, mission.ZombieFinalWave, mission.HP);

    public MissionInfo PutInto(MissionInfo mission) =>
        mission with { ZombieStartWave = StartWave, ZombieMainWave = MainWave, ZombieFinalWave = FinalWave, HP = Barricade };

    /// <summary>Returns this with every unit some levels higher, and those of the final wave higher still.</summary>
    public Opposition Raise(int levels, int moreAtLast = 0) => this with
    {
        StartWave = Raise(StartWave, levels),
        MainWave = Raise(MainWave, levels),
        FinalWave = Raise(FinalWave, levels + moreAtLast),
    };

    public Opposition ScaleBarricade(double by) =>
        by == 1 ? this : this with { Barricade = (uint)Math.Max(WeakestBarricade, Math.Round(Barricade * by / RoundHealth) * RoundHealth) };

    /// <summary>Raises the levels in a wave's text. A unit without one there keeps that of its row.</summary>
    static string Raise(string wave, int levels) => Regex.Replace(wave, $@"(?<=\{DeckItem.LevelIndicator})\d+",
        it => $"{Math.Clamp(ContentNumber.Whole(it.Value) + levels, 1, BattleParams.Instance.MaxZombieLevel)}");
}
