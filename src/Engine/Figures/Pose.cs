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
        public Vector2 At;
        public Vector2 Turn;
    }

    readonly Joint[] joints = NewJoints(figure);
    BoneValues[] values = new BoneValues[figure.Bones.Length + 2];
    BoneValues[] before = new BoneValues[figure.Bones.Length + 2];
    bool blends;

    public Figure Figure => figure;

    static Joint[] NewJoints(Figure figure)
    {
        var joints = new Joint[figure.Bones.Length + 2];
        joints[figure.Root].Turn = Vector2.UnitX;
        joints[figure.Road].Turn = Vector2.UnitX;
        return joints;
    }

    /// <summary>Whether everything below the ground is hidden.</summary>
    public bool IsCut { get; private set; }

    /// <summary>Saves the current pose, so that the next calls of <see cref="Take"/> can blend from it.</summary>
    public void Keep()
    {
        (before, values) = (values, before);
        blends = true;
    }

    /// <summary>Calculates the pose of a state at a time.</summary>
    /// <param name="time">in plays of the state</param>
    /// <param name="share">weight of the state against the saved pose, which is dropped at 1</param>
    public void Take(FigureState state, double time, float share = 1)
    {
        IsCut = figure.IsCut || state.Clip.IsCut;
        state.Read(time, values);
        blends &= share < 1;
        if (blends)
            Blend(share);
        foreach (int step in figure.Steps)
        {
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
    public Matrix3x2 Whole
    {
        get
        {
            ref readonly var root = ref values[figure.Root];
            return ToMatrix(root.Place * figure.Leg, Turns.FromDegrees(root.Turn), root.Scale * figure.Scale);
        }
    }

    /// <summary>Like <see cref="Whole"/>, for parts that are on the road and don't move with the figure.</summary>
    public Matrix3x2 OnRoad => Matrix3x2.CreateScale(figure.Scale);

    /// <summary>How far the body's joints extend to the left and right of the figure's position.</summary>
    public (float Left, float Right) Spread
    {
        get
        {
            var whole = Whole;
            float left = 0;
            float right = 0;
            for (int slot = 0; slot < figure.Bones.Length; slot++)
            {
                if (!figure.Bones[slot].IsCore)
                    continue;
                float x = joints[slot].At.X * whole.M11 + joints[slot].At.Y * whole.M21;
                left = MathF.Min(left, x);
                right = MathF.Max(right, x);
            }
            return (whole.M31 + left, whole.M31 + right);
        }
    }

    public float Opacity => values[figure.Root].Opacity;

    public float OpacityOf(int slot) => values[slot].Opacity;

    public Vector2 JointOf(int slot) => joints[slot].At;

    /// <summary>Returns the position of a forearm's palm, or of a weapon's second grip.</summary>
    public Vector2 EndOf(int slot) => Carry(slot, figure.Bones[slot].ToEnd);

    /// <summary>Transforms a part as drawn, relative to its joint, to the figure's local units.</summary>
    public Matrix3x2 PlaceOf(int slot) => ToMatrix(joints[slot].At, joints[slot].Turn, values[slot].Scale);

    static Matrix3x2 ToMatrix(Vector2 at, Vector2 turn, Vector2 scale) =>
        new(turn.X * scale.X, turn.Y * scale.X, -turn.Y * scale.Y, turn.X * scale.Y, at.X, at.Y);

    void Blend(float share)
    {
        var now = BoneValues.Flat(values);
        var old = BoneValues.Flat(before);
        for (int i = 0; i < now.Length; i++)
            now[i] = old[i] + (now[i] - old[i]) * share;
    }

    void Place(int slot)
    {
        var bone = figure.Bones[slot];
        ref readonly var own = ref values[slot];
        var turn = Turns.FromDegrees(own.Turn);
        joints[slot].At = Carry(bone.Parent, bone.FromParent) + own.Place * figure.Leg;
        joints[slot].Turn = bone.IsLevel ? turn : Turns.Add(joints[bone.Parent].Turn, turn);
    }

    /// <summary>Returns the current position of a point on a bone.</summary>
    /// <param name="point">relative to the bone's joint, as drawn</param>
    Vector2 Carry(int slot, Vector2 point)
    {
        ref readonly var joint = ref joints[slot];
        return joint.At + Turns.Add(joint.Turn, point * values[slot].Scale);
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
        var goal = figure.Bones[limb.Foot].Pivot + foot.Place * figure.Leg;
        var (upper, lower, end) = limb.Reach(joints[limb.Upper].At, goal);
        Turn(limb, upper, lower);
        joints[limb.Foot].At = end;
        joints[limb.Foot].Turn = Turns.FromDegrees(foot.Turn);
    }

    /// <summary>Moves the second hand to the weapon, as far as the clip's grip value says.</summary>
    void Grip(Limb limb)
    {
        Place(limb.Lower);
        var ownUpper = joints[limb.Upper].Turn;
        var ownLower = joints[limb.Lower].Turn;
        float share = values[limb.Lower].Grip;
        if (share <= 0)
        {
            Turn(limb, ownUpper, ownLower);
            return;
        }
        var goal = Carry(limb.Weapon, figure.Bones[limb.Weapon].ToEnd);
        var (upper, lower, _) = limb.Reach(joints[limb.Upper].At, goal);
        if (share < 1)
        {
            upper = Turns.Mix(ownUpper, upper, share);
            lower = Turns.Mix(ownLower, lower, share);
        }
        Turn(limb, upper, lower);
    }

    void Turn(Limb limb, Vector2 upper, Vector2 lower)
    {
        joints[limb.Upper].Turn = upper;
        joints[limb.Lower].At = Carry(limb.Upper, figure.Bones[limb.Lower].FromParent);
        joints[limb.Lower].Turn = lower;
    }
}
