namespace Skelmoor;

/// <summary>Orders flat objects on the road by time: each new one is slightly nearer than the previous one.</summary>
public sealed class OffsetsStack : Component
{
    public int Capacity { get; private set; }

    /// <summary>The nearest possible position.</summary>
    public Vector3 Start { get; private set; }

    /// <summary>The farthest position, behind everything that has ever been pushed.</summary>
    public Vector3 End { get; private set; }
    public Vector3 Step { get; private set; }

    /// <summary>1 on the axes used for ordering; positions on the others don't change.</summary>
    public Vector3 StepMask { get; private set; }
    public Vector3 StepInverseMask => Vector3.One - StepMask;
    public int ChildCount => Object.Children.Count;

    public void Init(int capacity, Vector3 preferredStart, Vector3 preferredEnd)
    {
        Capacity = capacity;
        Start = preferredStart;
        End = preferredEnd;
        Step = (End - Start) / capacity;
        StepMask = new Vector3(Step.X != 0 ? 1 : 0, Step.Y != 0 ? 1 : 0, Step.Z != 0 ? 1 : 0);
    }

    public Vector3 CalculateCurrentOffset()
    {
        var lastPosition = ChildCount > 0 ? Object.Children[^1].Position : End;
        return (lastPosition - Step) * StepMask;
    }

    /// <summary>Whether the offset is nearer than <see cref="Start"/>, which has to be 0 on the unused axes.</summary>
    public bool IsStackOverflow(Vector3 offset) => offset.X < Start.X || offset.Y < Start.Y || offset.Z < Start.Z;

    public void Push(SceneObject it)
    {
        var keptPosition = it.WorldPosition * StepInverseMask;
        var offset = CalculateCurrentOffset();
        it.SetParent(Object);
        it.Position = keptPosition + offset;

        if (!IsStackOverflow(offset))
            return;

        // The range is used up, so all objects move back and keep their order. The newest, one step nearer than Start, lands one
        // step behind End.
        var back = Step * (Capacity + 2);
        End += back;

        foreach (var child in Object.Children)
            child.Position += back;
    }
}
