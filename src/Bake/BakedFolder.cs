using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text;
using Skelmoor.Engine;

namespace Skelmoor.Bake;

/// <summary>The folder that the game reads. What a bake neither writes nor keeps is deleted at its end.</summary>
public sealed class BakedFolder
{
    readonly string folder;
    readonly ConcurrentDictionary<string, bool> made = [];

    public BakedFolder(string folder)
    {
        this.folder = folder;
        Directory.CreateDirectory(folder);
    }

    string PathOf(string file)
    {
        made[file] = true;
        return Path.Combine(folder, file);
    }

    /// <summary>Keeps these files of an earlier bake. Returns false if one of them is gone.</summary>
    public bool Keeps(params string[] files) => files.All(file => File.Exists(PathOf(file)));

    /// <summary>Writes a file. An unchanged one keeps its time, so that it isn't copied again.</summary>
    public void Write(string file, byte[] content)
    {
        string path = PathOf(file);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(content))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // a bake may be broken off at any moment
        File.WriteAllBytes(path + ".part", content);
        File.Move(path + ".part", path, overwrite: true);
    }

    public void Deflate(string file, byte[] content)
    {
        var packed = new MemoryStream();
        using (var stream = new DeflateStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            stream.Write(content);
        Write(file, packed.ToArray());
    }

    /// <summary>Writes the content list, without the program's icon, and deletes what this bake neither wrote nor kept.</summary>
    public void Tidy()
    {
        var names = made.Keys.Where(static name => name is not (ContentList.File or ProgramIcon.File)).Order(StringComparer.Ordinal);
        var lines = names.Select(name => ContentList.Describe(name, File.ReadAllBytes(Path.Combine(folder, name))));
        Write(ContentList.File, Encoding.UTF8.GetBytes(string.Join('\n', lines)));
        foreach (string path in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            if (!made.ContainsKey(Path.GetRelativePath(folder, path).Replace('\\', '/')))
                File.Delete(path);
    }
}
