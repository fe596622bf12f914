using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class DataFolderTests : IDisposable
{
    readonly string before = DataFolder.Path;
    readonly DirectoryInfo home = Directory.CreateTempSubdirectory();

    string Folder => Path.Combine(home.FullName, "skelmoor");

    public void Dispose()
    {
        DataFolder.Path = before;
        home.Delete(recursive: true);
    }

    [Fact]
    public void Other_users_cannot_read_the_data_folder()
    {
        Directory.CreateDirectory(Folder);
        DataFolder.Path = Folder;
        const UnixFileMode onlyOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(Folder) == onlyOwner);
    }

    [Fact]
    public void A_data_folder_that_cannot_be_made_causes_no_exception()
    {
        File.WriteAllText(Folder, "in the way");
        DataFolder.Path = Folder;
        Assert.False(DataFolder.Exists);
    }

    [Fact]
    public void Progress_restored_from_a_write_protected_disc_can_be_replaced()
    {
        DataFolder.Path = Folder;
        Directory.CreateDirectory(ServicesFolder.Path);
        string[] files = [Path.Combine(Folder, "32300.sav"), Path.Combine(ServicesFolder.Path, "player.json")];
        foreach (string file in files)
        {
            File.WriteAllText(file, "");
            File.SetAttributes(file, FileAttributes.ReadOnly);
        }

        DataFolder.RemoveWriteProtection();
        Assert.All(files, file => Assert.False(File.GetAttributes(file).HasFlag(FileAttributes.ReadOnly)));
    }

    /// <summary>After a game is killed, the system takes a moment to close its files.</summary>
    [Fact]
    public async Task A_start_waits_for_another_game_that_is_just_closing()
    {
        DataFolder.Path = Folder;
        Assert.True(DataFolder.TryClaim(out var old));

        var next = Task.Run(() => DataFolder.TryClaim(out var claim) ? claim : null);
        await Task.Delay(200);
        Assert.False(next.IsCompleted);
        old!.Dispose();
        using var claim = await next;
        Assert.NotNull(claim);
    }
}
