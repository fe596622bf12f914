using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// A chord by its name, such as Gm or D7. An accompaniment plays three of its keys: those nearest to the previous chord, so that every
/// voice moves as little as possible.
/// </summary>
/// <param name="Root">semitones above C</param>
/// <param name="Steps">semitones above the root: its three most important tones</param>
public sealed partial record Chord(int Root, int[] Steps)
{
    static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 10],
        ["m7"] = [0, 3, 10],
        ["maj7"] = [0, 4, 11],
        ["6"] = [0, 4, 9],
        ["m6"] = [0, 3, 9],
        ["dim"] = [0, 3, 6],
        ["m7b5"] = [3, 6, 10],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 10],
    };

    [GeneratedRegex("^([A-G])([b#]?)(.*)$")]
    private static partial Regex NamePattern();

    /// <summary>Returns the chord of this name; null if there is none.</summary>
    public static Chord? Read(string name)
    {
        var match = NamePattern().Match(name);
        if (!match.Success || !kinds.TryGetValue(match.Groups[3].Value, out int[]? steps))
            return null;

        int root = NoteReader.GetSemitones(char.ToLowerInvariant(name[0]), sign: match.Groups[2].Value);
        return new Chord(root, steps);
    }

    /// <summary>Returns the three keys of this chord that are nearest to the previous ones.</summary>
    /// <param name="previousKeys">the keys of the previous chord; at first the middle of the instrument</param>
    /// <param name="center">the key around which the chords should stay</param>
    public int[] FindVoicing(int[] previousKeys, double center)
    {
        int[] best = previousKeys;
        double minDistance = double.MaxValue;
        // every inversion, in every octave that is played
        for (int lowest = 0; lowest < Steps.Length; lowest++)
        {
            int[] inversion = GetInversion(lowest);
            for (int octave = 24; octave <= 84; octave += 12)
            {
                int[] keys = [.. inversion.Select(key => key + octave)];
                int movement = keys.Zip(previousKeys, (to, from) => Math.Abs(to - from)).Sum();
                double distance = movement + Math.Abs(keys.Average() - center);
                if (distance >= minDistance)
                    continue;

                minDistance = distance;
                best = keys;
            }
        }

        return best;
    }

    /// <summary>Returns the keys of the chord with this tone at the bottom.</summary>
    int[] GetInversion(int lowest)
    {
        int[] keys = new int[Steps.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            // the tones below the lowest one move up by an octave
            int tone = lowest + i;
            keys[i] = Root + (tone < Steps.Length ? Steps[tone] : Steps[tone - Steps.Length] + 12);
        }

        return keys;
    }
}
