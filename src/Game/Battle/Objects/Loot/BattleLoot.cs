namespace Skelmoor;

/// <summary>What falls from the dead, and what the mission pays.</summary>
public sealed partial class BattleLoot : IDisposable
{
    public void Dispose() { }
}
