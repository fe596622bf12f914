using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Bakes the tunes that changed.</summary>
static class MusicFolder
{
    public const string Name = "music";

    /// <summary>Reads every tune, as written and as other places' bands play it, with a key that changes with the sound.</summary>
    public static (Tune Tune, byte[] Key)[] Read(Sources sources)
    {
        var tunes = new List<(Tune, byte[])>();
        var originals = new Dictionary<string, (Tune Tune, string Text)>();
        foreach (string file in sources.GetFiles(Name, "*.tune"))
        {
            string text = sources.ReadText(file);
            var tune = TuneReader.Read(file, text, sources.Faults);
            originals.Add(tune.Name, (tune, text));

            byte[] key = SHA256.HashData(Encoding.UTF8.GetBytes(text));
            tunes.Add((tune, key));
        }

        foreach (string file in sources.GetFiles(Name, "*.band"))
            tunes.AddRange(Arrangement.Read(file, sources.ReadText(file), originals, sources.Faults));

        return [.. tunes];
    }

    /// <summary>Writes the sound of each tune, and the seconds at which the game may start it.</summary>
    public static void Bake((Tune Tune, byte[] Key)[] tunes, BakedFolder target, BakeCache cache) => Parallel.ForEach(tunes, it =>
    {
        var (tune, key) = it;
        string sound = $"{Name}/{tune.Name}.qoa";
        string entryFile = $"{Name}/{tune.Name}.begins";
        string cacheEntry = $"{Name}-{tune.Name}";
        if (cache.Find(cacheEntry, key) != null && target.TryKeep(sound, entryFile))
            return;

        byte[] content = SoundCache.GetOrCreate(key, take: 0, () => Qoa.Encode(Mixdown.Mix(tune)));
        target.Write(sound, content);

        var seconds = tune.EntrySections.Select(section => tune.GetStartSeconds(section).ToString("0.000", CultureInfo.InvariantCulture));
        target.WriteText(entryFile, string.Join('\n', seconds));

        // without data, because only the key matters: the files are in the target
        target.RunAfterWrite(() => cache.Store(cacheEntry, key, []));
    });
}
