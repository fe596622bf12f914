using System.Diagnostics;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Writes whole files atomically: after a power cut, either the old or the new one exists.</summary>
public static class AtomicFile
{
    /// <summary>
    /// How long to keep trying to replace a file. On Windows, a virus scanner may hold a file open for a moment after each write.
    /// </summary>
    static readonly TimeSpan replaceTimeout = TimeSpan.FromSeconds(1);

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        string tempPath = path + ".new";
        try
        {
            using (var file = new FileStream(tempPath, FileMode.Create, FileAccess.Write))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }

            Replace(path, tempPath);
        }
        catch
        {
            // On a full disk, half a file would take up space that others need.
            File.Delete(tempPath);
            throw;
        }
    }

    static void Replace(string path, string newPath)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                File.Move(newPath, path, overwrite: true);
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && watch.Elapsed < replaceTimeout)
            {
                Thread.Sleep(10);
            }
        }
    }

    /// <summary>Renames a file that can't be read, so that the next write doesn't overwrite it.</summary>
    /// <returns>its current name</returns>
    public static string RenameUnreadable(string path)
    {
        string name = Path.GetFileName(path);
        if (!Path.Exists(path))
            return name;

        int number = 1;
        while (Path.Exists($"{path}.unreadable{number}"))
            number++;

        try
        {
            // There may be a folder with the file's name.
            Directory.Move(path, $"{path}.unreadable{number}");
            Log.Warning($"Kept the unreadable file as {path}.unreadable{number}");
            return $"{name}.unreadable{number}";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The unreadable file {path} could not be renamed: {error.Message}");
            return name;
        }
    }
}
