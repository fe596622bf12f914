using System.Globalization;
using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// A list of files with their sizes and checksums. It reveals at startup whether the game was only partly unpacked, and at each read
/// whether a file has changed.
/// </summary>
public sealed class ContentManifest
{
    /// <summary>Name of the list of all baked files.</summary>
    public const string File = "files.txt";

    /// <summary>
    /// A file's expected size and checksum. A class, because the framework has no precompiled code for a dictionary of structs, and
    /// compiling it would slow every start.
    /// </summary>
    sealed record Entry(long Size, uint Sum);

    readonly Dictionary<string, Entry> files = [];
    readonly string folder;
    readonly string list;

    /// <param name="folder">the folder that contains the files</param>
    /// <param name="list">name of the list's own file in that folder</param>
    public ContentManifest(string folder, string list = File)
    {
        this.folder = folder;
        this.list = list;

        try
        {
            foreach (string line in BusyFile.Retry(() => System.IO.File.ReadLines(Path.Combine(folder, list))))
            {
                // Size, checksum and name, as FormatLine writes them.
                string[] parts = line.Split(' ', 3);
                long size = long.Parse(parts[0], CultureInfo.InvariantCulture);
                uint sum = uint.Parse(parts[1], CultureInfo.InvariantCulture);
                files[parts[2]] = new Entry(size, sum);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException
            or FormatException or OverflowException or IndexOutOfRangeException)
        {
            // An empty list counts as damaged, but a part of the list would let missing files go unnoticed.
            files.Clear();
        }
    }

    public IEnumerable<string> Names => files.Keys;

    public bool Has(string name) => files.ContainsKey(name);

    /// <summary>Returns the list's line for a file with this content.</summary>
    public static string FormatLine(string name, ReadOnlySpan<byte> content) =>
        string.Create(CultureInfo.InvariantCulture, $"{content.Length} {Checksum(content)} {name}");

    /// <summary>Finds a file that is missing or has the wrong size. Fast, because no file is read.</summary>
    /// <returns>its name, or the list's own if the list can't be read; null if there is no such file</returns>
    public string? FindIncomplete() => files.Count == 0 ? list : files.Keys.FirstOrDefault(name => !HasExpectedSize(name));

    /// <summary>Finds a file that is missing or has changed. Reads all files.</summary>
    public string? FindDamaged() => FindIncomplete() ?? files.Keys.FirstOrDefault(name => !IsIntact(name));

    /// <summary>Whether a file's bytes match the list; true for a file that isn't listed.</summary>
    public bool IsIntact(string name, ReadOnlySpan<byte> content)
    {
        if (!files.TryGetValue(name, out var file))
            return true;

        return file.Size == content.Length && file.Sum == Checksum(content);
    }

    bool IsIntact(string name)
    {
        try
        {
            using var file = BusyFile.Retry(() => System.IO.File.OpenRead(Path.Combine(folder, name)));
            byte[] part = new byte[1 << 16];
            uint sum = 0;
            int length;
            while ((length = file.Read(part)) > 0)
                sum = Checksum(part.AsSpan(0, length), sum);

            return sum == files[name].Sum;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    bool HasExpectedSize(string name)
    {
        var file = new FileInfo(Path.Combine(folder, name));
        return file.Exists && file.Length == files[name].Size;
    }

    /// <summary>Returns the CRC-32C, which is fast because processors have an instruction for it.</summary>
    /// <param name="sum">checksum of the preceding bytes</param>
    static uint Checksum(ReadOnlySpan<byte> content, uint sum = 0)
    {
        var words = MemoryMarshal.Cast<byte, ulong>(content);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);

        foreach (byte rest in content[(words.Length * sizeof(ulong))..])
            sum = BitOperations.Crc32C(sum, rest);

        return sum;
    }
}
