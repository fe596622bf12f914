using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>The pictures of screens and scenes: each file is one picture of exactly its size.</summary>
public static partial class KitFolder
{
    public const string Folder = "art/kit";

    /// <summary>The main picture of the bus. The positions of its other pieces are relative to this picture's pivot.</summary>
    const string BusBody = "bus-body";

    /// <summary>Texels. A wider picture is a backdrop, which has a texture of its own.</summary>
    const int MaxSharedWidth = 2048;

    const string MetadataPrefix = "data-";

    // names of attributes after that prefix; the game doesn't get the ignored ones
    static readonly string[] metadataInTexels = ["slice", "pad"];
    static readonly string[] metadataInUnits = ["base", "content-down", "tint", "rotates", "start", "perches", "lamps", "pools", "sun"];
    static readonly string[] ignoredMetadata = ["pivot", "layer", "part", "shows"];

    public static Drawing[] Read(Sources sources, string folder)
    {
        string body = $"{Folder}/{folder}/{BusBody}.svg";
        float[] origin = [0, 0];
        // an invalid box is reported when the picture itself is read
        if (sources.Has(body) && sources.ReadSvg(body) is { } root)
            origin = ReadPivot(root, ParseViewBox(root) ?? new float[4]);

        var files = sources.GetFiles($"{Folder}/{folder}", "*.svg");
        return [.. files.Select(file => Read(sources, folder, file, origin)).OfType<Drawing>()];
    }

    /// <summary>
    /// Reads a folder's pictures, grouped by texture. They share one, except for backdrops, because a scene shows only one of many.
    /// </summary>
    public static IEnumerable<(string Name, Drawing[] Drawings)> ReadByTexture(Sources sources, string folder)
    {
        return Read(sources, folder).GroupBy(GetTexture).Select(texture => (texture.Key, texture.ToArray()));

        string GetTexture(Drawing drawing)
        {
            var piece = drawing.Pieces[0];
            return piece.Box[2] > MaxSharedWidth ? $"{folder}.{piece.Name}" : folder;
        }
    }

    static Drawing? Read(Sources sources, string folder, string file, float[] origin)
    {
        if (sources.ReadSvg(file) is not { } root)
            return null;
        if (sources.ReadViewBox(file, root) is not { } box)
            return null;

        CheckColors(root, Report);

        float[] pivot = ReadPivot(root, box);
        string name = Path.GetFileNameWithoutExtension(file);
        var metadata = ReadMetadata(root, origin, Report);
        var moving = MovingPieces.Extract(root, name, box, pivot, Report);
        if (moving.Length > 0)
        {
            metadata ??= [];
            // the game finds them by their numbers
            metadata["moving"] = [moving.Length];
        }

        string svg = Piece.CreateDocument(root, box, root.Elements());
        var mainPiece = new Piece(name, svg, box, pivot[0], pivot[1], IsTrimmed: false, metadata);
        return new Drawing(file, folder + "/", [mainPiece, .. moving]);

        void Report(string reason) => sources.Faults.Add(file, reason);
    }

    /// <summary>Reports colours that can't be read, because they would be drawn black.</summary>
    static void CheckColors(XElement root, Action<string> report)
    {
        foreach (var attribute in root.DescendantsAndSelf().Attributes())
        {
            string name = attribute.Name.LocalName;
            if (name is "fill" or "stroke" or "stop-color" && !ColorPattern().IsMatch(attribute.Value))
                report($"\"{attribute.Value}\" in {name} is not a colour like #2f7f78");
        }
    }

    [GeneratedRegex(@"^(none|#[0-9a-fA-F]{3}|#[0-9a-fA-F]{6}|url\(#[^)]+\))$")]
    private static partial Regex ColorPattern();

    static float[]? ParseViewBox(XElement root) => Sources.ParseFloats((string?)root.Attribute("viewBox"), count: 4);

    static float[] ReadPivot(XElement root, float[] box) =>
        Sources.ParseFloats((string?)root.Attribute("data-pivot"), count: 2) ?? [box[0] + box[2] / 2, box[1] + box[3] / 2];

    /// <summary>Reads the numbers that the game needs besides the picture, and converts them to its units.</summary>
    static Dictionary<string, float[]>? ReadMetadata(XElement root, float[] origin, Action<string> report)
    {
        var metadata = new Dictionary<string, float[]>();
        foreach (var attribute in root.Attributes().Where(it => it.Name.LocalName.StartsWith(MetadataPrefix)))
        {
            string name = attribute.Name.LocalName[MetadataPrefix.Length..];
            if (ignoredMetadata.Contains(name))
                continue;

            bool isPosition = name == "at";
            bool isInTexels = metadataInTexels.Contains(name);
            if (!isPosition && !isInTexels && !metadataInUnits.Contains(name))
                report($"unknown attribute data-{name}");
            else if (Sources.ParseFloats(attribute.Value, isPosition ? 2 : 0) is not { } numbers)
                report($"\"{attribute.Value}\" in data-{name} is not a number");
            else if (isPosition)
                metadata[name] = [(numbers[0] - origin[0]) / Drawing.TexelsPerUnit, (origin[1] - numbers[1]) / Drawing.TexelsPerUnit];
            else if (isInTexels)
                metadata[name] = [.. numbers.Select(number => number / Drawing.TexelsPerUnit)];
            else
                metadata[name] = numbers;
        }

        return metadata.Count > 0 ? metadata : null;
    }
}
