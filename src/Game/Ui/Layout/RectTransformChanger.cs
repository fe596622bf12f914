namespace Skelmoor;

/// <summary>Switches an element between positions and sizes predefined by its screen.</summary>
public sealed class RectTransformChanger : Component
{
    public sealed record RectParams(Vector3 Position, Vector2 Dimension, Vector2 Scale);

    public required IReadOnlyList<RectParams> Params { get; init; }

    /// <summary>Index of the element's current position; 0 if it is at none of them. Setting it also changes size and scale.</summary>
    public int RectParamsIndex
    {
        get => PositionChanger.IndexOf(Object, [.. Params.Select(it => it.Position)]);
        set
        {
            var target = Params[value];
            Object.Rect.SizeDelta = target.Dimension;
            Object.Scale = target.Scale;
            Object.Position = target.Position;
        }
    }
}
