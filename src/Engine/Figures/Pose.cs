namespace Skelmoor.Engine;

/// <summary>
/// Calculates the positions of all parts of a figure at one moment. Created for one figure and reused. Positions are in the figure's local
/// units, before the figure itself is moved.
/// </summary>
sealed class Pose(Figure figure)
{
    /// <summary>A bone's joint position and its rotation as a unit vector.</summary>
    struct Joint
    {
        public Vector2 Position;
        public Vector2 Rotation;
    }

    readonly Joint[] joints = CreateJoints(figure);
    BoneValues[] values = new BoneValues[figure.SlotCount];

    /// <summary>The values of the saved pose, from which the current one blends.</summary>
    BoneValues[] before = new BoneValues[figure.SlotCount];

    bool isBlending;

    public Figure Figure => figure;

    static Joint[] CreateJoints(Figure figure)
    {
        var joints = new Joint[figure.SlotCount];
        joints[figure.Root].Rotation = Vector2.UnitX;
        joints[figure.Road].Rotation = Vector2.UnitX;
        return joints;
    }

    /// <summary>Whether everything below the ground is hidden.</summary>
    public bool IsClippedAtGround { get; private set; }

    /// <summary>Saves the current pose, so that the next calls of <see cref="Calculate"/> can blend from it.</summary>
    public void Save()
    {
        (before, values) = (values, before);
        isBlending = true;
    }

    /// <summary>Calculates the pose of a state at a time.</summary>
    /// <param name="time">in plays of the state</param>
    /// <param name="blendWeight">weight of the state against the saved pose, which is dropped at 1</param>
    public void Calculate(FigureState state, double time, float blendWeight = 1)
    {
        IsClippedAtGround = figure.IsClippedAtGround || state.Clip.IsClippedAtGround;
        state.Read(time, values);

        if (blendWeight >= 1)
            isBlending = false;
        if (isBlending)
            Blend(blendWeight);

        foreach (int step in figure.Steps)
        {
            // A negative step is the complement of a limb's index.
            if (step >= 0)
                Place(step);
            else
                Place(figure.Limbs[~step]);
        }
    }

    /// <summary>
    /// Transforms the figure's local units to those of its object, including hops, falls and shrinking from the clip. The root's scale
    /// also moves its children, as any bone's does, because clips are made with a preview that shows it so.
    /// </summary>
    public Matrix3x2 ToObject
    {
        get
        {
            ref readonly var root = ref values[figure.Root];
            return ToMatrix(root.Position * figure.LegScale, Rotations.FromDegrees(root.Angle), root.Scale * figure.Scale);
        }
    }

    /// <summary>Like <see cref="ToObject"/>, for parts that are on the road and don't move with the figure.</summary>
    public Matrix3x2 RoadToObject => Matrix3x2.CreateScale(figure.Scale);

    /// <summary>How far the body's joints extend to the left and right of the figure's position.</summary>
    public (float Left, float Right) Extent
    {
        get
        {
            var whole = ToObject;
            float left = 0;
            float right = 0;
            for (int slot = 0; slot < figure.Bones.Length; slot++)
            {
                if (!figure.Bones[slot].IsRequired)
                    continue;

                float x = joints[slot].Position.X * whole.M11 + joints[slot].Position.Y * whole.M21;
                left = MathF.Min(left, x);
                right = MathF.Max(right, x);
            }

            return (whole.M31 + left, whole.M31 + right);
        }
    }

    public float Opacity => values[figure.Root].Opacity;

    public float GetOpacity(int slot) => values[slot].Opacity;

    public Vector2 GetJointPosition(int slot) => joints[slot].Position;

    /// <summary>Returns the position of a forearm's palm, or of a weapon's second grip.</summary>
    public Vector2 GetEndPosition(int slot) => TransformPoint(slot, figure.Bones[slot].EndOffset);

    /// <summary>Transforms a part as drawn, relative to its joint, to the figure's local units.</summary>
    public Matrix3x2 GetTransform(int slot) => ToMatrix(joints[slot].Position, joints[slot].Rotation, values[slot].Scale);

    static Matrix3x2 ToMatrix(Vector2 position, Vector2 rotation, Vector2 scale) =>
        new(rotation.X * scale.X, rotation.Y * scale.X, -rotation.Y * scale.Y, rotation.X * scale.Y, position.X, position.Y);

    void Blend(float blendWeight)
    {
        var now = BoneValues.AsSpan(values);
        var old = BoneValues.AsSpan(before);
        for (int i = 0; i < now.Length; i++)
            now[i] = old[i] + (now[i] - old[i]) * blendWeight;
    }

    void Place(int slot)
    {
        var bone = figure.Bones[slot];
        ref readonly var own = ref values[slot];
        var rotation = Rotations.FromDegrees(own.Angle);
        joints[slot].Position = TransformPoint(bone.Parent, bone.ParentOffset) + own.Position * figure.LegScale;
        joints[slot].Rotation = bone.IgnoresParentAngle ? rotation : Rotations.Add(joints[bone.Parent].Rotation, rotation);
    }

    /// <summary>Returns the current position of a point on a bone.</summary>
    /// <param name="point">relative to the bone's joint, as drawn</param>
    Vector2 TransformPoint(int slot, Vector2 point)
    {
        ref readonly var joint = ref joints[slot];
        return joint.Position + Rotations.Add(joint.Rotation, point * values[slot].Scale);
    }

    void Place(Limb limb)
    {
        if (limb.Foot >= 0)
            Step(limb);
        else
            Grip(limb);
    }

    /// <summary>Bends a leg so that its foot stands where the clip puts it, regardless of the hips.</summary>
    void Step(Limb limb)
    {
        ref readonly var foot = ref values[limb.Foot];
        var target = figure.Bones[limb.Foot].Pivot + foot.Position * figure.LegScale;
        var (upper, lower, end) = limb.Solve(joints[limb.Upper].Position, target);
        Rotate(limb, upper, lower);
        joints[limb.Foot].Position = end;
        joints[limb.Foot].Rotation = Rotations.FromDegrees(foot.Angle);
    }

    /// <summary>Moves the second hand to the weapon, as far as the clip's grip value says.</summary>
    void Grip(Limb limb)
    {
        // The upper arm and the weapon are already in place; see FigureSteps.
        Place(limb.Lower);

        var ownUpper = joints[limb.Upper].Rotation;
        var ownLower = joints[limb.Lower].Rotation;
        float gripStrength = values[limb.Lower].Grip;
        if (gripStrength <= 0)
        {
            Rotate(limb, ownUpper, ownLower);
            return;
        }

        var target = TransformPoint(limb.Weapon, figure.Bones[limb.Weapon].EndOffset);
        var (upper, lower, _) = limb.Solve(joints[limb.Upper].Position, target);
        if (gripStrength < 1)
        {
            upper = Rotations.Lerp(ownUpper, upper, gripStrength);
            lower = Rotations.Lerp(ownLower, lower, gripStrength);
        }

        Rotate(limb, upper, lower);
    }

    void Rotate(Limb limb, Vector2 upper, Vector2 lower)
    {
        joints[limb.Upper].Rotation = upper;
        joints[limb.Lower].Position = TransformPoint(limb.Upper, figure.Bones[limb.Lower].ParentOffset);
        joints[limb.Lower].Rotation = lower;
    }
}
