using System.Text.Json;
using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <param name="Parent">id of another bone, or "root" or "road"</param>
public sealed record RigBone(string Id, string Parent, bool IgnoresParentAngle, bool Optional);

/// <param name="BendDirection">1 is clockwise in the drawing, -1 the other way</param>
public sealed record RigLimb(string[] Bones, int BendDirection);

/// <summary>A body plan: bones in drawing order, limbs that reach for a point, and the clips that move them.</summary>
public sealed class Rig
{
    public string Name { get; }
    public string File { get; }
    public ClipLibrary Clips { get; }

    /// <summary>Empty for objects, where every group of the drawing is a bone.</summary>
    public RigBone[] Bones { get; private set; } = [];

    /// <summary>Whether figures may only have the rig's parts. A rig for objects has no bones and accepts any parts.</summary>
    public bool HasBones => Bones.Length > 0;

    public RigLimb[] Legs { get; private set; } = [];

    /// <summary>The far arm, which reaches for the second grip of a weapon; null if there is none.</summary>
    public RigLimb? Grip { get; private set; }

    /// <summary>Values for the tracks that a clip lacks, such as "head.r", in the units of drawings.</summary>
    public Dictionary<string, float> Rest { get; } = [];

    /// <summary>The leg length for which the clips were made, in texels. Figures with longer legs take longer steps.</summary>
    public float LegLength { get; private set; } = 1;

    public bool IsClippedAtGround { get; private set; }

    /// <summary>Whether the rig has no faults. Figures can't be checked against a faulty one.</summary>
    public bool IsValid { get; }

    /// <summary>Parts that are drawn once for all figures of the rig.</summary>
    public XElement[] Parts { get; } = [];

    public static string GetFile(string name) => $"art/rigs/{name}.json";

    public Rig(Sources sources, string name)
    {
        Name = name;
        File = GetFile(name);
        IsValid = sources.ReadJson(File, Read);
        foreach (string fault in FindBoneFaults())
        {
            sources.Faults.Add(File, fault);
            IsValid = false;
        }

        string parts = $"art/rigs/{name}.svg";
        if (sources.Has(parts) && sources.ReadSvg(parts) is { } drawing)
            Parts = [.. drawing.Elements().Where(it => it.Name.LocalName == "g")];

        Clips = new ClipLibrary(sources, this);
    }

    IEnumerable<string> FindBoneFaults()
    {
        foreach (var (bone, count) in Bones.CountBy(bone => bone.Id))
        {
            if (count > 1)
                yield return $"duplicate bone \"{bone}\"";
        }

        foreach (string unknown in GetReferencedBones().Except(Bones.Select(bone => bone.Id)).Except(["root", "road"]))
            yield return $"unknown bone \"{unknown}\"";
    }

    IEnumerable<string> GetReferencedBones()
    {
        var parents = Bones.Select(bone => bone.Parent);
        var legBones = Legs.SelectMany(leg => leg.Bones);
        var gripBones = Grip?.Bones ?? [];
        var restBones = Rest.Keys.Select(track => track.Split('.')[0]);
        return [.. parents, .. legBones, .. gripBones, .. restBones];
    }

    void Read(JsonElement data)
    {
        CheckProperties(data, "bones", "legs", "grip", "leg", "cut", "rest");
        Bones = [.. GetItems(data, "bones").Select(ReadBone)];
        Legs = [.. GetItems(data, "legs").Select(ReadLimb)];
        Grip = data.TryGetProperty("grip", out var grip) ? ReadLimb(grip) : null;
        LegLength = data.TryGetProperty("leg", out var leg) ? leg.GetSingle() : 1;
        IsClippedAtGround = GetFlag(data, "cut");

        if (!data.TryGetProperty("rest", out var rest))
            return;

        foreach (var track in rest.EnumerateObject())
        {
            if (!Rest.TryAdd(track.Name, track.Value.GetSingle()))
                throw new FormatException($"duplicate track \"{track.Name}\"");
        }
    }

    static IEnumerable<JsonElement> GetItems(JsonElement data, string name) =>
        data.TryGetProperty(name, out var list) ? list.EnumerateArray() : [];

    static bool GetFlag(JsonElement data, string name) => data.TryGetProperty(name, out var flag) && flag.GetBoolean();

    /// <exception cref="FormatException">the data has any other property</exception>
    static void CheckProperties(JsonElement data, params string[] properties)
    {
        if (data.EnumerateObject().Select(it => it.Name).Except(properties).FirstOrDefault() is { } unknown)
            throw new FormatException($"unknown property \"{unknown}\"");
    }

    static RigBone ReadBone(JsonElement data)
    {
        CheckProperties(data, "id", "parent", "level", "optional");
        string id = data.GetProperty("id").GetString()!;
        string parent = data.GetProperty("parent").GetString()!;
        return new RigBone(id, parent, GetFlag(data, "level"), GetFlag(data, "optional"));
    }

    static RigLimb ReadLimb(JsonElement data)
    {
        var bones = data.GetProperty("bones").EnumerateArray().Select(bone => bone.GetString()!);
        return new RigLimb([.. bones], data.GetProperty("bend").GetInt32());
    }
}
