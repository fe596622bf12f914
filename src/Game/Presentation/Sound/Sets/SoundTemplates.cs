namespace Skelmoor;

/// <summary>The bundles of the sound sets, each with the template of its object.</summary>
static class SoundTemplates
{
    static readonly Dictionary<string, Template> all = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(SoundsCommon)] = Create(static home => new SoundsCommon(home)),
        [nameof(SoundsBattle)] = Create(static home => new SoundsBattle(home)),
        [nameof(SoundsMap)] = Create(static _ => new SoundsMap()),
        [nameof(SoundsBusUpgrade)] = Create(static _ => new SoundsBusUpgrade()),
        [nameof(SoundsRoulette)] = Create(static home => new SoundsRoulette(home)),
        [nameof(SoundsZombiepedia)] = Create(static _ => new SoundsZombiepedia()),
        [nameof(SoundsRain)] = Create(static home => new SoundsRain(home)),
        [nameof(SoundsSandstorm)] = Create(static home => new SoundsSandstorm(home)),
        [nameof(SoundsPlace)] = Create(static home => new SoundsPlace(home)),
    };

    static Template Create<T>(Func<SceneObject, T> make) where T : SoundSet => new(typeof(T).Name, home => home.Add(make(home)));

    public static IEnumerable<(string Name, object Asset)>? Find(string name) =>
        all.TryGetValue(name, out var template) ? [(name, template)] : null;
}
