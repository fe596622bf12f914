/*
 * Turns one figure at a time into the record that the game loads, and gathers the clips of all
 * baked figures in one shared list. A baked state holds only an index into that list, so the list
 * must be read after the last figure is baked. Errors in the sources go to the collected faults
 * and don't stop the baking, so a figure is returned even if its states or clips are faulty. The
 * list and its index are plain collections, so calls that bake figures must not overlap.
 */
namespace Skelmoor.Bake;

/// <summary>Turns figures into what the game loads, and checks that each has the states that the game plays.</summary>
public sealed class FigureBaker(Sources sources, Bodies bodies, BehaviourStates behaviours)
{
    /// <summary>
    /// A clip's position here is the index stored in the states, so clips may only be appended,
    /// never sorted or removed.
    /// </summary>
    readonly List<BakedClip> clips = [];
    /// <summary>
    /// Compares by reference: figures that share a rig get the same clip object from its library,
    /// and so the same index, without comparing keys.
    /// </summary>
    readonly Dictionary<BakedClip, int> clipIndices = new(ReferenceEqualityComparer.Instance);

    public BakedClip[] Clips => [.. clips];

    public BakedFigure Bake(FigureSource source)
    {
        string type = Bodies.RemoveSkinNumber(source.Name);
        var body = bodies.Find(source.Name);
        var rig = source.Rig;
        // Only figures with legs need a row. Without one, the baking goes on with the default
        // body.
        if (body == null && rig.Legs.Length > 0)
            sources.Faults.Add(Bodies.File, $"{type} has a figure but no row");

        var states = BakeStates(source, body ?? Body.Default);
        CheckStates(source, type);

        bool hasSecondGrip = source.FindPart("weapon")?.End != null;
        string rim = (string?)source.Root.Attribute("data-rim") ?? "";
        return new BakedFigure(
            source.Name,
            Scale: source.GetNumber("data-scale", defaultValue: 1),
            Elevation: source.GetNumber("data-lift", defaultValue: 0),
            LegScale: GetLegScale(source),
            Radius: body?.Radius ?? Body.Default.Radius,
            // FigureMeasurer fills in these three
            BarHeight: 0, HeadX: 0, CorpseX: 0,
            IsClippedAtGround: rig.IsClippedAtGround,
            HasShadow: rig.Legs.Length > 0,
            Bones: [.. source.Parts.Select(part => CreateBone(rig, part, FindPartIndex))],
            Legs: [.. rig.Legs.Select(CreateLimb)],
            Grip: hasSecondGrip && rig.Grip is { } grip ? CreateLimb(grip) : null,
            States: states,
            Rest: GetRestValues(rig, "root"),
            Rim: rim.TrimStart('#'));

        // The bones are baked in the order of the parts, so this index is valid for both. A part
        // that isn't drawn gives -1.
        int FindPartIndex(string id) => Array.FindIndex(source.Parts, part => part.Id == id);

        // drawings count angles clockwise, the game counterclockwise
        BakedLimb CreateLimb(RigLimb limb) => new([.. limb.Bones.Select(FindPartIndex)], -limb.BendDirection);
    }

    static BakedBone CreateBone(Rig rig, FigurePart part, Func<string, int> findPartIndex)
    {
        // an object's rig has no bones: each part of the drawing is one
        var bone = Array.Find(rig.Bones, it => it.Id == part.Id)
            ?? new RigBone(part.Id, part.Parent ?? "root", IgnoresParentAngle: false, Optional: true);
        // "root" and "road" are fixed parents instead of parts, so they must be handled before the
        // search, which wouldn't find them.
        int parent = bone.Parent switch
        {
            "root" => BakedBone.Root,
            "road" => BakedBone.Road,
            _ => findPartIndex(bone.Parent),
        };

        // An opacity that the rig sets at rest wins over the hidden mark, because TryAdd keeps an
        // existing value.
        var rest = GetRestValues(rig, part.Id);
        // "a" is the opacity
        if (part.IsHidden)
            rest.TryAdd("a", 0);

        return new BakedBone(
            part.Id,
            parent,
            bone.IgnoresParentAngle,
            IsRequired: !bone.Optional,
            PivotX: part.Pivot[0] / Drawing.TexelsPerUnit,
            PivotY: Channel.ConvertY(part.Pivot[1]),
            End: part.End is [var x, var y] ? [x / Drawing.TexelsPerUnit, Channel.ConvertY(y)] : null,
            rest);
    }

    /// <summary>Returns a bone's values at rest, by channel.</summary>
    static Dictionary<string, float> GetRestValues(Rig rig, string bone)
    {
        var rest = new Dictionary<string, float>();
        foreach (var (track, value) in rig.Rest)
        {
            // For example, "head.r" with 10 gives the bone "head" the value -10 for "r". Names
            // without exactly one dot are skipped.
            if (track.Split('.') is [var trackBone, var channel] && trackBone == bone)
                rest[channel] = Channel.Convert(channel, value);
        }

        return rest;
    }

    /// <summary>Returns the figure's leg length, relative to the length for which the clips were made.</summary>
    static float GetLegScale(FigureSource source)
    {
        // Only the first leg is measured. With 30 texels from hip to knee, 40 from knee to foot
        // and a rig length of 56, the scale is 70 / 56 = 1.25. The pivots aren't converted, so the
        // rig's length must be in texels, too.
        if (source.Rig.Legs is not [var leg, ..])
            return 1;

        var hip = GetPivot(leg.Bones[0]);
        var knee = GetPivot(leg.Bones[1]);
        var foot = GetPivot(leg.Bones[2]);
        return (Vector2.Distance(hip, knee) + Vector2.Distance(knee, foot)) / source.Rig.LegLength;

        Vector2 GetPivot(string bone)
        {
            // The first three bones of the leg must be drawn, because there is no fallback for a
            // missing one.
            float[] pivot = source.FindPart(bone)!.Pivot;
            return new Vector2(pivot[0], pivot[1]);
        }
    }

    Dictionary<string, BakedState> BakeStates(FigureSource source, Body body)
    {
        var states = new Dictionary<string, BakedState>();
        foreach (string state in source.States)
        {
            // CheckStates reports the missing states that matter.
            if (source.FindClip(state) is not { } clip)
                continue;

            // The duration belongs to the state, so figures can share a clip and still play it at
            // different speeds. The body's duration takes precedence over the clip's.
            states[state] = new BakedState(GetOrAddClipIndex(clip.BakedClip), body.GetSeconds(state) ?? clip.Seconds);
            CheckParts(source, clip);
        }

        return states;
    }

    /// <summary>
    /// Reports parts that a clip moves but the drawing of an object lacks. An empty group omits a part on purpose. Figures with bones were
    /// checked when the clip was read.
    /// </summary>
    void CheckParts(FigureSource source, ClipSource clip)
    {
        if (source.Rig.Bones.Length > 0)
            return;

        foreach (string part in clip.BakedClip.Tracks.Keys.Select(track => track.Split('.')[0]).Distinct())
        {
            // Searches the drawing instead of the figure's parts, because those leave out empty
            // groups.
            if (part != "root" && !source.Root.Elements().Any(group => (string?)group.Attribute("id") == part))
                sources.Faults.Add(clip.File, $"{clip.Name}: moves {part}, which {source.Name} doesn't have");
        }
    }

    int GetOrAddClipIndex(BakedClip clip)
    {
        if (clipIndices.TryGetValue(clip, out int index))
            return index;

        index = clips.Count;
        clips.Add(clip);
        clipIndices.Add(clip, index);
        return index;
    }

    void CheckStates(FigureSource source, string type)
    {
        // A copy, in which the behaviour's numbers can replace the general ones.
        var required = RequiredStates.GetStates(source, type).ToDictionary();
        var behaviourStates = behaviours.GetStates(type);
        foreach (var (state, events) in behaviourStates)
            required[state] = events;

        foreach (var (state, events) in required)
        {
            if (source.FindClip(state) is not { } clip)
            {
                // The state may be in a clip that couldn't be read, which has its own fault.
                if (!source.Rig.Clips.IsComplete)
                    continue;

                sources.Faults.Add(source.File, $"{type} has no state {state}");
                behaviours.ReportMissing(type, state);
                continue;
            }

            // A clip that neither sets nor inherits a stride has 0.
            if (state == "Move" && source.Rig.Legs.Length > 0 && clip.BakedClip.Stride <= 0)
                sources.Faults.Add(clip.File, $"{clip.Name} has no stride: feet would slide over the road");

            // this clip has three bursts, unless its behaviour says otherwise
            bool hasThreeBursts = clip.Name == "Death.burst" && !behaviourStates.ContainsKey(state);
            // If "Death" requires 1 event, "Death.burst" still needs 3; but with "Death 2" in the
            // behaviour's row it needs 2.
            int expectedEvents = hasThreeBursts ? 3 : events;
            if (clip.Events != expectedEvents)
                ReportWrongEventCount(source.Rig, clip, required, expectedEvents);
        }
    }

    /// <summary>Reports a wrong number of events, if possible for the clip from which this one inherits them.</summary>
    void ReportWrongEventCount(Rig rig, ClipSource clip, Dictionary<string, int> required, int expectedEvents)
    {
        while (clip.BaseName != null && rig.Clips.Find(clip.BaseName) is { } baseClip)
        {
            // If "Fire2" inherits 1 event from "Fire" and both need 2, the fault belongs to
            // "Fire". If "Fire" needs only 1, it is right and "Fire2" is reported. A state that
            // isn't required counts as 0.
            bool isBaseWrongToo = baseClip.Events == clip.Events && required.GetValueOrDefault(baseClip.State) == expectedEvents;
            if (!isBaseWrongToo)
                break;

            clip = baseClip;
        }

        // Several clips may lead to the same base, but equal faults are kept only once.
        sources.Faults.Add(clip.File, $"{clip.Name} has {clip.Events} events instead of {expectedEvents}");
    }
}
