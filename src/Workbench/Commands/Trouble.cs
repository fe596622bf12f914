using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Damages a file, or prevents a save. The game must report it, and keep the last good save or the damaged file.</summary>
static class Trouble
{
    static readonly string LocalFile = SaveGameJsonSaver.Filename, Progress = SyncManager.StorageName;

    static readonly List<string> messages = [];
    static readonly Savings savings = new();

    /// <summary>A problem, the expected reaction, and whether the game reacts like that.</summary>
    static readonly (string Name, string Expected, Func<string, bool> Meet)[] all =
    [
        ("a full disk", "it says so, and the last good save stands", folder => SaveIn(folder, Disk.Fill, Disk.Free)),
        ("a read-only folder", "the same", folder => SaveIn(folder, () => Disk.Protect(folder), () => Disk.Unprotect(folder))),
        ("a truncated local file", "settings start anew, progress stands, the file is kept", folder => Spoil(folder, LocalFile, Truncate)),
        ("a foreign local file", "the same", folder => Spoil(folder, LocalFile, Replace)),
        ("truncated progress", "it says so, and saves nothing over the file", folder => Spoil(folder, Progress, Truncate)),
        ("foreign progress", "the same", folder => Spoil(folder, Progress, Replace)),
    ];

    public static bool MeetAll()
    {
        Log.Received += Note;
        bool isGood = true;
        foreach (var (name, expected, meet) in all)
        {
            var folder = Directory.CreateTempSubdirectory("skelmoor-endure");
            messages.Clear();
            bool isAsExpected = meet(folder.FullName);
            isGood &= isAsExpected;
            Console.WriteLine($"{name}: {(isAsExpected ? "" : "NOT SO: ")}{expected}");
            foreach (string message in messages)
                Console.WriteLine("    " + message.Replace(folder.FullName + Path.DirectorySeparatorChar, ""));
            folder.Delete(recursive: true);
        }
        Log.Received -= Note;
        return isGood;
    }

    static void Note(LogType type, string text, Exception? error)
    {
        if (type != LogType.Log)
            messages.Add(text.ReplaceLineEndings(": "));
    }

    /// <summary>
    /// Saves while something prevents it. Returns whether the game reports it, the last save survives, and the next one succeeds.
    /// </summary>
    static bool SaveIn(string folder, Action begin, Action end)
    {
        int good = SaveOnce(folder);
        begin();
        try
        {
            savings.Earn();
            SaveGameService.Instance.SaveUserData("in trouble");
            bool isTold = messages.Count > 0;
            if (!isTold || Start(folder) != good || savings.LocalCount != good)
                return false;
        }
        finally
        {
            end();
        }
        return Start(folder) == good && SaveOnce(folder) == good + 1;
    }

    /// <summary>
    /// Corrupts a file. Returns whether the game reports it, falls back to defaults, and keeps the file under another name.
    /// </summary>
    static bool Spoil(string folder, string file, Func<byte[], byte[]> spoil)
    {
        int good = SaveOnce(folder);
        string path = Path.Combine(folder, file);
        byte[] spoiled = spoil(File.ReadAllBytes(path));
        File.WriteAllBytes(path, spoiled);
        int expected = file == Progress ? 0 : good;
        if (Start(folder) != expected)
            return false;
        SaveGameService.Instance.SaveUserData("after the trouble");
        bool isKept = Directory.GetFiles(folder).Any(it => File.ReadAllBytes(it).AsSpan().SequenceEqual(spoiled));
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

    static byte[] Replace(byte[] content) => [.. Enumerable.Repeat((byte)'x', content.Length)];
}
