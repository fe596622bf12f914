using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Remembers the window's position and size, and whether it is full screen. This belongs to the machine, not to the player's progress.
/// </summary>
static class WindowMemory
{
    static string File => Path.Combine(DataFolder.Path, "window.txt");

    public static void Recall()
    {
        try
        {
            Window.Place = System.IO.File.Exists(File) ? WindowPlace.Parse(System.IO.File.ReadAllText(File)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's place can't be read: {error.Message}");
        }
    }

    public static void Keep()
    {
        try
        {
            if (Window.Place is { } place)
                System.IO.File.WriteAllText(File, $"{place}\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's place can't be written: {error.Message}");
        }
    }
}
