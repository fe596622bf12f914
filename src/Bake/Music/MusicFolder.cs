using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Lets the band play every tune that changed.</summary>
static class MusicFolder
{
    public const string Name = "music";

    /// <summary>Every tune, and what tells whether it changed. What is wrong in them is noted.</summary>
    public static (Tune Tune, byte[] Key)[] Read(Sources sources) => [.. sources.Files(Name, "*.tune").Select(file =>
    {
        string text = sources.Text(file);
        return (TuneReader.Read(file, text, sources.Faults), SHA256.HashData(Encoding.UTF8.GetBytes(text)));
    })];

    public static void Bake((Tune Tune, byte[] Key)[] tunes, BakedFolder target, BakeCache cache) => Parallel.ForEach(tunes, it =>
    {
        string sound = $"{Name}/{it.Tune.Name}.qoa";
        string begins = $"{Name}/{it.Tune.Name}.begins";
        string note = $"{Name}-{it.Tune.Name}";
        if (cache.Find(note, it.Key) != null && target.Keeps(sound, begins))
            return;
        target.Write(sound, SoundStore.FindOrMake(it.Key, take: 0, () => Qoa.Encode(Mixdown.Mix(it.Tune))));
        target.Write(begins, Encoding.UTF8.GetBytes(string.Join('\n', it.Tune.Begins.Select(section =>
            it.Tune.StartOf(section).ToString("0.000", CultureInfo.InvariantCulture)))));
        cache.Store(note, it.Key, []);
    });
}
