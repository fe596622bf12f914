namespace Skelmoor.Bake;

/// <summary>Lets one baker at a time work on a folder.</summary>
static class BakeTurn
{
    public static IDisposable Wait(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(file))
            {
                Thread.Sleep(50);
            }
        }
    }
}
