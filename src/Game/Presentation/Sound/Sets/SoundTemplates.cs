namespace Skelmoor;

/// <summary>The bundles of the sound sets, each with the template of its object.</summary>
static class SoundTemplates
{
    static readonly Dictionary<string, Template> all = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(SoundsCommon)] = Create(static owner => new SoundsCommon(owner)),
        [nameof(SoundsBattle)] = Create(static owner => new SoundsBattle(owner)),
        [nameof(SoundsMap)] = Create(static _ => new SoundsMap()),
        [nameof(SoundsBusUpgrade)] = Create(static _ => new SoundsBusUpgrade()),
        [nameof(SoundsRoulette)] = Create(static owner => new SoundsRoulette(owner)),
        [nameof(SoundsZombiepedia)] = Create(static _ => new SoundsZombiepedia()),
        [nameof(SoundsRain)] = Create(static owner => new SoundsRain(owner)),
        [nameof(SoundsSandstorm)] = Create(static owner => new SoundsSandstorm(owner)),
        [nameof(SoundsPlace)] = Create(static owner => new SoundsPlace(owner)),
    };

    static Template Create<T>(Func<SceneObject, T> make) where T : SoundSet => new(typeof(T).Name, owner => owner.Add(make(owner)));

    public static IEnumerable<(string Name, object Asset)>? Find(string name) =>
        all.TryGetValue(name, out var template) ? [(name, template)] : null;
}
