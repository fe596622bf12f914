namespace Skelmoor.Tests;

public sealed class SceneSwitcherTests : EngineTest
{
    readonly List<string> built = [];

    public SceneSwitcherTests()
    {
        foreach (string name in new[] { SceneSwitcher.EmptyScene, "Map", "Battle" })
            Scene.Register(name, () => built.Add(name));
    }

    [Fact]
    public void A_request_for_a_scene_during_a_switch_is_ignored()
    {
        var switcher = SceneSwitcher.Instance;
        // between two scenes, an empty one is loaded
        switcher.LoadScene("Map", () =>
        {
            built.Add("between");
            switcher.LoadScene("Battle");
        });

        switcher.LoadScene("Battle");
        Frames(10);
        Assert.Equal(["Empty", "between", "Map"], built);

        switcher.LoadScene("Battle");
        Frames(10);
        Assert.Equal("Battle", Scene.Name);
        Assert.Null(Scene.Find("curtain"));
    }

    /// <summary>Otherwise the player would see an incomplete scene, or none.</summary>
    [Fact]
    public void The_curtain_stays_until_the_new_scene_was_drawn()
    {
        SceneSwitcher.Instance.LoadScene("Map");

        while (Scene.Name != "Map")
        {
            Assert.NotNull(Scene.Find("curtain"));
            Frames(1);
        }

        Assert.NotNull(Scene.Find("curtain"));

        // a switch that begins before the last one's curtain is gone
        SceneSwitcher.Instance.LoadScene("Battle");
        Frames(10);
        Assert.Null(Scene.Find("curtain"));
    }
}
