using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Lets the band play every tune that changed.</summary>
static class MusicFolder
{
    public const string Name = "music";

    /// <summary>
    /// Reads every tune, as written and as the bands of other places play it, each with a key that tells whether it changed. Faults are
    /// noted.
    /// </summary>
    public static (Tune Tune, byte[] Key)[] Read(Sources sources)
    {
        var originals = sources.Files(Name, "*.tune").Select(file =>
        {
            string text = sources.Text(file);
            return (Tune: TuneReader.Read(file, text, sources.Faults), Text: text);
        }).ToDictionary(static it => it.Tune.Name);
        var arranged = sources.Files(Name, "*.band")
            .SelectMany(file => Arrangement.Read(file, sources.Text(file), originals, sources.Faults));
        return [.. originals.Values.Select(static it => (it.Tune, SHA256.HashData(Encoding.UTF8.GetBytes(it.Text)))), .. arranged];
    }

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
        target.WhenWritten(() => cache.Store(note, it.Key, []));
    });
}
