namespace Skelmoor;

/// <summary>Keeps what lies flat on the road in the order in which it fell: each newcomer lies a little nearer than the one before.</summary>
public sealed class OffsetsStack : Component
{
    const int Capacity = 1000;
    const float NearestDepth = 200, Step = 0.01f;

    /// <summary>Behind all that has ever been pushed.</summary>
    float farthest = NearestDepth + Capacity * Step;

    public void Push(SceneObject it)
    {
        var children = Object.Children;
        float depth = (children.Count > 0 ? children[^1].Position.Z : farthest) - Step;
        it.SetParent(Object);
        it.Position = it.Position with { Z = depth };
        if (depth >= NearestDepth - Clock.Rounding)
            return;
        // The range is used up: all move back, and keep their order.
        const float back = (Capacity + 2) * Step;
        farthest += back;
        foreach (var child in children)
            child.Position += new Vector3(0, 0, back);
    }
}
