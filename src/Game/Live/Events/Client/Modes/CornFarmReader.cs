namespace Skelmoor;

/// <summary>The corn farm event: each barricade of the bandits is followed by a stronger one, until the time is up.</summary>
public sealed class CornFarmReader(ConfigValues values) : EventReader(values)
{
    public sealed class BarricadeLevelData(ConfigValues row)
    {
        public int Level { get; } = row.GetInt("Level", min: 1);

        /// <summary>What a destroyed barricade drops. Only items are used.</summary>
        public string Reward { get; } = row.GetString("Reward", kind: TextKinds.Reward);
        public string Wave { get; } = row.GetString("Wave", kind: TextKinds.LoopingWave);
        public int BarricadeHP { get; } = row.GetInt("BarricadeHP", min: 1, max: 100_000);

        // The bandits' gunner. Times are in seconds.
        public int BanditBillCooldown { get; } = row.GetInt("BanditBillCooldown", min: 1, max: 600);
        public int BanditBillGrenadeCooldown { get; } = row.GetInt("BanditBillGrenadeCooldown", min: 1, max: 600);
        public int BanditBillDamage { get; } = row.GetInt("BanditBillDamage", min: 1);
        public int BanditBillGrenadeDamage { get; } = row.GetInt("BanditBillGrenadeDamage", min: 1);
        public int BanditBillShootingDuration { get; } = row.GetInt("BanditBillShootingDuration", min: 1, max: 60);
    }

    readonly BarricadeLevelData[] barricadeLevels =
        [.. WaveData.ReadRows(values, "barricadeLevel_", row => new BarricadeLevelData(row)).OrderBy(it => it.Level)];

    public TimeSpan MaxAttemptTime { get; } =
        values.GetTimeSpan("maxAttemptTime", min: TimeSpan.FromMinutes(1), max: TimeSpan.FromHours(1));

    /// <param name="level">from 1; levels beyond the last row use the last row</param>
    public BarricadeLevelData GetLevel(int level) => barricadeLevels[Math.Clamp(level, 1, barricadeLevels.Length) - 1];
}
