namespace Skelmoor;

/// <summary>
/// Nearby friends raise a unit's morale, and enemies lower it. Morale is updated ten times per second; below zero the unit acts more
/// slowly.
/// </summary>
public sealed class MoraleV2Manager : IDisposable
{
    const int UpdateIntervalSteps = 6;

    /// <summary>A unit that affects the morale of others. Positions and distances are whole units along the road.</summary>
    public interface IMoraleEntity
    {
        /// <summary>Whether the unit can lose its own morale.</summary>
        bool Debuffable { get; }
        int MoralePosition { get; }
        int MoraleInitial { get; }

        /// <summary>Morale that the unit gives to friends and takes from enemies within its range.</summary>
        int MoraleAura { get; }

        /// <summary>How far the aura reaches to the left.</summary>
        int MoraleAuraLeft { get; }
        int MoraleAuraRight { get; }
        UnitTeam Team { get; }
        void ApplyMoraleDebuff(bool applyDebuff);
    }

    readonly UnitRegister unitRegister;
    readonly List<IMoraleEntity> units = [];
    int sampleCount, aloneSampleCount;

    public MoraleV2Manager(UnitRegister unitRegister)
    {
        this.unitRegister = unitRegister;
        IsEnabled = BattleParams.Instance.MoraleOn;
        unitRegister.UnitAdded += OnUnitAdded;
        unitRegister.UnitRemoved += OnUnitRemoved;
        GameController.Instance.BattleEnded += OnBattleEnded;
    }

    public bool IsEnabled { get; set; }

    /// <summary>How often the player had just one person on the road, from 0 to 1. Times with nobody there don't count.</summary>
    public double AloneFraction => (double)aloneSampleCount / Math.Max(1, sampleCount);

    public void Dispose()
    {
        unitRegister.UnitAdded -= OnUnitAdded;
        unitRegister.UnitRemoved -= OnUnitRemoved;
        if (GameController.Instance.Exists())
            GameController.Instance.BattleEnded -= OnBattleEnded;
    }

    /// <param name="tick">number of the fixed step</param>
    public void Update(int tick)
    {
        if (IsEnabled && tick % UpdateIntervalSteps == 0)
            UpdateMorales();
    }

    void UpdateMorales()
    {
        int peopleCount = 0;
        foreach (var unit in units)
        {
            if (!unit.Debuffable)
                continue;

            int morale = unit.MoraleInitial + SumAuras(unit);
            unit.ApplyMoraleDebuff(morale < 0);

            if (unit.Team == UnitTeam.Left)
                peopleCount++;
        }

        if (peopleCount > 0)
            sampleCount++;
        if (peopleCount == 1)
            aloneSampleCount++;
    }

    int SumAuras(IMoraleEntity unit)
    {
        int position = unit.MoralePosition;
        int sum = 0;
        foreach (var other in units)
        {
            int otherPosition = other.MoralePosition;
            bool isInRange = position >= otherPosition - other.MoraleAuraLeft && position <= otherPosition + other.MoraleAuraRight;
            if (other == unit || !isInRange)
                continue;

            // A few auras are negative: they weaken friends, but they don't encourage enemies.
            sum += other.Team == unit.Team ? other.MoraleAura : -Math.Abs(other.MoraleAura);
        }

        return sum;
    }

    void OnUnitAdded(ICommonBehaviour unit)
    {
        if (unit is IMoraleEntity entity)
            units.Add(entity);
    }

    void OnUnitRemoved(ICommonBehaviour unit)
    {
        if (unit is IMoraleEntity entity && units.Remove(entity))
            entity.ApplyMoraleDebuff(false);
    }

    void OnBattleEnded()
    {
        foreach (var unit in units)
            unit.ApplyMoraleDebuff(false);

        units.Clear();
    }
}
