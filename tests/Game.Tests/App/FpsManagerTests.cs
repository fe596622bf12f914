namespace Skelmoor.Tests;

public sealed class FpsManagerTests : EngineTest
{
    [Fact]
    public void The_newest_frame_rate_request_counts_and_a_paused_game_is_slow()
    {
        var game = new SceneObject("game").Add<Game>();
        var manager = new FpsManager();
        manager.Init(game);
        Assert.Equal(60, Window.FrameRate);

        manager.PushFps("pause", 30);
        // ignored, because this sender already has a request
        manager.PushFps("pause", 45);
        Assert.Equal(30, Window.FrameRate);
        manager.PushHighFps("list");
        Assert.Equal(60, Window.FrameRate);
        Assert.Equal("FpsManager@60 pause@30 list@60", manager.RequestsToString());

        // the rate in the background lasts until the second frame after the return
        game.SetPaused(true);
        manager.PopFps("list");
        Assert.Equal(5, Window.FrameRate);
        game.SetPaused(false);
        Assert.Equal(5, Window.FrameRate);
        Frames(2);
        Assert.Equal(30, Window.FrameRate);

        game.SetPaused(true);
        game.SetPaused(false);
        game.SetPaused(true);
        Frames(3);
        Assert.Equal(5, Window.FrameRate);
    }
}
