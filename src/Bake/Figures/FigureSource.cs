using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <param name="Pivot">the joint, as drawn</param>
/// <param name="End">palm of a forearm, second grip of a weapon</param>
/// <param name="IsHidden">until a clip shows it</param>
public sealed record FigurePart(string Id, string? Parent, XElement Group, float[] Pivot, float[]? End, bool IsHidden);

/// <summary>One drawn figure, after the figure that it stands on and the recolouring are applied.</summary>
public sealed class FigureSource
{
    public const string Folder = "art/creatures";

    public string Name { get; }
    public string File => FileOf(Name);
    public Rig Rig { get; }
    public XElement Root { get; }

    /// <summary>Whose clips it plays, nearest first: its own type, the figures that it stands on, its styles.</summary>
    public string[] Styles { get; }
    public FigurePart[] Parts { get; }

    public static string FileOf(string name) => $"{Folder}/{name}.svg";

    public FigureSource(string name, Rig rig, XElement root, string[] styles, FigurePart[] parts)
    {
        Name = name;
        Rig = rig;
        Root = root;
        Styles = styles;
        Parts = parts;
    }

    public float Number(string attribute, float otherwise) => Sources.Numbers((string?)Root.Attribute(attribute), 1)?[0] ?? otherwise;

    public FigurePart? Part(string id) => Array.Find(Parts, part => part.Id == id);

    /// <summary>The clip of a state: the figure's own version, else its base's, else its style's, else the common one.</summary>
    /// <param name="type">plays its own clips even on a borrowed body</param>
    public ReadClip? Clip(string state, string type)
    {
        if (state is "Aim" or "Fire" or "Reload" or "Reload2" && Part("flash") == null)
            return null;
        return Styles.Prepend(type).Select(style => Rig.Clips.Find($"{state}.{style}")).FirstOrDefault(clip => clip != null) ?? Rig.Clips.Find(state);
    }

    public IEnumerable<string> States => Rig.Clips.Names.Select(name => name.Split('.')[0]).Distinct();

    /// <summary>Every part as a picture of its own.</summary>
    /// <param name="name">of the type that wears them</param>
    public Drawing Drawing(string name)
    {
        const int reach = 64;
        float[] box = Sources.Numbers((string?)Root.Attribute("viewBox"), 4)!;
        float[] wide = [MathF.Floor(box[0]) - reach, MathF.Floor(box[1]) - reach, MathF.Ceiling(box[2]) + 2 * reach, MathF.Ceiling(box[3]) + 2 * reach];
        return new Drawing(File, name + "/", [.. Parts.Select(part => new Piece(
            part.Id, Piece.Document(Root, wide, [part.Group]), wide, part.Pivot[0], part.Pivot[1], IsTrimmed: true, Notes: null))]);
    }
}
