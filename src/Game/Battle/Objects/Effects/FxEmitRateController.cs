namespace Skelmoor;

/// <summary>Lets particles burst out and run dry.</summary>
public sealed class FxEmitRateController
{
    public enum EmitReason { None, MedkitExplosion, UnitHeal }

    public void EmitFromMaxToMin(Particles? particles, EmitReason reason) { }

    public void StopMinToMaxEmit() { }
}
