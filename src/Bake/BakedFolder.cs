using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text;
using Skelmoor.Engine;

namespace Skelmoor.Bake;

/// <summary>
/// The folder that the game reads. It stays as it was until <see cref="Finish"/>, because a bake may find a fault late, and new pictures
/// don't fit an old list of them.
/// </summary>
public sealed class BakedFolder
{
    readonly string folder;

    /// <summary>The files of this bake with their content, which is null for those that an earlier bake has written.</summary>
    readonly ConcurrentDictionary<string, byte[]?> files = [];
    readonly ConcurrentQueue<Action> lastSteps = [];

    public BakedFolder(string folder)
    {
        this.folder = folder;
        Directory.CreateDirectory(folder);
    }

    string PathOf(string file) => Path.Combine(folder, file);

    /// <summary>Keeps these files of an earlier bake. Returns false if one of them is gone.</summary>
    public bool Keeps(params string[] names)
    {
        foreach (string name in names)
            files[name] = null;
        return names.All(name => File.Exists(PathOf(name)));
    }

    /// <summary>Takes the content of a file, which <see cref="Finish"/> writes.</summary>
    public void Write(string file, byte[] content) => files[file] = content;

    public void Deflate(string file, byte[] content)
    {
        var packed = new MemoryStream();
        using (var stream = new DeflateStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            stream.Write(content);
        Write(file, packed.ToArray());
    }

    /// <summary>Does this once all files are written, such as noting from what they were made.</summary>
    public void WhenWritten(Action step) => lastSteps.Enqueue(step);

    /// <summary>Writes all files and a list of them, and deletes what this bake neither wrote nor kept.</summary>
    public void Finish()
    {
        foreach (var (file, content) in files)
        {
            if (content != null)
                Replace(file, content);
        }
        WriteList();
        DeleteOthers();
        foreach (var step in lastSteps)
            step();
    }

    /// <summary>Replaces a file. An unchanged one keeps its time, so that it isn't copied again.</summary>
    void Replace(string file, byte[] content)
    {
        string path = PathOf(file);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(content))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // a bake may be broken off at any moment
        File.WriteAllBytes(path + ".part", content);
        File.Move(path + ".part", path, overwrite: true);
    }

    /// <summary>Writes the content list, in which the program's icon is left out.</summary>
    void WriteList()
    {
        var names = files.Keys.Where(static name => name != ProgramIcon.File).Order(StringComparer.Ordinal);
        var lines = names.Select(name => ContentList.Describe(name, File.ReadAllBytes(PathOf(name))));
        byte[] list = Encoding.UTF8.GetBytes(string.Join('\n', lines));
        files[ContentList.File] = list;
        Replace(ContentList.File, list);
    }

    void DeleteOthers()
    {
        foreach (string path in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            string file = Path.GetRelativePath(folder, path).Replace('\\', '/');
            if (!files.ContainsKey(file))
                File.Delete(path);
        }
    }
}
