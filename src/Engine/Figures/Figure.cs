namespace Skelmoor.Engine;

/// <summary>
/// A cut-out creature, thing or effect: its parts, their hierarchy, and the states that it can play. Immutable and shared by any number of
/// animators. <see cref="Figures"/> finds them by name.
/// </summary>
public sealed class Figure
{
    readonly BakedFigure baked;
    readonly FigureState[] states;

    internal Figure(BakedFigure baked, Clip[] clips, Func<string, Sprite?> findSprite)
    {
        this.baked = baked;
        Rim = baked.Rim == "" ? Color.Clear : Color.FromHex(baked.Rim);
        Bones = [.. baked.Bones.Select(CreateBone)];
        Limbs = [.. baked.Legs.Select(leg => new Limb(leg, baked.Bones, weapon: -1))];

        int weapon = FindBone("weapon");
        if (baked.Grip != null && weapon >= 0 && baked.Bones[weapon].End != null)
            Limbs = [.. Limbs, new Limb(baked.Grip, baked.Bones, weapon)];

        Steps = FigureSteps.Sort(Bones, Limbs);

        var rest = GetRestValues();
        states = [.. baked.States.Select(entry => CreateState(entry.Key, entry.Value))];

        Bone CreateBone(BakedBone bone) => new(bone, baked, findSprite($"{baked.Name}/{bone.Id}"));

        FigureState CreateState(string name, BakedState state) => new(name, clips[state.ClipIndex], state.Seconds, rest, FindSlot);
    }

    public string Name => baked.Name;

    /// <summary>Size in the game relative to the drawing.</summary>
    public float Scale => baked.Scale;

    /// <summary>Height above the road at which an effect happens.</summary>
    public float Elevation => baked.Elevation;

    /// <summary>Radius of the body on the road.</summary>
    public float Radius => baked.Radius;

    /// <summary>Height of the health bar above the ground.</summary>
    public float BarHeight => baked.BarHeight;

    /// <summary>Middle of the head, when the figure faces right. Not 0, because zombies stoop.</summary>
    public float HeadX => baked.HeadX;

    /// <summary>Middle of the fallen body, when the figure faces right.</summary>
    public float CorpseX => baked.CorpseX;

    public bool HasShadow => baked.HasShadow;

    /// <summary>Whether everything below the ground is hidden, in all states.</summary>
    internal bool IsClippedAtGround => baked.IsClippedAtGround;

    /// <summary>The colour of the light outline around the whole body; transparent for most.</summary>
    internal Color Rim { get; }

    /// <summary>Leg length relative to the rig's; positions in clips are multiplied by it.</summary>
    internal float LegScale => baked.LegScale;

    /// <summary>
    /// The bones in drawing order. A bone's slot is its index here; the two slots after the last one, <see cref="Root"/> and
    /// <see cref="Road"/>, belong to the figure as a whole.
    /// </summary>
    internal Bone[] Bones { get; }

    /// <summary>The legs, followed by the arm that holds a weapon, if there is one.</summary>
    internal Limb[] Limbs { get; }

    /// <summary>The order in which bones and limbs are positioned.</summary>
    internal int[] Steps { get; }
    internal int Root => Bones.Length;
    internal int Road => Bones.Length + 1;

    /// <summary>The number of slots: the bones, <see cref="Root"/> and <see cref="Road"/>.</summary>
    internal int SlotCount => Bones.Length + 2;

    public IReadOnlyCollection<string> StateNames => baked.States.Keys;

    /// <summary>
    /// Starts reading the textures on another thread, for a figure that will be shown soon. Otherwise its first frame waits for them.
    /// </summary>
    public void Prepare()
    {
        foreach (var bone in Bones)
            bone.Sprite?.Texture.Prepare();
    }

    public bool HasState(int hash) => FindState(hash) != null;

    /// <summary>Returns the duration of one play of a state; 0 if the figure doesn't have it.</summary>
    public float GetSeconds(int hash) => FindState(hash)?.Seconds ?? 0;

    internal FigureState? FindState(int hash)
    {
        foreach (var state in states)
        {
            if (state.Hash == hash)
                return state;
        }

        return null;
    }

    /// <summary>The state that plays unless another is chosen.</summary>
    internal FigureState? Default => FindState(Animator.Hash("Idle")) ?? states.FirstOrDefault();

    /// <summary>Returns the slot of a part; -1 if the figure doesn't have it.</summary>
    internal int FindBone(string id)
    {
        for (int i = 0; i < Bones.Length; i++)
        {
            if (Bones[i].Id == id)
                return i;
        }

        return -1;
    }

    int FindSlot(string track) => track == "root" ? Root : FindBone(track);

    BoneValues[] GetRestValues()
    {
        var rest = new BoneValues[SlotCount];
        Array.Fill(rest, BoneValues.Rest);

        for (int slot = 0; slot < Bones.Length; slot++)
            rest[slot].Set(baked.Bones[slot].Rest);

        rest[Root].Set(baked.Rest);
        return rest;
    }

    public override string ToString() => Name;
}
