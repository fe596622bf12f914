using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Damages a file, or prevents a save. The game must report it, and keep the last good save or the damaged file.</summary>
static class SaveFailures
{
    static readonly string LocalFile = SaveGameJsonSaver.Filename, Progress = SyncManager.StorageName;

    static readonly List<string> messages = [];
    static readonly Savings savings = new();

    /// <summary>A problem, the expected reaction, and whether the game reacts like that.</summary>
    static readonly (string Name, string Expected, Func<string, bool> Test)[] all =
    [
        ("a full disk", "it is reported, and the last good save is kept",
            folder => TestSave(folder, Disk.LimitFileSize, Disk.RemoveFileSizeLimit)),
        ("a read-only folder", "the same", folder => TestSave(folder, () => Disk.Protect(folder), () => Disk.Unprotect(folder))),
        ("a truncated local file", "settings are reset, progress and the damaged file are kept",
            folder => TestDamage(folder, LocalFile, Truncate)),
        ("an invalid local file", "the same", folder => TestDamage(folder, LocalFile, FillWithGarbage)),
        ("truncated progress", "it is reported, and the file isn't overwritten", folder => TestDamage(folder, Progress, Truncate)),
        ("invalid progress", "the same", folder => TestDamage(folder, Progress, FillWithGarbage)),
    ];

    public static bool RunAll()
    {
        Log.Received += OnLog;

        bool isGood = true;
        foreach (var (name, expected, test) in all)
        {
            var folder = Directory.CreateTempSubdirectory("skelmoor-endure");
            messages.Clear();

            bool isAsExpected = test(folder.FullName);
            isGood &= isAsExpected;
            Console.WriteLine($"{name}: {(isAsExpected ? "" : "FAILED: ")}{expected}");

            foreach (string message in messages)
                Console.WriteLine("    " + message.Replace(folder.FullName + Path.DirectorySeparatorChar, ""));

            folder.Delete(recursive: true);
        }

        Log.Received -= OnLog;
        return isGood;
    }

    static void OnLog(LogType type, string text, Exception? error)
    {
        if (type != LogType.Log)
            messages.Add(text.ReplaceLineEndings(": "));
    }

    /// <summary>
    /// Saves while something prevents it. Returns whether the game reports it, the last save survives, and the next one succeeds.
    /// </summary>
    static bool TestSave(string folder, Action begin, Action end)
    {
        int savedCount = SaveOnce(folder);
        begin();

        try
        {
            savings.Earn();
            SaveGameService.Instance.SaveUserData("in trouble");

            bool isReported = messages.Count > 0;
            if (!isReported || Start(folder) != savedCount || savings.LocalCount != savedCount)
                return false;
        }
        finally
        {
            end();
        }

        return Start(folder) == savedCount && SaveOnce(folder) == savedCount + 1;
    }

    /// <summary>
    /// Corrupts a file. Returns whether the game reports it, falls back to defaults, and keeps the file under another name.
    /// </summary>
    static bool TestDamage(string folder, string file, Func<byte[], byte[]> corrupt)
    {
        int savedCount = SaveOnce(folder);
        string path = Path.Combine(folder, file);
        byte[] corrupted = corrupt(File.ReadAllBytes(path));
        File.WriteAllBytes(path, corrupted);

        // without the file with the progress, the player starts anew
        int expected = file == Progress ? 0 : savedCount;
        if (Start(folder) != expected)
            return false;

        SaveGameService.Instance.SaveUserData("after the trouble");

        bool isKept = Directory.GetFiles(folder).Any(it => File.ReadAllBytes(it).AsSpan().SequenceEqual(corrupted));
        return messages.Count > 0 && isKept;
    }

    static int SaveOnce(string folder)
    {
        Start(folder);
        savings.Earn();
        SaveGameService.Instance.SaveUserData("good");
        return Start(folder);
    }

    static int Start(string folder)
    {
        DataFolder.Path = folder;
        FreshStart.Restart(savings);
        SaveGameService.Instance.LoadInitialUserData();
        return savings.Count;
    }

    static byte[] Truncate(byte[] content) => content[..(content.Length / 2)];

    static byte[] FillWithGarbage(byte[] content) => [.. Enumerable.Repeat((byte)'x', content.Length)];
}
