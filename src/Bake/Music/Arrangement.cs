using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// How the band of another place plays the tunes: in its own key, at its own pace, with its own instruments. <c>content/music/README.md</c>
/// explains its file, <c>NAME.band</c>.
/// </summary>
public sealed class Arrangement
{
    const string By = " by ", Nobody = "nobody";

    readonly string file;
    readonly Faults faults;

    /// <summary>
    /// Who plays each part, and how many octaves higher. Parts are named after the instruments that play them in the original, and keep
    /// these players if they aren't listed.
    /// </summary>
    readonly Dictionary<string, (string Player, int Octaves)[]> playersByPart = [];

    readonly List<(string Tune, string[] Sections, int Line)> playlist = [];

    int semitones;

    double tempoScale = 1;

    Arrangement(string file, Faults faults)
    {
        this.file = file;
        this.faults = faults;
    }

    /// <summary>Returns the tunes that a band plays, each with a key for the cache, which changes with the sound.</summary>
    /// <param name="originals">by name, with their texts</param>
    public static IEnumerable<(Tune Tune, byte[] CacheKey)> Read(
        string file, string text, IReadOnlyDictionary<string, (Tune Tune, string Text)> originals, Faults faults)
    {
        var band = new Arrangement(file, faults);
        foreach (var (index, line) in text.Split('\n').Index())
            band.ReadLine(line.Trim(), index + 1);

        foreach (var (name, sections, line) in band.playlist)
        {
            if (!originals.TryGetValue(name, out var original))
            {
                faults.Add(file, $"line {line}: unknown tune {name}");
                continue;
            }

            byte[] cacheKey = SHA256.HashData(Encoding.UTF8.GetBytes(text + original.Text));
            yield return (band.Arrange(original.Tune, sections, line), cacheKey);
        }
    }

    void ReadLine(string text, int line)
    {
        if (text.Length == 0 || text.StartsWith('#'))
            return;

        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (text.Split(By) is [var part, var players])
            ReadPlayers(part, players, line);
        else if (words is ["key", var key] && int.TryParse(key, CultureInfo.InvariantCulture, out int number))
            semitones = number;
        else if (words is ["pace", var pace] && ReadPercent(pace) is { } percent && percent > 0)
            tempoScale = percent / 100;
        else if (words is ["play", var repeated, ..] && playlist.Exists(it => it.Tune == repeated))
            faults.Add(file, $"line {line}: duplicate tune {repeated}");
        else if (words is ["play", var tune, _, ..])
            playlist.Add((tune, words[2..], line));
        else
            faults.Add(file, $"line {line}: \"{text}\" is not a valid line with key, pace, play or by");
    }

    /// <summary>Reads "85%" as 85; null if the text isn't a percentage.</summary>
    static double? ReadPercent(string text)
    {
        if (!text.EndsWith('%'))
            return null;

        return double.TryParse(text[..^1], CultureInfo.InvariantCulture, out double number) ? number : null;
    }

    /// <summary>Reads "cornets by pipes' and slates,": an apostrophe is an octave higher, a comma one lower.</summary>
    void ReadPlayers(string part, string players, int line)
    {
        var partPlayers = new List<(string, int)>();
        foreach (string player in players.Split(" and ").Where(it => it != Nobody))
        {
            string name = player.TrimEnd('\'', ',');
            int octaves = player.Count(it => it == '\'') - player.Count(it => it == ',');
            partPlayers.Add((name, octaves));
            CheckPlayer(name);
        }

        CheckPlayer(part);
        playersByPart[part] = [.. partPlayers];

        void CheckPlayer(string name)
        {
            if (!Band.Players.ContainsKey(name))
                faults.Add(file, $"line {line}: unknown instrument \"{name}\"");
        }
    }

    Tune Arrange(Tune original, string[] order, int line)
    {
        var sections = original.Sections.DistinctBy(it => it.Name).ToDictionary(it => it.Name);
        foreach (string missing in order.Where(it => !sections.ContainsKey(it)))
            faults.Add(file, $"line {line}: {original.Name} has no section {missing}");

        string[] playedSections = [.. order.Where(sections.ContainsKey)];
        // the game may start at the first section, too
        var entrySections = playedSections.Where((it, i) => i == 0 || original.EntrySections.Contains(it)).Distinct();
        string name = $"{original.Name}.{Path.GetFileNameWithoutExtension(file)}";
        return new Tune(name, [.. playedSections.Select(it => Arrange(sections[it]))], [.. entrySections]);
    }

    Section Arrange(Section section)
    {
        var parts = new Dictionary<string, Note[]>();
        foreach (var (part, notes) in section.Parts)
        {
            foreach (var (player, octaves) in playersByPart.GetValueOrDefault(part, [(Player: part, Octaves: 0)]))
            {
                var existing = parts.GetValueOrDefault(player, []);
                var transposed = notes.Select(it => Transpose(it, semitones + 12 * octaves));
                parts[player] = [.. existing, .. transposed];
            }
        }

        return section with { Tempo = section.Tempo * tempoScale, EndTempo = section.EndTempo * tempoScale, Parts = parts };
    }

    static Note Transpose(Note note, int semitones) => note with
    {
        Keys = [.. note.Keys.Select(it => it + semitones)],
        Chord = note.Chord is { } chord ? chord with { Root = chord.Root + semitones } : null,
    };
}
