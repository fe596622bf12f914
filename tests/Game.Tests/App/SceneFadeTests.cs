namespace Skelmoor.Tests;

public sealed class SceneFadeTests : EngineTest
{
    [Fact]
    public void A_callback_of_a_replaced_fade_runs_when_the_new_fade_ends()
    {
        var fade = SceneFadeController.Add(new SceneObject("canvas"));
        var graphic = fade.Object.Require<Graphic>();
        var ended = new List<string>();
        fade.ShowFade(() => ended.Add("show"), affectSounds: false, affectAmbient: false, duration: 1);
        Frame.Run(0);

        // The fade is still invisible, but already blocks a second click on the button that started it.
        Assert.True(graphic.IsRaycastTarget);
        Frames(30);
        fade.HideFade(() => ended.Add("hide"), affectSounds: false, affectAmbient: false, duration: 1);
        Frames(45);
        Assert.Equal((0, true), (ended.Count, fade.FadeInProgress));
        Frames(30);
        Assert.Equal(["show", "hide"], ended);
        Assert.Equal((false, false), (graphic.IsRaycastTarget, fade.FadeInProgress));
    }
}
