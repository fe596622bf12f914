using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class AtomicFileTests
{
    /// <summary>On Windows, virus scanners do this to every new file. Here, a folder is in its place for a moment.</summary>
    [Fact]
    public async Task A_file_that_cannot_be_replaced_for_a_moment_is_written_anyway()
    {
        var obstacle = Directory.CreateTempSubdirectory();
        var write = Task.Run(() => AtomicFile.Write(obstacle.FullName, "new"u8));
        await Task.Delay(200);
        obstacle.Delete();
        await write;

        Assert.Equal("new", File.ReadAllText(obstacle.FullName));
        File.Delete(obstacle.FullName);
    }
}
