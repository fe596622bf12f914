namespace Skelmoor;

/// <summary>Switches an object between places that its screen knows.</summary>
public sealed class PositionChanger : Component
{
    /// <summary>Places closer than this count as the same: anchors are worked out in floats, so none is met exactly.</summary>
    const float Near = 1e-3f;

    public required IReadOnlyList<Vector3> Positions { get; init; }

    /// <summary>The number of the place where the object stands; 0 if it is elsewhere.</summary>
    public int PositionIndex
    {
        get => IndexOf(Object, Positions);
        set => Object.Position = Positions[value];
    }

    internal static int IndexOf(SceneObject element, IReadOnlyList<Vector3> positions)
    {
        for (int i = 0; i < positions.Count; i++)
        {
            if (Vector3.Distance(positions[i], element.Position) < Near)
                return i;
        }
        return 0;
    }
}
