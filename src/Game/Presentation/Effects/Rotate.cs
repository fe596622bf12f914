namespace Skelmoor;

/// <summary>Keeps rotating its object clockwise, even during a pause.</summary>
public sealed class Rotate : Component, IFrameHandler
{
    /// <summary>Degrees per frame.</summary>
    public int Speed { get; set; } = 2;

    public void OnFrame() => Object.Angle = (Object.Angle - Speed) % 360;
}
