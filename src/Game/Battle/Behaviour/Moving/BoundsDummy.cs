namespace Skelmoor;

/// <summary>The ground that a unit would occupy somewhere else.</summary>
public sealed class BoundsDummy : IBounds
{
    public float Left { get; private set; }
    public float Right { get; private set; }
    public float Front { get; private set; }
    public float Back { get; private set; }

    public void Set(IBounds copyFrom, Vector2 offset)
    {
        Left = copyFrom.Left + offset.X;
        Right = copyFrom.Right + offset.X;
        Front = copyFrom.Front + offset.Y;
        Back = copyFrom.Back + offset.Y;
    }
}
