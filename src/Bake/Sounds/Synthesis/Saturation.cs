namespace Skelmoor.Bake;

/// <summary>A tired loudspeaker: loud parts are squeezed and grow warm. Quiet ones keep their loudness.</summary>
/// <param name="drive">decibels; 6 is warm, 20 is a megaphone</param>
public sealed class Saturation(double drive) : IFilter
{
    readonly float gain = Units.Gain(drive);

    public float Next(float input) => MathF.Tanh(input * gain) / MathF.Sqrt(gain);
}
