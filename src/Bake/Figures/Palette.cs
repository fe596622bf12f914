using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>The only colours that figures use. Each has a name and a plain tone, and most also have a shade and a light.</summary>
public sealed partial class Palette
{
    public const string File = "art/palette.json";

    readonly Dictionary<string, string[]> tones = [];
    readonly HashSet<string> all;
    readonly Faults faults;

    /// <summary>Colours that the palette lacks, with the first drawing that uses each.</summary>
    readonly ConcurrentDictionary<string, string> missing = [];

    public Palette(Sources sources)
    {
        faults = sources.Faults;

        sources.ReadJson(File, palette =>
        {
            foreach (var color in palette.EnumerateObject())
                tones[color.Name] = [.. color.Value.EnumerateArray().Select(tone => ParseTone(tone.GetString()!))];
        });

        all = [.. tones.Values.SelectMany(it => it)];
    }

    static string ParseTone(string text)
    {
        if (Hex().Match(text).Value != text || text.Length != "#2f7f78".Length)
            throw new FormatException($"\"{text}\" is not a colour like #2f7f78");

        return text.ToLowerInvariant();
    }

    [GeneratedRegex("#[0-9a-fA-F]{3,8}\\b")]
    private static partial Regex Hex();

    /// <summary>Finds colours written as words, such as teal in fill="teal", which recolouring would miss. Ignores gradients.</summary>
    [GeneratedRegex("(?<=(?:fill|stroke)=\")(?!#|none\"|url\\()[^\"]+")]
    private static partial Regex ColorWord();

    /// <summary>Returns the colours of a drawing that aren't in the palette.</summary>
    public IEnumerable<string> FindUnknownColors(string svg)
    {
        var used = Hex().Matches(svg).Concat(ColorWord().Matches(svg)).Select(match => match.Value).Distinct();
        return used.Where(color => !all.Contains(color.ToLowerInvariant()));
    }

    /// <summary>Swaps colours in a drawing, all at once, so that two can change places.</summary>
    /// <param name="pairs">the old and the new names: "fur=rust ink=fur"</param>
    /// <param name="report">receives the faults in the pairs</param>
    public string Recolor(string svg, string pairs, Action<string> report)
    {
        var swaps = new Dictionary<string, string>();
        foreach (string pair in pairs.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] names = pair.Split('=');
            string[] unknownNames = [.. names.Where(name => !tones.ContainsKey(name))];
            if (names.Length != 2 || unknownNames.Length > 0)
            {
                foreach (string name in unknownNames)
                    ReportIfRepeated(name, svg);

                report($"\"{pair}\" in data-recolour doesn't name two colours of the palette");
                continue;
            }

            foreach (var (old, next) in tones[names[0]].Zip(tones[names[1]]))
                swaps[old] = next;
        }

        return Hex().Replace(svg, match => swaps.GetValueOrDefault(match.Value.ToLowerInvariant(), match.Value));
    }

    /// <summary>Reports a colour that the palette lacks once two drawings use it, because a single drawing may have misspelt it.</summary>
    void ReportIfRepeated(string name, string svg)
    {
        string firstDrawing = missing.GetOrAdd(name, svg);
        if (firstDrawing != svg)
            faults.Add(File, $"unknown colour \"{name}\" in several drawings");
    }
}
