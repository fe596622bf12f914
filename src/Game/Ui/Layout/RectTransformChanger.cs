namespace Skelmoor;

/// <summary>Switches an element between places and sizes that its screen knows.</summary>
public sealed class RectTransformChanger : Component
{
    public sealed record RectParams(Vector3 Position, Vector2 Dimension, Vector2 Scale);

    public required IReadOnlyList<RectParams> Params { get; init; }

    /// <summary>The number of the place where the element stands; 0 if it is elsewhere.</summary>
    public int RectParamsIndex
    {
        get => PositionChanger.IndexOf(Object, [.. Params.Select(it => it.Position)]);
        set
        {
            var wanted = Params[value];
            Object.Rect.SizeDelta = wanted.Dimension;
            Object.Scale = wanted.Scale;
            Object.Position = wanted.Position;
        }
    }
}
