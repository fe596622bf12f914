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
}
