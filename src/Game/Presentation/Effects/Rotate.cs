namespace Skelmoor;

/// <summary>Turns its object clockwise without end, in a pause too.</summary>
public sealed class Rotate : Component, IFrame
{
    /// <summary>Degrees a frame.</summary>
    public int Speed { get; set; } = 2;

    public void OnFrame() => Object.Angle = (Object.Angle - Speed) % 360;
}
