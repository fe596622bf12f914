using System.IO.Compression;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Keeps the logs of the last three runs of a developer's game, and packs them for sending.</summary>
public sealed class LogCollector : IDisposable
{
    /// <summary>The number of file names for logs. One is always unused: the one after the newest log.</summary>
    const int MaxFiles = 4;

    readonly Lock writeLock = new();
    readonly string folder;
    readonly StreamWriter writer;

    /// <summary>Starts a new log, and deletes the oldest.</summary>
    public LogCollector(string folder)
    {
        this.folder = Directory.CreateDirectory(folder).FullName;

        // the files form a ring with one gap after the newest
        int freeNumber = Enumerable.Range(0, MaxFiles).FirstOrDefault(number => !File.Exists(GetPath(number)));
        File.Delete(GetPath((freeNumber + 1) % MaxFiles));

        // unbuffered, because a buffer would retry failed writes on closing
        var file = new FileStream(GetPath(freeNumber), FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
        writer = new StreamWriter(file) { AutoFlush = true };
        Log.Received += Write;
        Log.Info("LogCollector.Init");
    }

    public static LogCollector? Instance { get; private set; }

    public static void Init() => Instance ??= new LogCollector(Path.Combine(DataFolder.Path, "logs"));

    string GetPath(int number) => Path.Combine(folder, $"log{number}.log");

    void Write(LogType type, string text, Exception? error)
    {
        string prefix = type == LogType.Log ? "" : type + " ";
        string message = error?.ToString() ?? text;
        string entry = FormattableString.Invariant($"{DateTime.Now:yyyy.MM.dd HH:mm:ss.fff} {prefix}{message}");
        lock (writeLock)
        {
            // false after Dispose, when another thread may still log something
            if (writer.BaseStream.CanWrite)
                WriteEntry(entry);
        }
    }

    void WriteEntry(string entry)
    {
        try
        {
            writer.WriteLine(entry);
        }
        catch (IOException)
        {
            // The disk is full. The message must still reach the other listeners.
        }
    }

    /// <summary>Packs all logs into one archive, and returns its path.</summary>
    public string CreateArchive()
    {
        string path = Path.Combine(folder, "logs.zip");
        using var archive = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (string file in Directory.GetFiles(folder, "log*.log"))
        {
            using var source = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var entry = archive.CreateEntry(Path.GetFileName(file));
            entry.LastWriteTime = File.GetLastWriteTime(file);
            using var target = entry.Open();
            source.CopyTo(target);
        }

        return path;
    }

    public void Dispose()
    {
        Log.Info("LogCollector.Dispose...");
        Log.Received -= Write;
        lock (writeLock)
            writer.Dispose();

        Log.Info("LogCollector.Dispose done");
    }
}
