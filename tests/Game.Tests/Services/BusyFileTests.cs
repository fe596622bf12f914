using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Tests;

public sealed class BusyFileTests : SaveTest
{
    /// <summary>Reads a file that another program has opened exclusively, and closes soon after.</summary>
    T ReadWhileBusy<T>(string file, Func<T> read)
    {
        var other = new FileStream(GetPath(file), FileMode.Open, FileAccess.Read, FileShare.None);
        Task.Delay(200).ContinueWith(_ => other.Dispose());
        return read();
    }

    /// <summary>Otherwise the game would refuse to start, or start over and overwrite the file.</summary>
    [Fact]
    public void Files_that_another_program_uses_for_a_moment_are_read_anyway()
    {
        Preferences.Set("brakes", 2);
        Preferences.Save();
        Preferences.Reload();
        Assert.False(ReadWhileBusy(Preferences.FileName, () => DataFolder.IsFileInaccessible(Preferences.FileName)));
        Assert.Equal(2, ReadWhileBusy(Preferences.FileName, () => Preferences.GetInt("brakes")));

        new SaveGameJsonSaver().SaveToStorage();
        var save = new SaveGameJsonLoader(SaveGameJsonSaver.Version, SaveGameJsonSaver.Filename);
        Assert.True(ReadWhileBusy(SaveGameJsonSaver.Filename, save.LoadFromStorage));

        var store = new ServiceStore<LocalPlayer>("player");
        store.Update(player => player.Id = "Ada");
        Assert.Equal("Ada", ReadWhileBusy(store.Path, () => store.GetState().Id));
    }

    /// <summary>On Windows, a database that another program reads can't be written. Here, its folder is missing for a moment.</summary>
    [Fact]
    public void A_profile_that_cannot_be_written_for_a_moment_is_saved_anyway()
    {
        var store = new DatasetStore(GetPath("later/profile.db"));
        Task.Delay(200).ContinueWith(_ => Directory.CreateDirectory(GetPath("later")));
        store.Put("Ada", "bus", "brakes", "two");
        Assert.Equal("two", store.Get("Ada", "bus", "brakes"));
    }

    /// <summary>Otherwise the game would end and ask the player to unpack it once more.</summary>
    [Fact]
    public void Content_that_another_program_uses_for_a_moment_isnt_damaged()
    {
        File.WriteAllText(GetPath("a.page"), "123");
        File.WriteAllText(GetPath(ContentManifest.File), ContentManifest.FormatLine("a.page", "123"u8));

        Assert.Null(ReadWhileBusy(ContentManifest.File, () => new ContentManifest(Folder).FindDamaged()));
        Assert.Null(ReadWhileBusy("a.page", () => new ContentManifest(Folder).FindDamaged()));
        Assert.Equal("123"u8, ReadWhileBusy("a.page", () => Assets.ReadBytes(GetPath("a.page"))));
    }
}
