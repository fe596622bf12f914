using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>Faults that prevent a start, and files that are read before the game starts.</summary>
public sealed class StartMessageTests : DataFolderTest
{
    /// <summary>The key of the message that the player sees instead of the game, if any.</summary>
    static string? StartupError
    {
        get
        {
            var note = StartMessage.ClaimDataFolderOrFindError(out var claim);
            claim?.Dispose();
            return note?.Key;
        }
    }

    /// <summary>If the game started without these files, it would overwrite the real progress with an empty one.</summary>
    [Theory]
    [InlineData("aws_cognito_sync.db")]
    [InlineData("32300.sav")]
    [InlineData("preferences.json")]
    public void The_game_doesnt_start_while_another_program_locks_its_progress(string file)
    {
        File.WriteAllText(GetPath(file), "{}");
        Assert.Null(StartupError);

        using (new FileStream(GetPath(file), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.Equal("alert.progressClosed", StartupError);

        Assert.Null(StartupError);
    }

    [Fact]
    public void A_missing_or_incomplete_file_of_the_game_is_found()
    {
        string? FindIncomplete() => new ContentManifest(DataFolder.Path).FindIncomplete();

        Assert.Equal("files.txt", FindIncomplete());
        File.WriteAllText(GetPath("a.page"), "123");
        File.WriteAllLines(GetPath("files.txt"),
            [ContentManifest.FormatLine("a.page", "123"u8), ContentManifest.FormatLine("sets/b c.txt", "12"u8)]);
        Assert.Equal("sets/b c.txt", FindIncomplete());
        Directory.CreateDirectory(GetPath("sets"));
        File.WriteAllText(GetPath("sets/b c.txt"), "12");
        Assert.Null(FindIncomplete());
        File.WriteAllText(GetPath("a.page"), "");
        Assert.Equal("a.page", FindIncomplete());
        File.WriteAllText(GetPath("files.txt"), "123");
        Assert.Equal("files.txt", FindIncomplete());
    }

    [Fact]
    public void A_link_of_any_length_reaches_the_running_game_or_is_left_out()
    {
        var received = new System.Collections.Concurrent.BlockingCollection<string>();
        using var listener = SingleInstance.Listen(received.Add);

        // a link that is too long only wakes the running game
        foreach (var (link, expected) in new[] { ("game://news", "game://news"),
            (new string('a', 2000), ""), (new string('a', 100_000), "") })
        {
            Assert.True(SpinWait.SpinUntil(() => SingleInstance.TrySendLink(link), TimeSpan.FromSeconds(20)));
            Assert.Equal(expected, received.Take());
        }
    }

    [Fact]
    public async Task Another_start_is_answered_only_while_the_game_runs()
    {
        MainThreadQueue.Init();
        using var listener = GameProgram.ListenForOtherStarts();

        var start = Task.Run(() => SingleInstance.RetrySendLink(""));
        while (!start.IsCompleted)
            Frame.Run(0.02);

        Assert.True(await start);

        // a game that is closing runs no more frames
        Assert.False(SingleInstance.TrySendLink(""));
        Frame.Run(0.02);
    }

    [Theory]
    [InlineData("""{"a": 1, "a": 2}""", 2)]
    [InlineData("""{"\ud83d": 1, "a": 2}""", 2)]
    [InlineData("[]", 0)]
    [InlineData("""{"a": 2} {""", 0)]
    public void Valid_values_of_a_faulty_preferences_file_are_read(string json, int number)
    {
        File.WriteAllText(GetPath("preferences.json"), json);
        Preferences.Reload();
        Assert.Equal(number, Preferences.GetInt("a"));
        Preferences.Reload();
    }
}
