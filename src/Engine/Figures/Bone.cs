namespace Skelmoor.Engine;

/// <summary>One part of a figure, as drawn: its joint and its parent.</summary>
sealed class Bone
{
    public Bone(BakedBone baked, BakedFigure figure, Sprite? sprite)
    {
        Id = baked.Id;
        Sprite = sprite;
        IgnoresParentAngle = baked.IgnoresParentAngle;
        IsRequired = baked.IsRequired;
        IsOnRoad = baked.Parent == BakedBone.Road;

        // The root and the road have the two slots after the last bone.
        Parent = baked.Parent switch
        {
            BakedBone.Root => figure.Bones.Length,
            BakedBone.Road => figure.Bones.Length + 1,
            _ => baked.Parent,
        };

        Pivot = new Vector2(baked.PivotX, baked.PivotY);

        var parent = baked.Parent >= 0 ? figure.Bones[baked.Parent] : null;
        ParentOffset = parent == null ? Pivot : Pivot - new Vector2(parent.PivotX, parent.PivotY);
        EndOffset = baked.End is [var x, var y] ? new Vector2(x, y) - Pivot : Vector2.Zero;
    }

    public string Id { get; }

    /// <summary>The part's picture; null if it is invisible.</summary>
    public Sprite? Sprite { get; }

    /// <summary>Slot of the parent; see <see cref="Figure.Bones"/>.</summary>
    public int Parent { get; }

    /// <summary>Whether the part ignores its parent's angle.</summary>
    public bool IgnoresParentAngle { get; }

    /// <summary>Whether every figure of this kind has the part. Only such parts cast the shadow.</summary>
    public bool IsRequired { get; }

    /// <summary>Whether the part is on the road and stays there while the figure hops.</summary>
    public bool IsOnRoad { get; }
    public Vector2 Pivot { get; }

    /// <summary>The offset from the parent's joint to this one.</summary>
    public Vector2 ParentOffset { get; }

    /// <summary>The offset from the joint to the palm of a forearm, or to the second grip of a weapon.</summary>
    public Vector2 EndOffset { get; }
}
