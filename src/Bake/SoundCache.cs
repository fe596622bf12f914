using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Caches sounds and tunes for all checkouts of this user, because they take long to make. The key is a hash of the source and of the code
/// that makes sounds.
/// </summary>
static class SoundCache
{
    const int MaxUnusedDays = 14;

    static readonly string folder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "skelmoor-bake");

    /// <summary>Returns a sound from the cache, or makes and caches it.</summary>
    /// <param name="source">identifies the recipe or tune</param>
    /// <param name="take">index of the variation, for a recipe that has several</param>
    public static byte[] GetOrCreate(byte[] source, int take, Func<byte[]> make)
    {
        string key = $"{CodeHash.Synthesiser} {Convert.ToHexString(source)} {take}";
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(key));
        string file = Path.Combine(folder, Convert.ToHexString(hash));

        try
        {
            if (File.Exists(file))
            {
                // DeleteUnused keeps it for another while
                File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
                return File.ReadAllBytes(file);
            }

            byte[] sound = make();

            Directory.CreateDirectory(folder);
            string temporaryFile = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(temporaryFile, sound);
            BusyFile.Retry(() => File.Move(temporaryFile, file, overwrite: true));
            return sound;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // without a working cache, the sound is made each time
            return make();
        }
    }

    public static void DeleteUnused()
    {
        if (!Directory.Exists(folder))
            return;

        foreach (string file in Directory.GetFiles(folder))
        {
            if (File.GetLastWriteTimeUtc(file) < DateTime.UtcNow.AddDays(-MaxUnusedDays))
                File.Delete(file);
        }
    }
}
