namespace Skelmoor.Bake;

/// <summary>Lets one baker at a time work on a folder.</summary>
static class BakeLock
{
    public static IDisposable Acquire(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(file))
            {
                // another baker has locked the file
                Thread.Sleep(50);
            }
        }
    }
}
