namespace Skelmoor.Tests;

/// <summary>
/// Makes a small person with one leg and a long gun, and the clips that move it. These are just enough parts to cover every rule of
/// posing.
/// </summary>
static class Doll
{
    /// <summary>The parts as they are drawn, from the back to the front. Bones refer to one another by their index here.</summary>
    static readonly string[] order =
        ["arm_far", "forearm_far", "thigh", "foot", "shin", "hips", "torso", "head", "weapon", "flash", "arm_near", "forearm_near"];

    static readonly BakedBone[] bones =
    [
        Bone("arm_far", "torso", 3, 25),
        Bone("forearm_far", "arm_far", 3, 19, end: [3, 13]),
        Bone("thigh", "hips", -2, 14),
        Bone("foot", "root", -2, 2, ignoresParentAngle: true),
        Bone("shin", "thigh", -2, 8),
        Bone("hips", "root", 0, 15),
        Bone("torso", "hips", 0, 16),
        Bone("head", "torso", 0.5f, 28, ignoresParentAngle: true),
        Bone("weapon", "forearm_near", -3, 13, end: [6, 14], ignoresParentAngle: true),
        Bone("flash", "weapon", 12, 15) with { Rest = new() { ["a"] = 0 } }, // the muzzle flash, invisible unless a clip shows it
        Bone("arm_near", "torso", -3, 25),
        Bone("forearm_near", "arm_near", -3, 19, end: [-3, 13]),
    ];

    // The keys of a track are named after its bone and channel: x, y, r (angle), sy (height) and grip (the far hand's hold on the weapon).
    static readonly BakedClip walk = Clip("Move", loop: true, new()
    {
        ["hips.y"] = [Key(0, -0.5f), Key(0.25f, 0.25f), Key(0.5f, -0.5f), Key(0.75f, 0.25f), Key(1, -0.5f)],
        ["torso.r"] = [Key(0, -4), Key(0.2f, -2), Key(0.6f, 5), Key(1, -4)],
        ["foot.x"] = [Key(0, 4, KeyEase.Linear), Key(0.5f, -4), Key(1, 4)],
        ["foot.y"] = [Key(0, 0), Key(0.5f, 0), Key(0.75f, 3), Key(1, 0)],
        ["foot.r"] = [Key(0, 0), Key(0.5f, 0), Key(0.6f, -20), Key(1, 0)],
        ["arm_near.r"] = [Key(0, 60)],
    }) with
    { Stride = 20 };

    /// <summary>Strikes at 0.42. From 0.9 on, the picture is frozen.</summary>
    static readonly BakedClip blow = Clip("Melee", loop: false, new()
    {
        ["torso.r"] = [Key(0, 0), Key(0.3f, 20, KeyEase.In), Key(0.42f, -15, KeyEase.Out), Key(1, 0)],
        ["torso.sy"] = [Key(0, 1), Key(0.3f, 1.2f), Key(1, 1)],
        ["arm_near.r"] = [Key(0, 20), Key(0.3f, 130), Key(0.42f, 40), Key(1, 20)],
        ["forearm_far.r"] = [Key(0, 35)],
        ["forearm_far.grip"] = [Key(0, 0), Key(0.3f, 0.4f, KeyEase.Hold), Key(0.6f, 1), Key(1, 1)],
        ["hips.x"] = [Key(0, 0), Key(0.42f, 3), Key(1, 0)],
    }) with
    { Events = [new(0.42f, IsEndOfMovement: false), new(0.9f, IsEndOfMovement: true)] };

    static readonly BakedClip idle = Clip("Idle", loop: true, new() { ["head.r"] = [Key(0, 0), Key(0.5f, 6), Key(1, 0)] });

    static readonly BakedClip burst = Clip("Fire", loop: true, []) with
    {
        Events = [Shot(0.05f), Shot(0.3f), Shot(0.55f), Shot(1)],
    };

    static readonly BakedClip coins = Clip("Loot", loop: false, []) with
    {
        LoopStart = 0.75f,
        Events = [Shot(0.5f), Shot(0.8f)],
    };

    public static Figure Figure { get; } = Create("doll", scale: 1);

    public static Figure Create(string name, float scale, Sprite? sprite = null)
    {
        BakedClip[] clips = [walk, blow, idle, burst, coins];
        var states = clips.Select((clip, i) => (clip.Name, new BakedState(i, Seconds: clip == idle ? 2 : 0.5f))).ToDictionary();
        var baked = new BakedFigure(
            name, scale, Elevation: 0, LegScale: 1.1f, Radius: 8, BarHeight: 40, HeadX: 0, CorpseX: 0, IsClippedAtGround: false,
            HasShadow: true, bones, [Limb(bendDirection: -1, "thigh", "shin", "foot")],
            Limb(bendDirection: 1, "arm_far", "forearm_far"), states);
        Figures.Add(new BakedFigures([baked], clips), part => sprite);
        return Figures.Get(name);
    }

    static BakedBone Bone(string id, string parent, float x, float y, float[]? end = null, bool ignoresParentAngle = false) =>
        new(id, Array.IndexOf(order, parent), ignoresParentAngle, IsRequired: true, x, y, end, Rest: null);

    static BakedLimb Limb(int bendDirection, params string[] ids) => new([.. ids.Select(id => Array.IndexOf(order, id))], bendDirection);

    static BakedClip Clip(string name, bool loop, Dictionary<string, BakedKey[]> tracks) =>
        new(name, loop, Stride: 0, LoopStart: null, IsClippedAtGround: false, Events: [], tracks);

    static BakedEvent Shot(float at) => new(at, IsEndOfMovement: false);

    static BakedKey Key(float at, float value, KeyEase ease = KeyEase.Smooth) => new(at, value, ease);
}
