using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Makes a sound of every recipe in content/sounds. One with several takes becomes NAME#1, NAME#2 and so on.</summary>
public sealed class SoundFolder
{
    const string Name = "sounds";

    readonly Faults faults;
    readonly List<(string File, byte[] Key, SoundRecipe Recipe)> sounds = [];

    /// <summary>Reads the recipes and notes what is wrong in them.</summary>
    public SoundFolder(Sources sources)
    {
        faults = sources.Faults;
        foreach (string file in sources.Files(Name, "*.txt"))
        {
            string text = sources.Text(file);
            if (new RecipeReader(file, faults).Read(text) is { } recipe)
                sounds.Add((file, SHA256.HashData(Encoding.UTF8.GetBytes(text)), recipe));
        }
    }

    public void Bake(BakedFolder target, BakeCache cache) => Parallel.ForEach(sounds, sound =>
    {
        var (file, key, recipe) = sound;
        string[] takes = recipe.Takes == 1
            ? [$"{Name}/{recipe.Name}.qoa"]
            : [.. Enumerable.Range(1, recipe.Takes).Select(take => $"{Name}/{recipe.Name}#{take}.qoa")];
        string note = $"{Name}-{recipe.Name}";
        if (cache.Find(note, key) != null && target.Keeps(takes))
            return;
        for (int take = 0; take < takes.Length; take++)
        {
            float[] samples = SoundMaker.Make(recipe, take);
            if (!samples.Any(sample => sample != 0) || !samples.All(float.IsFinite))
            {
                faults.Add(file, "nothing can be heard");
                return;
            }
            short[] rounded = [.. samples.Select(sample => (short)Math.Round(sample * short.MaxValue))];
            target.Write(takes[take], Qoa.Encode(new SoundClip(rounded, 1, Units.Rate)));
        }
        cache.Store(note, key, []);
    });
}
