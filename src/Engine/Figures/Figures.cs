using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>All figures that are loaded, by name: a type, or a type with "#" and the number of its skin.</summary>
public static class Figures
{
    static readonly Dictionary<string, Figure> byName = [];

    public static IReadOnlyCollection<Figure> All => byName.Values;

    /// <param name="findSprite">finds the picture of a part, such as "h_cop/head"; none for a part without one</param>
    public static void Add(BakedFigures baked, Func<string, Sprite?> findSprite)
    {
        Clip[] clips = [.. baked.Clips.Select(clip => new Clip(clip))];
        foreach (var figure in baked.Figures)
            byName[figure.Name] = new Figure(figure, clips, findSprite);
    }

    public static bool TryGet(string name, [NotNullWhen(true)] out Figure? figure) => byName.TryGetValue(name, out figure);

    public static Figure Get(string name) =>
        byName.TryGetValue(name, out var figure) ? figure : throw new KeyNotFoundException($"There is no figure \"{name}\".");
}
