using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using System.Xml;
using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>Reads the source files of the content. Paths are relative to its folder.</summary>
public sealed class Sources(string folder, Faults faults)
{
    /// <summary>The maximum width and height of a drawing, which fits into every texture together with its margin.</summary>
    const int MaxSide = 4000;

    /// <summary>Some editors begin every file with this character.</summary>
    const char ByteOrderMark = '\uFEFF';

    public Faults Faults { get; } = faults;

    /// <summary>Whether all files that others refer to could be read. If not, valid references may seem to be broken.</summary>
    public bool AreComplete { get; private set; } = true;

    /// <summary>Reports an unusable file that others refer to.</summary>
    public void ReportUnusable(string file, string reason)
    {
        Faults.Add(file, reason);
        AreComplete = false;
    }

    /// <summary>Returns the files in a folder in a fixed order; none if the folder doesn't exist.</summary>
    public string[] GetFiles(string subfolder, string pattern)
    {
        string path = Path.Combine(folder, subfolder);
        if (!Directory.Exists(path))
            return [];

        var files = Directory.GetFiles(path, pattern).Select(file => $"{subfolder}/{Path.GetFileName(file)}");
        return [.. files.Order(StringComparer.Ordinal)];
    }

    public string[] GetFolders(string subfolder)
    {
        string path = Path.Combine(folder, subfolder);
        if (!Directory.Exists(path))
            return [];

        return [.. Directory.GetDirectories(path).Select(it => Path.GetFileName(it)).Order(StringComparer.Ordinal)];
    }

    public bool Has(string file) => File.Exists(Path.Combine(folder, file));

    /// <summary>Reads a text. Reports a file that isn't in UTF-8, because its accents would be garbled.</summary>
    public string ReadText(string file)
    {
        byte[] bytes = ReadBytes(file);
        // in UTF-16, English letters are followed by zeros, which are valid UTF-8
        if (!Utf8.IsValid(bytes) || bytes.Contains((byte)0))
            Faults.Add(file, "this file is not in UTF-8");

        return Encoding.UTF8.GetString(bytes).TrimStart(ByteOrderMark);
    }

    public byte[] ReadBytes(string file)
    {
        // On Windows, a table that is open in a spreadsheet can only be read by programs that allow others to write it.
        using var stream = new FileStream(Path.Combine(folder, file), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        byte[] bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>Reads a JSON file. If it is missing, broken or has an unexpected structure, reports that and returns false.</summary>
    public bool ReadJson(string file, Action<JsonElement> read)
    {
        if (!Has(file))
        {
            ReportUnusable(file, "this file is missing");
            return false;
        }

        try
        {
            var root = JsonSerializer.Deserialize<JsonElement>(ReadText(file));
            read(root);
            return true;
        }
        catch (JsonException error)
        {
            ReportUnusable(file, $"broken JSON in line {error.LineNumber + 1}");
        }
        catch (Exception error) when (IsStructureError(error))
        {
            ReportUnusable(file, $"unexpected structure: {error.Message}");
        }

        return false;
    }

    /// <summary>Whether JSON readers throw this when a value is missing or has another type than expected.</summary>
    public static bool IsStructureError(Exception error) =>
        error is InvalidOperationException or KeyNotFoundException or IndexOutOfRangeException or FormatException;

    /// <summary>Reads and checks a drawing. If it is broken, reports that and returns null.</summary>
    public XElement? ReadSvg(string file)
    {
        try
        {
            var root = XElement.Parse(ReadText(file));
            SvgCheck.Run(root, reason => Faults.Add(file, reason));
            return root;
        }
        catch (XmlException error)
        {
            Faults.Add(file, $"broken SVG: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads a drawing's left, top, width and height. If they are missing or too large, reports that and returns null.</summary>
    public float[]? ReadViewBox(string file, XElement root)
    {
        float[]? frame = ParseFloats((string?)root.Attribute("viewBox"), count: 4);
        if (frame is [_, _, > 0 and <= MaxSide, > 0 and <= MaxSide])
            return frame;

        Faults.Add(file, $"the viewBox needs a width and height between 0 and {MaxSide}");
        return null;
    }

    /// <summary>Reads numbers separated by commas or spaces; null if one is invalid or their count is wrong.</summary>
    /// <param name="count">how many there must be; 0 for one or more</param>
    public static float[]? ParseFloats(string? text, int count = 0)
    {
        if (text == null)
            return null;

        string[] parts = text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        }

        bool isCountValid = count == 0 ? numbers.Length > 0 : numbers.Length == count;
        return isCountValid ? numbers : null;
    }
}
