namespace Skelmoor;

/// <summary>Switches an object between positions predefined by its screen.</summary>
public sealed class PositionChanger : Component
{
    /// <summary>Positions closer than this count as the same, because anchors are floats and never match exactly.</summary>
    const float PositionTolerance = 1e-3f;

    public required IReadOnlyList<Vector3> Positions { get; init; }

    /// <summary>Index of the object's current position; 0 if it is at none of them.</summary>
    public int PositionIndex
    {
        get => IndexOf(Object, Positions);
        set => Object.Position = Positions[value];
    }

    internal static int IndexOf(SceneObject element, IReadOnlyList<Vector3> positions)
    {
        for (int i = 0; i < positions.Count; i++)
        {
            if (Vector3.Distance(positions[i], element.Position) < PositionTolerance)
                return i;
        }

        return 0;
    }
}
