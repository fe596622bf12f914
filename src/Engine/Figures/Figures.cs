using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>
/// All known figures by name: a type, or a type with "#" and the number of its skin. Each is built on first use, because a battle only
/// needs a dozen.
/// </summary>
public static class Figures
{
    static readonly Dictionary<string, Lazy<Figure>> byName = [];

    public static IEnumerable<Figure> All => byName.Values.Select(figure => figure.Value);

    /// <summary>Registers the baked figures.</summary>
    /// <param name="findSprite">returns the picture of a part, such as "h_cop/head"; null for a part without one</param>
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
