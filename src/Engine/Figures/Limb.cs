namespace Skelmoor.Engine;

/// <summary>
/// Two pieces that reach for a point (inverse kinematics): a leg for where its foot stands, the second arm for the weapon. Works with
/// <see cref="Rotations"/>, so no angle is ever calculated.
/// </summary>
sealed class Limb
{
    /// <summary>A limb that is fully stretched or folded has no bending direction, so it always keeps this much slack.</summary>
    const float Slack = 0.0025f;

    readonly float upperLength;
    readonly float lowerLength;
    readonly Vector2 upperDirection;
    readonly Vector2 lowerDirection;
    readonly int bendDirection;

    /// <param name="weapon">the bone whose second grip an arm holds; -1 for a leg</param>
    public Limb(BakedLimb baked, BakedBone[] bones, int weapon)
    {
        Upper = baked.BoneIndices[0];
        Lower = baked.BoneIndices[1];
        Foot = baked.BoneIndices.Length > 2 ? baked.BoneIndices[2] : -1;
        Weapon = weapon;
        bendDirection = baked.BendDirection;

        var upperPivot = Pivot(bones[Upper]);
        var lowerPivot = Pivot(bones[Lower]);
        var end = Foot >= 0 ? Pivot(bones[Foot]) : Palm(bones[Lower]);
        upperLength = Vector2.Distance(upperPivot, lowerPivot);
        lowerLength = Vector2.Distance(lowerPivot, end);
        upperDirection = (lowerPivot - upperPivot) / upperLength;
        lowerDirection = (end - lowerPivot) / lowerLength;
    }

    public int Upper { get; }
    public int Lower { get; }

    /// <summary>-1 for an arm.</summary>
    public int Foot { get; }

    /// <summary>-1 for a leg.</summary>
    public int Weapon { get; }

    /// <summary>
    /// Returns the rotations of both pieces that bring the end as close to the target as possible, and its resulting position.
    /// </summary>
    public (Vector2 Upper, Vector2 Lower, Vector2 End) Solve(Vector2 from, Vector2 target)
    {
        float a = upperLength;
        float b = lowerLength;
        var offset = target - from;
        float fullDistance = offset.Length();
        var direction = fullDistance > 0 ? offset / fullDistance : Vector2.UnitX;
        float distance = Math.Clamp(fullDistance, MathF.Abs(a - b) + Slack, a + b - Slack);

        // The law of cosines gives the angle between the upper piece and the direction of the target.
        float cosine = (a * a + distance * distance - b * b) / (2 * a * distance);
        float sine = MathF.Sqrt(MathF.Max(0, 1 - cosine * cosine));

        // The upper piece turns away from the side to which the joint bends the lower one.
        var first = Rotations.Add(direction, new Vector2(cosine, -bendDirection * sine));
        var end = direction * distance;
        var second = (end - first * a) / b;
        return (Rotations.Subtract(first, upperDirection), Rotations.Subtract(second, lowerDirection), from + end);
    }

    static Vector2 Pivot(BakedBone bone) => new(bone.PivotX, bone.PivotY);

    static Vector2 Palm(BakedBone forearm)
    {
        // Every forearm has a palm.
        float[] palm = forearm.End!;
        return new Vector2(palm[0], palm[1]);
    }
}
