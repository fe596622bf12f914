namespace Skelmoor.Tests;

public sealed class GameTests : EngineTest
{
    readonly List<string> events = [];
    readonly Game game;

    public GameTests()
    {
        game = new SceneObject("game").Add<Game>();
        game.ApplicationPaused += () => events.Add("paused");
        game.ApplicationResumed += () => events.Add("resumed");
        game.ApplicationQuitting += () => events.Add("quitting");
    }

    [Fact]
    public void Pause_and_quit_are_raised_once_and_a_quit_raises_pause_first()
    {
        game.SetPaused(true);
        game.SetPaused(true);
        game.SetPaused(false);
        Game.Quit();
        Game.Quit();
        Assert.Equal(["paused", "resumed", "paused", "quitting"], events);
    }

    /// <summary>Managers save on a pause event, and something may have changed since the last one.</summary>
    [Fact]
    public void A_quit_raises_pause_again_even_if_the_game_is_paused()
    {
        game.SetPaused(true);
        Game.Quit();
        Assert.Equal(["paused", "paused", "quitting"], events);
    }

    [Fact]
    public void A_listener_that_throws_doesnt_stop_the_others()
    {
        static void Fail() => throw new InvalidOperationException();

        game.Updated += Fail;
        game.Updated += () => events.Add("updated");
        Frames(1);
        TakeError();
        Assert.Equal(["updated"], events);
    }

    [Fact]
    public void A_crashed_game_quits_when_the_player_returns()
    {
        game.SetPaused(true);
        game.IsCrashed = true;
        game.SetPaused(false);
        Assert.Equal(["paused", "quitting"], events);
    }

    [Theory]
    [InlineData("3.2.3", 323, null)]
    [InlineData("3.2", 0, "Application.version 3.2 contains 1 dots")]
    [InlineData("10.0.0", 0, "applicationVersionInt 1000")]
    public void A_version_has_three_parts_below_a_thousand(string text, int value, string? fault)
    {
        int Read() => Game.VersionToInt(Game.CheckVersion(text));

        if (fault == null)
            Assert.Equal(value, Read());
        else
            Assert.Equal(fault, Assert.Throws<InvalidOperationException>(() => Read()).Message);
    }
}
