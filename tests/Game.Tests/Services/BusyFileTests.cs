using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Tests;

public sealed class BusyFileTests : SaveTest
{
    /// <summary>Opens a file exclusively, as another program would, and closes it soon after.</summary>
    void KeepBusy(string file)
    {
        var other = new FileStream(GetPath(file), FileMode.Open, FileAccess.Read, FileShare.None);
        Task.Delay(100).ContinueWith(_ => other.Dispose());
    }

    /// <summary>Otherwise the game would refuse to start, or start over and overwrite the file.</summary>
    [Fact]
    public void Files_that_another_program_uses_for_a_moment_are_read_anyway()
    {
        Preferences.Set("brakes", 2);
        Preferences.Save();
        Preferences.Reload();
        KeepBusy(Preferences.FileName);
        Assert.False(DataFolder.IsFileInaccessible(Preferences.FileName));
        KeepBusy(Preferences.FileName);
        Assert.Equal(2, Preferences.GetInt("brakes"));

        new SaveGameJsonSaver().SaveToStorage();
        KeepBusy(SaveGameJsonSaver.Filename);
        Assert.True(new SaveGameJsonLoader(SaveGameJsonSaver.Version, SaveGameJsonSaver.Filename).LoadFromStorage());

        var store = new ServiceStore<LocalPlayer>("player");
        store.Update(player => player.Id = "Ada");
        KeepBusy(store.Path);
        Assert.Equal("Ada", store.GetState().Id);
    }

    /// <summary>On Windows, a database that another program reads can't be written. Here, its folder is missing for a moment.</summary>
    [Fact]
    public void A_profile_that_cannot_be_written_for_a_moment_is_saved_anyway()
    {
        var store = new DatasetStore(GetPath("later/profile.db"));
        Task.Delay(100).ContinueWith(_ => Directory.CreateDirectory(GetPath("later")));
        store.Put("Ada", "bus", "brakes", "two");
        Assert.Equal("two", store.Get("Ada", "bus", "brakes"));
    }

    [Fact]
    public void The_windows_position_is_saved_and_restored_while_another_program_uses_its_file()
    {
        var place = new WindowPlacement(10, 20, 1300, 800, IsFullScreen: false);
        File.WriteAllText(GetPath("window.txt"), "");
        Window.Placement = place;
        KeepBusy("window.txt");
        SavedWindowPlacement.Save();

        Window.Placement = null;
        KeepBusy("window.txt");
        SavedWindowPlacement.Restore();
        Assert.Equal(place, Window.Placement);
        Window.Placement = null;
    }

    /// <summary>Otherwise the game would end and ask the player to unpack it once more.</summary>
    [Fact]
    public void Content_that_another_program_uses_for_a_moment_isnt_damaged()
    {
        File.WriteAllText(GetPath("a.page"), "123");
        File.WriteAllText(GetPath(ContentManifest.File), ContentManifest.FormatLine("a.page", "123"u8));

        KeepBusy(ContentManifest.File);
        Assert.Null(new ContentManifest(Folder).FindDamaged());
        KeepBusy("a.page");
        Assert.Null(new ContentManifest(Folder).FindDamaged());
        KeepBusy("a.page");
        Assert.Equal("123"u8, Assets.ReadBytes(GetPath("a.page")));
    }
}
