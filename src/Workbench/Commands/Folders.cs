/*
 * Replaces a folder with the files of another, keeping their relative paths.
 */
namespace Skelmoor.Workbench;

static class Folders
{
    /// <summary>Makes the second folder an exact copy of the first.</summary>
    public static void Copy(string from, string to)
    {
        // Leftover files would survive in the copy, and File.Copy throws if its target exists.
        if (Directory.Exists(to))
            Directory.Delete(to, recursive: true);

        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
