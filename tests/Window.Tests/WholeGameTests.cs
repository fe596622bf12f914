/*
 * Starts the program as a separate process, steers it with keys, clicks and signals, and judges it
 * by its log, exit code and the files it leaves. Focus has to come before any key or click, as it
 * finds the window and gives it the keyboard. Waiting is done by repeating an action until certain
 * words are logged or the process ends.
 */
using System.Text.RegularExpressions;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>Runs the program in a window, as a player would, with nothing replaced for the test.</summary>
public sealed class WholeGameTests : IDisposable
{
    /// <summary>The position of the row of cards in a window of normal size, in pixels.</summary>
    const int CardsLeft = 300, CardsWidth = 690, CardsY = 650;

    /// <summary>
    /// xUnit creates an instance of this class for each test, so each one starts with an empty
    /// folder.
    /// </summary>
    readonly DirectoryInfo home = Directory.CreateTempSubdirectory("skelmoor");

    [Fact]
    public void A_new_player_gets_into_a_battle_hires_somebody_and_closes_the_game()
    {
        using var game = new RunningGame(home.FullName);
        game.Focus();
        game.RepeatUntilLogged("LoadScene Battle", () => RunningGame.Press("Return"));

        // Tries seven places 100 pixels apart, then starts over 10 pixels further right, since 700
        // % 690 = 10, until one click hires somebody.
        int offset = 0;
        game.RepeatUntilLogged("hired h_", () =>
        {
            game.Click(CardsLeft + offset, CardsY);
            offset = (offset + 100) % CardsWidth;
        });

        // Close returns only after the last lines of output have arrived, so the checks below see
        // the whole log.
        Assert.Equal(0, game.Close());
        Assert.Contains("Game.DoQuit reason:TerminationBySystem", game.Lines);
        Assert.DoesNotContain(game.Lines, line => line.StartsWith("Error:") || line.StartsWith("Exception:"));
        Assert.Contains(game.Lines, line => line.StartsWith("MyMainThreadDispatcher.Shutdown"));
        Assert.NotEmpty(home.GetFiles("*.sav", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_scripted_player_gets_through_his_first_day()
    {
        var (code, output) = RunningGame.RunWorkbench("journey", "--days", "1", "--window");
        Assert.True(code == 0, output);
    }

    [Fact]
    public void A_second_game_in_the_same_data_folder_ends_and_changes_nothing()
    {
        string folderBefore = DataFolder.Path;
        // The game gets home as its XDG_DATA_HOME and uses this folder in it, so the test's own
        // claim plays the part of the first game.
        DataFolder.Path = Path.Combine(home.FullName, "skelmoor");
        Assert.True(DataFolder.TryClaim(out var claim));
        using (claim)
        {
            using var second = new RunningGame(home.FullName);
            second.Focus();
            // A refused start ends with 1, whereas one that passes on its link ends with 0.
            Assert.Equal(1, second.RepeatUntilEnded(() => RunningGame.Press("Return")));
            Assert.Contains("Skelmoor is running already.", second.Lines);
        }

        Assert.Single(Directory.GetFileSystemEntries(DataFolder.Path));

        // the claim's file still exists, as after a kill, but doesn't prevent the next claim
        Assert.True(DataFolder.TryClaim(out var next));
        next!.Dispose();
        DataFolder.Path = folderBefore;
    }

    [Fact]
    public void A_second_start_passes_its_link_on_and_a_closed_terminal_still_saves_the_window_size()
    {
        const string link = "qlvnkorv://deeplinks?id=menu_news";
        using (var game = new RunningGame(home.FullName))
        {
            game.Focus();
            game.RepeatUntilLogged("The map was ready", () => { });

            // numbers have a decimal point in every country, even in files
            Assert.Contains(game.Lines, line => Regex.IsMatch(line, @"The map was ready [0-9]+\.[0-9]+ s"));

            using var second = new RunningGame(home.FullName, "--link", link);
            // Nothing is pressed here: the second process has to end by itself.
            Assert.Equal(0, second.RepeatUntilEnded(() => { }));
            game.RepeatUntilLogged("OnLinkReceived " + link, () => { });

            RunningGame.Press("alt+Return");
            // The switch must have happened before the signal, or the window's earlier state could
            // be saved.
            game.RepeatUntilLogged("fills the screen", () => { });
            Assert.Equal(0, game.Close("HUP"));
        }

        Assert.EndsWith("full\n", File.ReadAllText(Path.Combine(home.FullName, "skelmoor", "window.txt")));
    }

    [Fact]
    public void A_logout_saves_the_windows_position()
    {
        using var game = new RunningGame(home.FullName);
        game.Focus();
        game.RepeatUntilLogged("The map was ready", () => { });
        // Returns after the process has ended, so the file can be read at once.
        game.LogOut();
        Assert.EndsWith("window\n", File.ReadAllText(Path.Combine(home.FullName, "skelmoor", "window.txt")));
    }

    /// <summary>
    /// Runs after the test method, whose using declarations have ended the games by then.
    /// </summary>
    public void Dispose() => home.Delete(recursive: true);
}
