using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Runs a test in a temporary data folder, which is deleted afterwards.</summary>
static class TempDataFolder
{
    public static T Use<T>(Func<T> action)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-trial");
        DataFolder.Path = folder.FullName;

        try
        {
            return action();
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
