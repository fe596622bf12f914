using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>
/// Takes the groups that move out of a backdrop, and those that stand in front of them. Each becomes a picture of its own.
/// </summary>
static class MovingPieces
{
    /// <summary>Motions, with a letter for each of their numbers: a length x or y, an angle a, or n for one that isn't converted.</summary>
    static readonly Dictionary<string, string> motions = new()
    {
        ["turn"] = "a", ["sway"] = "xyan", ["way"] = "xyxynn", ["leap"] = "y", ["round"] = "xynn", ["copies"] = "n", ["grow"] = "nn",
        ["fade"] = "nn", ["flash"] = "nn", ["glow"] = "nn", ["front"] = "", ["ends"] = "n",
    };

    /// <summary>How many texels a moving piece may stick out of the backdrop.</summary>
    const int Margin = 512;

    /// <summary>Takes the groups that move out of the drawing, and returns them as pieces.</summary>
    /// <param name="pivot">of the backdrop, from which their places count</param>
    public static Piece[] TakeOut(XElement root, string name, float[] box, float[] pivot, Action<string> fault)
    {
        XElement[] groups = [.. root.Descendants().Where(static it => Notes(it).Any())];
        float[] wide = [box[0] - Margin, box[1] - Margin, box[2] + 2 * Margin, box[3] + 2 * Margin];
        var pieces = new Piece[groups.Length];
        foreach (var (i, group) in groups.Index())
        {
            if (group.Parent != root)
                fault("what moves must lie directly in the root");
            float[] own = Sources.Numbers((string?)group.Attribute("data-pivot"), 2) ?? pivot;
            var notes = Read(group, fault);
            notes["at"] = [(own[0] - pivot[0]) / Drawing.TexelsPerUnit, (pivot[1] - own[1]) / Drawing.TexelsPerUnit];
            // without its notes: another tempo needs no new picture
            var shown = new XElement(group.Name, group.Attributes().Except(Notes(group)), group.Nodes());
            string svg = Piece.Document(root, wide, root.Elements(root.Name.Namespace + "defs").Append(shown));
            pieces[i] = new Piece($"{name}.{i + 1}", svg, wide, own[0], own[1], IsTrimmed: true, notes);
        }
        foreach (var group in groups)
            group.Remove();
        return pieces;
    }

    static IEnumerable<XAttribute> Notes(XElement group) => group.Attributes().Where(static it => it.Name.LocalName.StartsWith("data-"));

    static Dictionary<string, float[]> Read(XElement group, Action<string> fault)
    {
        var notes = new Dictionary<string, float[]>();
        foreach (var attribute in Notes(group))
        {
            string motion = attribute.Name.LocalName[5..];
            if (motion == "pivot")
                continue;
            if (!motions.TryGetValue(motion, out string? kinds))
            {
                fault($"unknown attribute data-{motion}");
                continue;
            }
            float[]? numbers = kinds == "" ? [] : Sources.Numbers(attribute.Value, kinds.Length);
            if (numbers == null)
                fault($"data-{motion} takes numbers, {kinds.Length} of them, not \"{attribute.Value}\"");
            else
                notes[motion] = [.. numbers.Zip(kinds, InUnits)];
        }
        return notes;
    }

    /// <summary>
    /// Returns a number as the game counts it. In a drawing y grows downwards and turns go clockwise, in the game it is the other way.
    /// </summary>
    static float InUnits(float number, char kind) => kind switch
    {
        'x' => number / Drawing.TexelsPerUnit,
        'y' => -number / Drawing.TexelsPerUnit,
        'a' => -number,
        _ => number,
    };
}
