using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using System.Xml;
using System.Xml.Linq;

namespace Skelmoor.Bake;

/// <summary>The folder of the content's authors. Files are named by their path in it, here and in faults.</summary>
public sealed class Sources(string folder, Faults faults)
{
    /// <summary>The longest side of a drawing; with its rim it still fits into every texture.</summary>
    const int LongestSide = 4000;

    /// <summary>Some editors begin every file with it.</summary>
    const char ByteOrderMark = '\uFEFF';

    public Faults Faults { get; } = faults;

    /// <summary>Whether all files that others refer to could be read. If not, right references would seem to be wrong.</summary>
    public bool AreWhole { get; private set; } = true;

    /// <summary>Notes a file that others refer to, and that can't be used.</summary>
    public void NoteUnusable(string file, string reason)
    {
        Faults.Add(file, reason);
        AreWhole = false;
    }

    /// <summary>Returns the files of one folder in a fixed order; none if there is no such folder.</summary>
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

    /// <summary>Reads a text, and notes one that isn't written in UTF-8: its accents would be read as something else.</summary>
    public string Text(string file)
    {
        byte[] bytes = Bytes(file);
        if (!Utf8.IsValid(bytes) || bytes.Contains((byte)0))
            Faults.Add(file, "this isn't written in UTF-8");
        return Encoding.UTF8.GetString(bytes).TrimStart(ByteOrderMark);
    }

    public byte[] Bytes(string file) => File.ReadAllBytes(Path.Combine(folder, file));

    /// <summary>Reads a JSON file. Returns false if it is missing, broken, or not built as its reader expects, which is noted.</summary>
    public bool ReadJson(string file, Action<JsonElement> read)
    {
        if (!Has(file))
        {
            NoteUnusable(file, "this file is missing");
            return false;
        }
        try
        {
            read(JsonSerializer.Deserialize<JsonElement>(Text(file)));
            return true;
        }
        catch (JsonException error)
        {
            NoteUnusable(file, $"broken JSON in line {error.LineNumber + 1}");
        }
        catch (Exception error) when (IsShapeError(error))
        {
            NoteUnusable(file, $"not built as it should be: {error.Message}");
        }
        return false;
    }

    /// <summary>Whether JSON readers throw this when a value is missing or has another type than expected.</summary>
    public static bool IsShapeError(Exception error) =>
        error is InvalidOperationException or KeyNotFoundException or IndexOutOfRangeException or FormatException;

    /// <summary>Reads and checks a drawing; null if it is broken, which is noted.</summary>
    public XElement? Svg(string file)
    {
        try
        {
            var root = XElement.Parse(Text(file));
            SvgCheck.Run(root, reason => Faults.Add(file, reason));
            return root;
        }
        catch (XmlException error)
        {
            Faults.Add(file, $"broken SVG: {error.Message}");
            return null;
        }
    }

    /// <summary>Returns a drawing's left, top, width and height. Notes a size that can't be drawn, and returns null.</summary>
    public float[]? Frame(string file, XElement root)
    {
        if (Numbers((string?)root.Attribute("viewBox"), 4) is [_, _, > 0 and <= LongestSide, > 0 and <= LongestSide] frame)
            return frame;
        Faults.Add(file, $"no viewBox whose width and height lie between 0 and {LongestSide}");
        return null;
    }

    /// <summary>Reads numbers parted by commas or blanks; null if one is no number or their count is wrong.</summary>
    /// <param name="count">how many there must be; 0 for one or more</param>
    public static float[]? Numbers(string? text, int count = 0)
    {
        if (text == null)
            return null;
        string[] words = text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (int i = 0; i < words.Length; i++)
        {
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        }
        bool isCountRight = count == 0 ? numbers.Length > 0 : numbers.Length == count;
        return isCountRight ? numbers : null;
    }
}
