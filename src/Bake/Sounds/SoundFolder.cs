using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Makes a sound from every recipe in content/sounds. One with several takes becomes NAME#1, NAME#2 and so on.</summary>
public sealed class SoundFolder
{
    const string Name = "sounds";

    readonly Faults faults;
    readonly List<(string File, byte[] Key, SoundRecipe Recipe)> sounds = [];

    /// <summary>Reads the recipes and reports errors in them.</summary>
    public SoundFolder(Sources sources)
    {
        faults = sources.Faults;
        foreach (string file in sources.GetFiles(Name, "*.txt"))
        {
            string text = sources.ReadText(file);
            // the name counts too, because random numbers depend on it
            byte[] key = SHA256.HashData(Encoding.UTF8.GetBytes($"{file}\n{text}"));
            if (new RecipeReader(file, faults).Read(text) is { } recipe)
                sounds.Add((file, key, recipe));
        }
    }

    public void Bake(BakedFolder target, BakeCache cache) => Parallel.ForEach(sounds, sound =>
    {
        var (file, key, recipe) = sound;
        string[] takeFiles = recipe.Takes == 1
            ? [$"{Name}/{recipe.Name}.qoa"]
            : [.. Enumerable.Range(1, recipe.Takes).Select(take => $"{Name}/{recipe.Name}#{take}.qoa")];
        string cacheEntry = $"{Name}-{recipe.Name}";
        if (cache.Find(cacheEntry, key) != null && target.TryKeep(takeFiles))
            return;

        foreach (var (take, takeFile) in takeFiles.Index())
        {
            // another checkout may have made this sound already
            byte[] clip = SoundCache.GetOrCreate(key, take, () => Create(recipe, take));
            if (clip.Length == 0)
            {
                faults.Add(file, "the sound is silent or has invalid samples");
                return;
            }

            target.Write(takeFile, clip);
        }

        // without data, because only the key matters: the files are in the target
        target.RunAfterWrite(() => cache.Store(cacheEntry, key, []));
    });

    /// <summary>Returns the file of one take; empty if the sound is silent or has an invalid sample.</summary>
    static byte[] Create(SoundRecipe recipe, int take)
    {
        float[] samples = SoundGenerator.Create(recipe, take);
        bool isSilent = samples.All(sample => sample == 0);
        if (isSilent || !samples.All(float.IsFinite))
            return [];

        short[] roundedSamples = [.. samples.Select(sample => (short)Math.Round(sample * short.MaxValue))];
        return Qoa.Encode(new SoundClip(roundedSamples, channels: 1, Units.SampleRate));
    }
}
