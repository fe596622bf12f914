using System.Text;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Names for the other players that the local services simulate.</summary>
public static class Nicknames
{
    public const string File = "services/nicknames.txt";

    static string[]? all;

    public static IReadOnlyList<string> All => all ??=
    [
        .. Encoding.UTF8.GetString(Assets.ReadBytes(File))
            .Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Where(line => !line.StartsWith('#')),
    ];

    /// <summary>Returns this many different names, which depend on the seed.</summary>
    public static string[] GetRandom(int count, int seed)
    {
        string[] names = [.. All];
        new Random(seed).Shuffle(names);
        return names[..count];
    }
}
