using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// Draws the bus in other paints, one for each row of a table. Each is a separate texture, such as "bus-blue", so that the game loads only
/// those that it shows.
/// </summary>
public static partial class BusPaints
{
    public const string Folder = "bus";

    public const string IconFile = "art/kit/icons/paint.svg";

    public const string File = "art/paints.tsv";

    const string IconTexture = "paints";

    /// <summary>The paint in which the bus is drawn.</summary>
    const string DefaultPaint = "yellow";

    /// <summary>The tones in the drawings that each column replaces: the first with its colour, the others with shades of it.</summary>
    static readonly Dictionary<string, string[]> tones = new()
    {
        ["livery"] = ["#2f7f78", "#3d9a90", "#7fc0b4", "#24686a", "#1f565a", "#1c4c50", "#1b3b42"],
        ["roof"] = ["#f0dcae", "#fff1cf", "#ffd79a", "#cfae7c", "#b08c60", "#a07f56"],
        ["flash"] = ["#e0693c"],
    };

    /// <summary>Returns the names of all paints but the one in which the bus is drawn.</summary>
    public static IEnumerable<string> GetNames(Sources sources) =>
        new Table(sources, File, ["paint", .. tones.Keys]).Rows.Select(row => row.GetText("paint"))
            .Where(paint => paint != DefaultPaint);

    /// <summary>Returns a texture of the bus for each paint, and one with the icons of all paints.</summary>
    /// <param name="bus">the drawings of the bus</param>
    /// <param name="icon">the drawing from which "paints/paint_blue" and the other icons are made; null for no icons</param>
    public static List<(string Name, Drawing[] Drawings)> Read(Sources sources, IEnumerable<Drawing> bus, Drawing? icon)
    {
        if (!sources.Has(File))
            return [];

        if (!sources.Has(IconFile))
            sources.Faults.Add(IconFile, "this file is missing, but the icons of all paints are made from it");

        Drawing[] paintedDrawings = [.. bus.Where(IsPainted)];
        var paints = new List<(string, Drawing[])>();
        var icons = new List<Drawing>();
        var lines = new Dictionary<string, int>();
        AddIcon(DefaultPaint, swaps: []);

        foreach (var row in new Table(sources, File, ["paint", .. tones.Keys]).Rows)
        {
            string paint = row.GetText("paint");
            if (paint == DefaultPaint)
                row.Report($"{DefaultPaint} needs no row, because the bus is drawn in it");
            else if (!lines.TryAdd(paint, row.Line))
                row.Report($"duplicate paint {paint}, first in line {lines[paint]}");

            string texture = $"{Folder}-{paint}";
            var swaps = ReadSwaps(row);
            paints.Add((texture, [.. paintedDrawings.Select(it => Repaint(it, texture, swaps))]));
            AddIcon(paint, swaps);
        }

        if (icon != null)
            paints.Add((IconTexture, [.. icons]));

        return paints;

        void AddIcon(string paint, Dictionary<string, string> swaps)
        {
            if (icon == null)
                return;

            var paintIcon = new Drawing(icon.File, prefix: "", [icon.Pieces[0] with { Name = "paint_" + paint }]);
            icons.Add(Repaint(paintIcon, IconTexture, swaps));
        }
    }

    static bool IsPainted(Drawing drawing)
    {
        string livery = tones["livery"][0];
        return drawing.Pieces.Any(piece => piece.Svg.Contains(livery));
    }

    static Drawing Repaint(Drawing drawing, string texture, Dictionary<string, string> swaps)
    {
        return new Drawing(drawing.File, texture + "/", [.. drawing.Pieces.Select(RepaintPiece)]);

        Piece RepaintPiece(Piece piece) =>
            piece with { Svg = Hex().Replace(piece.Svg, color => swaps.GetValueOrDefault(color.Value, color.Value)) };
    }

    static Dictionary<string, string> ReadSwaps(Table.Row row)
    {
        var swaps = new Dictionary<string, string>();
        foreach (var (column, columnTones) in tones)
        {
            string hex = "#" + row.GetText(column);
            if (Hex().Match(hex).Value != hex)
            {
                row.Report($"\"{row.GetText(column)}\" in column \"{column}\" is not a colour like 2f7f78");
                continue;
            }

            foreach (string tone in columnTones)
                swaps[tone] = GetShade(Parse(hex), GetLightness(tone), GetLightness(columnTones[0]));
        }

        return swaps;
    }

    /// <summary>Returns a tone of the new colour. A darker one keeps its ratio to the plain tone, a lighter one its distance.</summary>
    static string GetShade(Vector3 color, float toneLightness, float plainLightness)
    {
        var shade = toneLightness < plainLightness
            ? color * (toneLightness / plainLightness)
            : color + new Vector3(toneLightness - plainLightness);
        var limitedShade = Vector3.Min(shade, new Vector3(byte.MaxValue));
        return $"#{(int)limitedShade.X:x2}{(int)limitedShade.Y:x2}{(int)limitedShade.Z:x2}";
    }

    static float GetLightness(string hex) => Vector3.Dot(Parse(hex), new Vector3(0.3f, 0.59f, 0.11f));

    static Vector3 Parse(string hex)
    {
        int all = int.Parse(hex[1..], NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new Vector3(all >> 16, all >> 8 & 0xFF, all & 0xFF);
    }

    [GeneratedRegex("#[0-9a-f]{6}")]
    private static partial Regex Hex();
}
