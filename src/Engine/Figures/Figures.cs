using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>
/// All figures that are known, by name: a type, or a type with "#" and the number of its skin. Each is put together when it is
/// first wanted, for a battle sees a dozen of them.
/// </summary>
public static class Figures
{
    static readonly Dictionary<string, Lazy<Figure>> byName = [];

    public static IEnumerable<Figure> All => byName.Values.Select(figure => figure.Value);

    /// <summary>Makes the baker's figures known.</summary>
    /// <param name="findSprite">finds the picture of a part, such as "h_cop/head"; null for a part without one</param>
    public static void Add(BakedFigures baked, Func<string, Sprite?> findSprite)
    {
        Clip[] clips = [.. baked.Clips.Select(clip => new Clip(clip))];
        foreach (var figure in baked.Figures)
            byName[figure.Name] = new Lazy<Figure>(() => new Figure(figure, clips, findSprite));
    }

    public static bool TryGet(string name, [NotNullWhen(true)] out Figure? figure)
    {
        figure = byName.GetValueOrDefault(name)?.Value;
        return figure != null;
    }

    public static Figure Get(string name) =>
        TryGet(name, out var figure) ? figure : throw new KeyNotFoundException($"There is no figure \"{name}\".");
}
