using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <param name="Pivot">the joint, as drawn</param>
/// <param name="End">palm of a forearm, second grip of a weapon</param>
/// <param name="IsHidden">whether it is hidden until a clip shows it</param>
public sealed record FigurePart(string Id, string? Parent, XElement Group, float[] Pivot, float[]? End, bool IsHidden);

/// <summary>One drawn figure, after its base and the recolouring are applied.</summary>
/// <param name="styles">whose clips it plays, nearest first: its own type, its bases, its styles</param>
public sealed class FigureSource(string name, Rig rig, XElement root, string[] styles, FigurePart[] parts)
{
    public const string Folder = "art/creatures";

    public string Name { get; } = name;
    public string File => GetFile(Name);
    public Rig Rig { get; } = rig;
    public XElement Root { get; } = root;
    public FigurePart[] Parts { get; } = parts;

    /// <summary>
    /// The texture with the parts. Each figure has its own, so that the game loads only the figures it needs. Effects share one, because a
    /// fight may show many at once.
    /// </summary>
    public string TextureName => Name.StartsWith("fx") ? "effects" : $"figure-{Name}";

    public static string GetFile(string name) => $"{Folder}/{name}.svg";

    public float GetNumber(string attribute, float defaultValue) =>
        Sources.ParseFloats((string?)Root.Attribute(attribute), count: 1)?[0] ?? defaultValue;

    public FigurePart? FindPart(string id) => Array.Find(Parts, part => part.Id == id);

    public bool HasGun => FindPart("flash") != null;

    public IEnumerable<string> States => Rig.Clips.Names.Select(name => name.Split('.')[0]).Distinct();

    /// <summary>
    /// Returns the clip of a state: the figure's own version, else its base's, its style's or the common one; null if none suits it.
    /// </summary>
    public ClipSource? FindClip(string state)
    {
        int styleIndex = FindNearestStyleIndex(state);
        // Death2 must end like Death, so a common Death2 doesn't suit a figure with its own Death
        bool isDeathMoreSpecific = FindNearestStyleIndex("Death") < styleIndex;
        if (state == "Death2" && isDeathMoreSpecific)
            return null;

        string clipName = styleIndex < styles.Length ? $"{state}.{styles[styleIndex]}" : state;
        var clip = Rig.Clips.Find(clipName);

        // a rig's shared gun clips are only for figures with a gun; others may have their own
        bool isGunState = state is "Aim" or "Fire" or "Reload" or "Reload2";
        if (isGunState && !HasGun && clip?.File == Rig.Clips.SharedFile)
            return null;

        return clip;
    }

    /// <summary>Returns the index of the first style with its own version of a state, or the number of styles.</summary>
    int FindNearestStyleIndex(string state) => styles.TakeWhile(style => Rig.Clips.Find($"{state}.{style}") == null).Count();

    /// <summary>Returns a drawing in which every part is a separate picture.</summary>
    public Drawing CreateDrawing()
    {
        // parts may stick out of the artist's frame
        const int margin = 64;
        float[] frame = Sources.ParseFloats((string?)Root.Attribute("viewBox"), count: 4)!;
        float left = MathF.Floor(frame[0]) - margin;
        float top = MathF.Floor(frame[1]) - margin;
        float[] box = [left, top, MathF.Ceiling(frame[2]) + 2 * margin, MathF.Ceiling(frame[3]) + 2 * margin];
        return new Drawing(File, Name + "/", [.. Parts.Select(CreatePiece)]);

        Piece CreatePiece(FigurePart part)
        {
            string svg = Piece.CreateDocument(Root, box, [part.Group]);
            return new Piece(part.Id, svg, box, part.Pivot[0], part.Pivot[1], IsTrimmed: true, Metadata: null);
        }
    }
}
