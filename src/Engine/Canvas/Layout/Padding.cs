namespace Skelmoor.Engine;

/// <summary>Free room inside a rectangle's edges.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }

    /// <summary>Returns the free room along an axis, at both edges together.</summary>
    internal float Both(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>Returns the free room at the edge where layout begins: left or top.</summary>
    internal float First(int axis) => axis == 0 ? Left : Top;
}
