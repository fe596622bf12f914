using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Keeps sounds and tunes, which take long to make, for all checkouts of this user. Each is known by its source and by the code that made
/// it.
/// </summary>
static class SoundStore
{
    const int DaysUnused = 14;

    /// <summary>A hash of the code that makes sounds; the build writes it.</summary>
    static readonly string synthesiser = typeof(SoundStore).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .Single(note => note.Key == "Synthesiser").Value!;

    static readonly string folder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "skelmoor-bake");

    /// <summary>Returns a sound that was made before, or makes and keeps it.</summary>
    /// <param name="source">tells one recipe or tune from all others</param>
    public static byte[] FindOrMake(byte[] source, int take, Func<byte[]> make)
    {
        string key = $"{synthesiser} {Convert.ToHexString(source)} {take}";
        string file = Path.Combine(folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(key))));
        try
        {
            if (File.Exists(file))
            {
                File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
                return File.ReadAllBytes(file);
            }
            byte[] made = make();
            Directory.CreateDirectory(folder);
            string unfinished = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(unfinished, made);
            File.Move(unfinished, file, overwrite: true);
            return made;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // a sound that can't be kept is made each time
            return make();
        }
    }

    public static void ForgetUnused()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.GetFiles(folder))
        {
            if (File.GetLastWriteTimeUtc(file) < DateTime.UtcNow.AddDays(-DaysUnused))
                File.Delete(file);
        }
    }
}
