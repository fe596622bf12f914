namespace Skelmoor;

/// <summary>The bundles of the sound sets, each with the template of its object.</summary>
static class SoundTemplates
{
    static readonly Dictionary<string, Template> all = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(SoundsCommon)] = Create(owner => new SoundsCommon(owner)),
        [nameof(SoundsBattle)] = Create(owner => new SoundsBattle(owner)),
        [nameof(SoundsMap)] = Create(_ => new SoundsMap()),
        [nameof(SoundsBusUpgrade)] = Create(_ => new SoundsBusUpgrade()),
        [nameof(SoundsRoulette)] = Create(owner => new SoundsRoulette(owner)),
        [nameof(SoundsZombiepedia)] = Create(_ => new SoundsZombiepedia()),
        [nameof(SoundsRain)] = Create(owner => new SoundsRain(owner)),
        [nameof(SoundsSandstorm)] = Create(owner => new SoundsSandstorm(owner)),
        [nameof(SoundsPlace)] = Create(owner => new SoundsPlace(owner)),
    };

    static Template Create<T>(Func<SceneObject, T> make) where T : SoundSet => new(typeof(T).Name, owner => owner.Add(make(owner)));

    public static IEnumerable<(string Name, object Asset)>? Find(string name) =>
        all.TryGetValue(name, out var template) ? [(name, template)] : null;
}
