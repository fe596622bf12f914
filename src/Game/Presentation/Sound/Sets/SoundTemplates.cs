namespace Skelmoor;

/// <summary>The bundles of the sound sets, each with the template of its object.</summary>
static class SoundTemplates
{
    static readonly Dictionary<string, Template> all = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(SoundsCommon)] = Of(static home => new SoundsCommon(home)),
        [nameof(SoundsBattle)] = Of(static home => new SoundsBattle(home)),
        [nameof(SoundsMap)] = Of(static _ => new SoundsMap()),
        [nameof(SoundsBusUpgrade)] = Of(static _ => new SoundsBusUpgrade()),
        [nameof(SoundsRoulette)] = Of(static home => new SoundsRoulette(home)),
        [nameof(SoundsZombiepedia)] = Of(static _ => new SoundsZombiepedia()),
        [nameof(SoundsRain)] = Of(static home => new SoundsRain(home)),
        [nameof(SoundsSandstorm)] = Of(static home => new SoundsSandstorm(home)),
        [nameof(SoundsPlace)] = Of(static home => new SoundsPlace(home)),
    };

    static Template Of<T>(Func<SceneObject, T> make) where T : SoundSet => new(typeof(T).Name, home => home.Add(make(home)));

    public static IEnumerable<(string Name, object Asset)>? Find(string name) =>
        all.TryGetValue(name, out var template) ? [(name, template)] : null;
}
