using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>Removes moving groups, and groups in front of them, from a backdrop. Each becomes a separate picture.</summary>
static class MovingPieces
{
    /// <summary>Motions, with a letter for each of their numbers: x and y are lengths, a is an angle, n isn't converted.</summary>
    static readonly Dictionary<string, string> motions = new()
    {
        ["turn"] = "a",
        ["sway"] = "xyan",
        ["way"] = "xyxynn",
        ["leap"] = "y",
        ["round"] = "xynn",
        ["copies"] = "n",
        ["grow"] = "nn",
        ["fade"] = "nn",
        ["flash"] = "nn",
        ["glow"] = "nn",
        ["front"] = "",
        ["ends"] = "n",
    };

    const string MetadataPrefix = "data-";

    /// <summary>How many texels a moving piece may stick out of the backdrop.</summary>
    const int Margin = 512;

    /// <summary>Removes these groups from the drawing, and returns them as pieces.</summary>
    /// <param name="pivot">pivot of the backdrop, to which the pieces' positions are relative</param>
    public static Piece[] Extract(XElement root, string name, float[] box, float[] pivot, Action<string> report)
    {
        XElement[] groups = [.. root.Descendants().Where(it => GetMetadataAttributes(it).Any())];
        float[] extendedBox = [box[0] - Margin, box[1] - Margin, box[2] + 2 * Margin, box[3] + 2 * Margin];
        var pieces = new Piece[groups.Length];
        foreach (var (i, group) in groups.Index())
        {
            if (group.Parent != root)
                report("a moving group must be directly below the root");

            float[] ownPivot = Sources.ParseFloats((string?)group.Attribute("data-pivot"), count: 2) ?? pivot;
            var metadata = Read(group, report);
            metadata["at"] = [(ownPivot[0] - pivot[0]) / Drawing.TexelsPerUnit, (pivot[1] - ownPivot[1]) / Drawing.TexelsPerUnit];

            // without its motion: a new tempo needs no new picture
            var stillGroup = new XElement(group.Name, group.Attributes().Except(GetMetadataAttributes(group)), group.Nodes());
            var definitions = root.Elements(root.Name.Namespace + "defs");
            string svg = Piece.CreateDocument(root, extendedBox, definitions.Append(stillGroup));
            pieces[i] = new Piece($"{name}.{i + 1}", svg, extendedBox, ownPivot[0], ownPivot[1], IsTrimmed: true, metadata);
        }

        foreach (var group in groups)
            group.Remove();

        return pieces;
    }

    static IEnumerable<XAttribute> GetMetadataAttributes(XElement group) =>
        group.Attributes().Where(it => it.Name.LocalName.StartsWith(MetadataPrefix));

    /// <summary>Reads a group's motions, by name, with their numbers in the game's units.</summary>
    static Dictionary<string, float[]> Read(XElement group, Action<string> report)
    {
        var metadata = new Dictionary<string, float[]>();
        foreach (var attribute in GetMetadataAttributes(group))
        {
            string motion = attribute.Name.LocalName[MetadataPrefix.Length..];
            if (motion == "pivot")
                continue;

            if (!motions.TryGetValue(motion, out string? kinds))
            {
                report($"unknown attribute data-{motion}");
                continue;
            }

            float[]? numbers = kinds == "" ? [] : Sources.ParseFloats(attribute.Value, kinds.Length);
            if (numbers == null)
                report($"data-{motion} needs {kinds.Length} numbers, not \"{attribute.Value}\"");
            else
                metadata[motion] = [.. numbers.Zip(kinds, ToUnits)];
        }

        return metadata;
    }

    /// <summary>
    /// Converts a number to the game's units. There y points up and angles are counterclockwise; in drawings it is the opposite.
    /// </summary>
    static float ToUnits(float number, char kind) => kind switch
    {
        'x' => number / Drawing.TexelsPerUnit,
        'y' => -number / Drawing.TexelsPerUnit,
        'a' => -number,
        _ => number,
    };
}
