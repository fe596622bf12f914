namespace Skelmoor.Bake;

/// <summary>Distorts a sound like an old loudspeaker: loud parts are squeezed, quiet ones grow louder.</summary>
/// <param name="drive">decibels; 6 is warm, 20 is a megaphone</param>
public sealed class Saturation(double drive) : IFilter
{
    readonly float gain = Units.ToGain(drive);

    public float Next(float input) => MathF.Tanh(input * gain) / MathF.Sqrt(gain);
}
