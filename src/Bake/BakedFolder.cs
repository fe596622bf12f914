using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// The output folder. Nothing is written before <see cref="Finish"/>, so that a failed bake can't leave new pictures with an old list.
/// </summary>
public sealed class BakedFolder
{
    readonly string folder;

    /// <summary>The content of each file; null for files kept from an earlier bake.</summary>
    readonly ConcurrentDictionary<string, byte[]?> files = [];
    readonly ConcurrentQueue<Action> finalSteps = [];

    public BakedFolder(string folder)
    {
        this.folder = folder;
        Directory.CreateDirectory(folder);
    }

    string GetPath(string file) => Path.Combine(folder, file);

    /// <summary>Keeps these files from an earlier bake. Returns false if any is missing.</summary>
    public bool TryKeep(params string[] names)
    {
        foreach (string name in names)
            files[name] = null;

        return names.All(name => File.Exists(GetPath(name)));
    }

    /// <summary>Queues a file for <see cref="Finish"/> to write.</summary>
    public void Write(string file, byte[] content) => files[file] = content;

    public void WriteText(string file, string text) => Write(file, Encoding.UTF8.GetBytes(text));

    /// <summary>Queues a file that is stored compressed.</summary>
    public void WriteCompressed(string file, byte[] content)
    {
        var packed = new MemoryStream();
        using (var stream = new DeflateStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            stream.Write(content);

        Write(file, packed.ToArray());
    }

    /// <summary>Queues a step to run after all files are written, such as updating the cache.</summary>
    public void RunAfterWrite(Action step) => finalSteps.Enqueue(step);

    /// <summary>Writes all files and a list of them, and deletes what this bake neither wrote nor kept.</summary>
    public void Finish()
    {
        foreach (var (file, content) in files)
        {
            if (content != null)
                WriteIfChanged(file, content);
        }

        WriteManifest();
        DeleteObsolete();

        foreach (var step in finalSteps)
            step();
    }

    /// <summary>Writes a file unless it is unchanged: a new timestamp would cause it to be copied again.</summary>
    void WriteIfChanged(string file, byte[] content)
    {
        string path = GetPath(file);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(content))
            return;

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);

        // under another name first, because the bake may be killed while writing
        File.WriteAllBytes(path + ".part", content);
        BusyFile.Retry(() => File.Move(path + ".part", path, overwrite: true));
    }

    /// <summary>Writes the content list, without the program's icon.</summary>
    void WriteManifest()
    {
        var names = files.Keys.Where(name => name != ProgramIcon.File).Order(StringComparer.Ordinal);
        byte[] list = Encoding.UTF8.GetBytes(string.Join('\n', names.Select(FormatLine)));
        files[ContentManifest.File] = list;
        WriteIfChanged(ContentManifest.File, list);

        string FormatLine(string name) => ContentManifest.FormatLine(name, File.ReadAllBytes(GetPath(name)));
    }

    void DeleteObsolete()
    {
        foreach (string path in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            string file = Path.GetRelativePath(folder, path).Replace('\\', '/');
            if (!files.ContainsKey(file))
                File.Delete(path);
        }
    }
}
