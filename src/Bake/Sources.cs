using System.Globalization;
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>The folder that the authors write in. Files are named by their path in it, as faults name them.</summary>
public sealed class Sources(string folder, Faults faults)
{
    public Faults Faults { get; } = faults;

    /// <summary>The files of one folder in a fixed order; none if there is no such folder.</summary>
    public string[] Files(string below, string pattern)
    {
        string path = Path.Combine(folder, below);
        if (!Directory.Exists(path))
            return [];
        return [.. Directory.GetFiles(path, pattern).Select(file => $"{below}/{Path.GetFileName(file)}").Order(StringComparer.Ordinal)];
    }

    public string[] Folders(string below)
    {
        string path = Path.Combine(folder, below);
        if (!Directory.Exists(path))
            return [];
        return [.. Directory.GetDirectories(path).Select(it => Path.GetFileName(it)).Order(StringComparer.Ordinal)];
    }

    public bool Has(string file) => File.Exists(Path.Combine(folder, file));

    public string Text(string file) => File.ReadAllText(Path.Combine(folder, file));

    /// <summary>None if the file is missing or broken, which is noted.</summary>
    public JsonElement? Json(string file)
    {
        if (!Has(file))
        {
            Faults.Add(file, "this file is missing");
            return null;
        }
        try
        {
            return JsonSerializer.Deserialize<JsonElement>(Text(file));
        }
        catch (JsonException error)
        {
            Faults.Add(file, $"broken JSON in line {error.LineNumber + 1}");
            return null;
        }
    }

    /// <summary>None if the drawing is broken, which is noted.</summary>
    public XElement? Svg(string file)
    {
        try
        {
            return XElement.Parse(Text(file));
        }
        catch (XmlException error)
        {
            Faults.Add(file, $"broken SVG: {error.Message}");
            return null;
        }
    }

    /// <summary>Numbers parted by commas or blanks; none if one of them is no number or their count is another.</summary>
    public static float[]? Numbers(string? text, int count = 0)
    {
        if (text == null)
            return null;
        string[] words = text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (int i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers.Length == 0 || count > 0 && numbers.Length != count ? null : numbers;
    }
}
