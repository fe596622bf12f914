using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Writes whole files atomically: after a power cut, either the old or the new one exists.</summary>
public static class AtomicFile
{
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

            BusyFile.Retry(() => File.Move(tempPath, path, overwrite: true));
        }
        catch
        {
            // On a full disk, half a file would take up space that others need.
            File.Delete(tempPath);
            throw;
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
            BusyFile.Retry(() => Directory.Move(path, $"{path}.unreadable{number}"));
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
