namespace Skelmoor;

/// <summary>Who is poisoned loses health every second until he dies.</summary>
public sealed class PoisonManager(UnitRegister unitRegister) : IDisposable
{
    readonly UnitRegister unitRegister = unitRegister;

    public void Dispose() { }
}
