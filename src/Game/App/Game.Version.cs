using System.Globalization;

namespace Skelmoor;

/// <summary>Which game this is.</summary>
public sealed partial class Game
{
    static string? applicationVersion;

    /// <summary>
    /// Players have started it. The developers' program says otherwise before all else, and brings tools and data of its own.
    /// </summary>
    public static bool IsProduction { get; internal set; } = true;

    /// <summary>The name by which the services know this game.</summary>
    public static string BundleId => "com.quelvarn.Skelmoor";

    internal const string VersionFile = "version/app-version.txt";

    /// <summary>"a.b.c"</summary>
    public static string ApplicationVersionShort => applicationVersion ??= CheckVersion(Assets.ReadText(VersionFile).Trim());

    public static string ApplicationVersionLong => $"{ApplicationVersionShort}.{BuildNumber.Number}";

    /// <summary>a*100 + b*10 + c</summary>
    public static int ApplicationVersionInt => VersionToInt(ApplicationVersionShort);

    internal static string CheckVersion(string text)
    {
        int dots = text.Count(letter => letter == '.');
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
