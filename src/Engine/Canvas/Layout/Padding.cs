namespace Skelmoor.Engine;

/// <summary>Space between a rectangle's edges and its content.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }

    /// <summary>Returns the total padding along an axis.</summary>
    internal float GetTotal(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>Returns the padding at the left or top edge.</summary>
    internal float GetLeading(int axis) => axis == 0 ? Left : Top;
}
