namespace Skelmoor;

/// <summary>Strong hits push people back along the road.</summary>
public sealed class PushManager(UnitRegister unitRegister)
{
    readonly UnitRegister unitRegister = unitRegister;
}
