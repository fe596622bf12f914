using System.Collections.Concurrent;

namespace Skelmoor.Bake;

/// <summary>
/// Caches the results of earlier bakes, each with a key that identifies its source. A change to the code that makes pictures, fonts or
/// sounds deletes all entries.
/// </summary>
public sealed class BakeCache
{
    const string CodeVersionFile = "baker";

    readonly string folder;

    /// <summary>The entries that this bake has requested or kept, as keys. The values mean nothing.</summary>
    readonly ConcurrentDictionary<string, bool> neededEntries = [];

    public BakeCache(string folder)
    {
        this.folder = folder;

        string versionFile = Path.Combine(folder, CodeVersionFile);
        if (File.Exists(versionFile) && File.ReadAllText(versionFile) == CodeHash.Makers)
            return;

        if (Directory.Exists(folder))
            BusyFile.Retry(() => Directory.Delete(folder, recursive: true));

        Directory.CreateDirectory(folder);
        File.WriteAllText(versionFile, CodeHash.Makers);
    }

    /// <summary>Returns the cached entry; null if there is none or its key differs.</summary>
    public byte[]? Find(string name, ReadOnlySpan<byte> key)
    {
        neededEntries[name] = true;

        string file = Path.Combine(folder, name);
        if (!File.Exists(file))
            return null;

        byte[] content = File.ReadAllBytes(file);
        if (content.AsSpan().StartsWith(key))
            return content[key.Length..];

        // deleted at once: if this bake is interrupted and the source changes back, the entry would match replaced files
        File.Delete(file);
        return null;
    }

    public void Store(string name, ReadOnlySpan<byte> key, ReadOnlySpan<byte> content)
    {
        string file = Path.Combine(folder, name);
        string temporaryFile = file + ".part";
        File.WriteAllBytes(temporaryFile, [.. key, .. content]);
        BusyFile.Retry(() => File.Move(temporaryFile, file, overwrite: true));
    }

    /// <summary>Keeps an entry that this bake doesn't need to read.</summary>
    public void Keep(string name) => neededEntries[name] = true;

    /// <summary>Deletes all entries that this bake neither requested nor kept.</summary>
    public void DeleteUnused()
    {
        neededEntries[CodeVersionFile] = true;

        foreach (string file in Directory.GetFiles(folder))
        {
            if (!neededEntries.ContainsKey(Path.GetFileName(file)))
                File.Delete(file);
        }
    }
}
