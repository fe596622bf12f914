using System.Globalization;

namespace Skelmoor;

/// <summary>The game's name and version.</summary>
public sealed partial class Game
{
    static string? applicationVersion;

    /// <summary>
    /// Whether this is the players' game. The developers' program sets this to false before anything else, and adds its tools.
    /// </summary>
    public static bool IsProduction { get; internal set; } = true;

    /// <summary>The services' name for this game.</summary>
    public static string BundleId => "com.quelvarn.Skelmoor";

    internal const string VersionFile = "version/app-version.txt";

    /// <summary>The version as "a.b.c".</summary>
    public static string ApplicationVersionShort => applicationVersion ??= CheckVersion(Assets.ReadAllText(VersionFile).Trim());

    public static string ApplicationVersionLong => $"{ApplicationVersionShort}.{BuildNumber.Number}";

    /// <summary>The version as a number: a*100 + b*10 + c.</summary>
    public static int ApplicationVersionInt => VersionToInt(ApplicationVersionShort);

    internal static string CheckVersion(string text)
    {
        int dots = text.Count(character => character == '.');
        return dots == 2 ? text : throw new InvalidOperationException($"Application.version {text} contains {dots} dots");
    }

    internal static int VersionToInt(string version)
    {
        var split = version.Split('.');
        if (split.Length != 3)
            throw new InvalidOperationException($"split.Length {split.Length}");

        int value = 0;
        foreach (string part in split)
            value = value * 10 + int.Parse(part, CultureInfo.InvariantCulture);

        return value < 1000 ? value : throw new InvalidOperationException($"applicationVersionInt {value}");
    }
}
