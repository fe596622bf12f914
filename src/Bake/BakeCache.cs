using System.Collections.Concurrent;
using System.Reflection;

namespace Skelmoor.Bake;

/// <summary>
/// What earlier bakes made, so that only what changed is made again. Each thing has a name and a key that says from what it was
/// made. A change to the code that makes pictures, fonts or sounds starts anew; the project file lists that code.
/// </summary>
public sealed class BakeCache
{
    readonly string folder;
    readonly ConcurrentDictionary<string, bool> used = [];

    public BakeCache(string folder)
    {
        this.folder = folder;
        string baker = typeof(BakeCache).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(it => it.Key == "Makers").Value!;
        string note = Path.Combine(folder, "baker");
        if (File.Exists(note) && File.ReadAllText(note) == baker)
            return;
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        File.WriteAllText(note, baker);
    }

    /// <summary>Returns what is kept under this name; null if it was made from something else, or never.</summary>
    public byte[]? Find(string name, ReadOnlySpan<byte> key)
    {
        used[name] = true;
        string file = Path.Combine(folder, name);
        if (!File.Exists(file))
            return null;
        byte[] content = File.ReadAllBytes(file);
        if (content.AsSpan().StartsWith(key))
            return content[key.Length..];
        // if this bake were broken off and the source changed back, the old entry would vouch for files that are replaced by then
        File.Delete(file);
        return null;
    }

    public void Store(string name, ReadOnlySpan<byte> key, ReadOnlySpan<byte> content)
    {
        string file = Path.Combine(folder, name);
        string unfinished = file + ".part";
        File.WriteAllBytes(unfinished, [.. key, .. content]);
        File.Move(unfinished, file, overwrite: true);
    }

    /// <summary>Keeps something that this bake doesn't need to read.</summary>
    public void Keep(string name) => used[name] = true;

    /// <summary>Deletes what this bake neither looked for nor kept.</summary>
    public void Tidy()
    {
        used["baker"] = true;
        foreach (string file in Directory.GetFiles(folder))
        {
            if (!used.ContainsKey(Path.GetFileName(file)))
                File.Delete(file);
        }
    }
}
