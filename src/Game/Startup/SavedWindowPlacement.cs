using System.Text;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Remembers the window's position and size, and whether it is full screen. This belongs to the machine, not to the player's progress.
/// </summary>
static class SavedWindowPlacement
{
    static string FilePath => Path.Combine(DataFolder.Path, "window.txt");

    public static void Restore()
    {
        try
        {
            Window.Placement = File.Exists(FilePath) ? WindowPlacement.Parse(BusyFile.Retry(() => File.ReadAllText(FilePath))) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window placement can't be read: {error.Message}");
        }
    }

    public static void Save()
    {
        try
        {
            if (Window.Placement is { } place)
                AtomicFile.Write(FilePath, Encoding.UTF8.GetBytes($"{place}\n"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window placement can't be written: {error.Message}");
        }
    }
}
