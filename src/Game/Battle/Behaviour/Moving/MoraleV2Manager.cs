namespace Skelmoor;

/// <summary>Friends near by give courage, enemies take it. Who has none left hesitates.</summary>
public sealed class MoraleV2Manager(UnitRegister unitRegister) : IDisposable
{
    public interface IMoraleEntity
    {
        bool Debuffable { get; }
        int MoralePosition { get; }
        int MoraleInitial { get; }
        int MoraleAura { get; }
        int MoraleAuraLeft { get; }
        int MoraleAuraRight { get; }
        UnitTeam Team { get; }
        void ApplyMoraleDebuff(bool applyDebuff);
    }

    readonly UnitRegister unitRegister = unitRegister;

    /// <summary>Each fixed step; most of them change nothing.</summary>
    public void Update(int tick) { }

    public void Dispose() { }
}
