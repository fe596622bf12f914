using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Writes whole files so that a power cut leaves either the old one or the new one, never half of it.</summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        string aside = path + ".new";
        try
        {
            using (var file = new FileStream(aside, FileMode.Create, FileAccess.Write))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            File.Move(aside, path, overwrite: true);
        }
        catch
        {
            // on a full disk half a file would take room that others need
            File.Delete(aside);
            throw;
        }
    }

    /// <summary>Gives a file that can't be read another name, so that the next write doesn't destroy it.</summary>
    /// <returns>the name that it has now</returns>
    public static string KeepUnreadable(string path)
    {
        string name = Path.GetFileName(path);
        if (!Path.Exists(path))
            return name;
        int number = 1;
        while (Path.Exists($"{path}.unreadable{number}"))
            number++;
        try
        {
            // a folder may lie where a file belongs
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
