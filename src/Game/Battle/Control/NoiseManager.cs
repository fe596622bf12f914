namespace Skelmoor;

/// <summary>Adds up the noise that the player's side makes.</summary>
public sealed class NoiseManager
{
    /// <summary>Whoever can be heard. Without an emitter he is silent.</summary>
    public interface INoiseEntity
    {
        NoiseEmitter? NoiseEmitter { get; set; }
    }

    public sealed class NoiseEmitter
    {
        public void EmitNoise(int noiseAmount) { }
    }
}
