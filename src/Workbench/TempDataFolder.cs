using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>A separate data folder for the duration of a test, so that no player's progress is touched.</summary>
static class TempDataFolder
{
    public static T Use<T>(Func<T> trial)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-trial");
        DataFolder.Path = folder.FullName;
        try
        {
            return trial();
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
