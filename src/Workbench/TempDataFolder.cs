using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Runs a test in a temporary data folder, which is deleted afterwards.</summary>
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
