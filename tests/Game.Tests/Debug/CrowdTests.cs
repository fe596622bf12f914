using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class CrowdTests : EngineTest
{
    /// <summary>Where everybody stands after a minute of fighting.</summary>
    static string Fight(int stepsAFrame)
    {
        Frame.Reset();
        var crowd = new SceneObject("crowd").Add(new Crowd { Size = 40 });
        crowd.Fill();
        Frames(3600 / stepsAFrame, stepsAFrame);
        return string.Join('\n', crowd.Object.Children.Select(it => $"{it.Name} {it.Position}"));
    }

    [Fact]
    public void A_fight_goes_the_same_way_at_any_frame_rate()
    {
        Assets.Load();
        string played = Fight(1);
        Assert.Equal(played, Fight(3));
        Assert.Equal(played, Fight(2));
    }

    [Fact]
    public void The_crowd_fights_on_when_the_window_gets_another_size()
    {
        Assets.Load();
        var gallery = Gallery.Start(isBare: true);
        Frames(5);
        var page = gallery.Page;
        float zoom = gallery.Camera.Zoom;
        Clock.Scale = 0;
        Screen.Fit(2560, 1440);
        Assert.Equal((page, zoom * 2, 0), (gallery.Page, gallery.Camera.Zoom, Clock.Scale));
    }
}
