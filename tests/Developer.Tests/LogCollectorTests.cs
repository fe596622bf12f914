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
            Log.Line("the fifth run");
            using var archive = ZipFile.OpenRead(collector.Pack());
            // four names are used in turn, so the fifth run writes over the first
            Assert.Equal(["log0.log", "log2.log", "log3.log"], archive.Entries.Select(static it => it.Name).Order());
            Assert.Contains("the fifth run", new StreamReader(archive.GetEntry("log0.log")!.Open()).ReadToEnd());
        }
        folder.Delete(recursive: true);
    }
}
