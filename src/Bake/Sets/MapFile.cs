using System.Globalization;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// The text file with the map of a set, seen from above: x points right, y up. On the screen x points up and to the right, y up and to the
/// left.
/// <code>
/// y/x  0    1    2       column numbers; each line below begins with its row number
/// 1    a    b1   .       a letter is a tile's picture, a digit after it a prize, "." an empty place
/// 0    101  c    102h    a number is a mission, a letter after it its picture; the bus arrives at the lowest number
///
/// prize 1 Coins 50       the content of prize 1
/// closed 0 1 1 1         tiles that open together, when all tiles beside them are open
/// </code>
/// </summary>
public sealed class MapFile
{
    public const string Folder = "sets";

    /// <summary>The tile under a mission that names no other picture.</summary>
    const char DefaultMissionPicture = 'g';

    const char LastPicture = 'q';

    readonly Sources sources;

    /// <summary>The content of each prize, by the prize's digit.</summary>
    readonly Dictionary<string, (string Reward, int Line)> rewards = [];

    readonly List<(string Prize, int X, int Y)> prizes = [];
    readonly SortedDictionary<int, (int X, int Y)> missions = [];

    /// <summary>The number of each tile's picture; 1 is "a".</summary>
    readonly OrderedDictionary<(int X, int Y), int> tiles = [];

    readonly List<(int Line, (int X, int Y)[] Group)> closedGroups = [];

    /// <summary>The numbers of the drawing's columns; null until its first line has been read.</summary>
    int[]? columns;

    public string File { get; }

    /// <summary>The set's number, which is the file's name; 0 if that isn't a number.</summary>
    public int Set { get; }

    /// <summary>Whether the map has no faults, so that it can be played.</summary>
    public bool IsValid { get; private set; } = true;

    public MapFile(Sources sources, string file)
    {
        this.sources = sources;
        File = file;
        _ = int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, CultureInfo.InvariantCulture, out int set);
        Set = set;

        string[] lines = sources.ReadText(file).Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string withoutComment = lines[i].Split('#')[0];
            // null splits at any white space
            string[] parts = withoutComment.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length > 0 && !Read(parts, i + 1))
                Report(i + 1, "invalid line");
        }

        Check();
    }

    void Check()
    {
        if (missions.Count == 0)
            Report(1, "this map has no mission");

        foreach (var (prize, (_, line)) in rewards)
        {
            if (!prizes.Exists(placed => placed.Prize == prize))
                Report(line, $"prize {prize} isn't on the map");
        }

        foreach (var (line, group) in closedGroups)
        {
            foreach (var (x, y) in group.Where(position => !tiles.ContainsKey(position)))
                Report(line, $"there is no tile at {x} {y}");
        }
    }

    void Report(int line, string reason)
    {
        IsValid = false;
        sources.Faults.Add(File, $"line {line}: {reason}");
    }

    public static MapFile[] ReadAll(Sources sources) =>
        [.. sources.GetFiles(Folder, "*.txt").Select(file => new MapFile(sources, file))];

    /// <summary>Returns false if the line is invalid.</summary>
    bool Read(string[] parts, int line)
    {
        if (parts[0] == "prize" && parts.Length > 2)
            return rewards.TryAdd(parts[1], (string.Join(' ', parts[2..]), line));
        if (parts[0] == "closed")
            return ReadClosedGroup(ParseInts(parts[1..]), line);

        if (parts[0] == "y/x")
        {
            columns = ParseInts(parts[1..]);
            return columns != null;
        }

        // a row of tiles, after its number
        if (columns?.Length != parts.Length - 1 || ParseInt(parts[0]) is not { } y)
            return false;

        foreach (var (word, x) in parts[1..].Zip(columns))
        {
            if (!ReadTile(word, x, y))
                Report(line, $"\"{word}\" is not a valid tile, or a duplicate");
        }

        return true;
    }

    bool ReadTile(string word, int x, int y)
    {
        if (word == ".")
            return true;

        // "101" is short for "101g"
        if (ParseInt(word) != null)
            word += DefaultMissionPicture;

        if (ParseInt(word[..^1]) is { } mission)
            return missions.TryAdd(mission, (x, y)) && AddTile(word[^1], x, y);

        // "b1" is a tile with prize 1
        if (word.Length > 1)
            prizes.Add((word[1..], x, y));

        return AddTile(word[0], x, y);
    }

    bool AddTile(char picture, int x, int y) => picture is >= 'a' and <= LastPicture && tiles.TryAdd((x, y), picture - 'a' + 1);

    bool ReadClosedGroup(int[]? numbers, int line)
    {
        if (numbers is null or [] || numbers.Length % 2 != 0)
            return false;

        closedGroups.Add((line, [.. numbers.Chunk(2).Select(pair => (pair[0], pair[1]))]));
        return true;
    }

    /// <summary>Returns null if one of the words isn't a number.</summary>
    static int[]? ParseInts(string[] parts)
    {
        int[] numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            if (ParseInt(parts[i]) is not { } number)
                return null;

            numbers[i] = number;
        }

        return numbers;
    }

    static int? ParseInt(string text) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : null;

    // the three texts that the game reads

    /// <summary>The place where the bus arrives, then the place and picture of every tile.</summary>
    public string Map
    {
        get
        {
            var (busX, busY) = missions.Values.FirstOrDefault();
            var tileTexts = tiles.Select(tile => $"{tile.Key.X} {tile.Key.Y} {tile.Value}");
            return string.Join(' ', [$"{busX} {busY}", .. tileTexts]);
        }
    }

    public string Missions => string.Join(' ', missions.Select(it => $"{it.Key} {it.Value.X} {it.Value.Y}"));

    /// <summary>Two lines for each group: its places, and the places beside it.</summary>
    public string BlockedGroups
    {
        get
        {
            var text = new StringBuilder();
            foreach (var (_, group) in closedGroups)
            {
                var adjacent = group.SelectMany(GetAdjacent).Distinct().Except(group);
                text.Append(FormatPositions(group)).Append('\n');
                text.Append(FormatPositions(adjacent)).Append('\n');
            }

            return text.ToString();
        }
    }

    static string FormatPositions(IEnumerable<(int X, int Y)> positions) =>
        string.Join(' ', positions.Select(it => $"{it.X} {it.Y}"));

    IEnumerable<(int X, int Y)> GetAdjacent((int X, int Y) tile)
    {
        (int X, int Y)[] all = [(tile.X - 1, tile.Y), (tile.X + 1, tile.Y), (tile.X, tile.Y - 1), (tile.X, tile.Y + 1)];
        return all.Where(tiles.ContainsKey);
    }

    /// <summary>The prizes on this map and their places. Reports prizes that the file doesn't explain.</summary>
    internal IEnumerable<(string Position, string Reward, SourceLocation Location)> Prizes
    {
        get
        {
            foreach (var (prize, x, y) in prizes)
            {
                if (rewards.TryGetValue(prize, out var it))
                    yield return ($"{x}; {y}", it.Reward, new SourceLocation(File, it.Line));
                else
                    sources.Faults.Add(File, $"prize {prize} has no content");
            }
        }
    }
}
