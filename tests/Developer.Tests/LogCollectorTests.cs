using System.IO.Compression;

namespace Skelmoor.Tests;

public sealed class LogCollectorTests
{
    [Fact]
    public void The_logs_of_the_last_three_runs_are_kept_and_packed()
    {
        var folder = Directory.CreateTempSubdirectory();
        for (int run = 0; run < 4; run++)
            new LogCollector(folder.FullName).Dispose();

        using (var collector = new LogCollector(folder.FullName))
        {
            Log.Info("the fifth run");
            using var archive = ZipFile.OpenRead(collector.CreateArchive());
            // four names are used in turn, so the fifth run overwrites the first
            Assert.Equal(["log0.log", "log2.log", "log3.log"], archive.Entries.Select(it => it.Name).Order());
            Assert.Contains("the fifth run", new StreamReader(archive.GetEntry("log0.log")!.Open()).ReadToEnd());
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void On_a_full_disk_messages_still_reach_other_listeners()
    {
        // writing to this device always fails with a full disk
        const string fullDevice = "/dev/full";
        if (!File.Exists(fullDevice))
            return;

        var folder = Directory.CreateTempSubdirectory();
        for (int number = 0; number < 4; number++)
            File.CreateSymbolicLink(Path.Combine(folder.FullName, $"log{number}.log"), fullDevice);

        List<string> receivedLines = [];
        using (new LogCollector(folder.FullName))
        {
            Log.Received += OnLog;
            Log.Info("one");
            Log.Info("two");
            Log.Received -= OnLog;
        }

        Assert.Equal(["one", "two"], receivedLines);
        folder.Delete(recursive: true);

        void OnLog(LogType type, string text, Exception? error) => receivedLines.Add(text);
    }
}
