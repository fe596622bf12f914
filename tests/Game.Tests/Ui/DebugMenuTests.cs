namespace Skelmoor.Tests;

public sealed class DebugMenuTests : OnMapTest
{
    /// <summary>The tools themselves are tried in the developer build, by tests of their own.</summary>
    [Fact]
    public void The_store_build_has_no_way_to_the_developers_tools()
    {
        Assert.True(Game.IsAppStore);
        var profile = Menus.Present<ProfileMenu>()!;
        Assert.DoesNotContain(profile.Object.GetInChildren<GreenButton>(inactiveToo: true), static button => button.Text?.Text == "DEV");
        MapController.Instance.LoadBattle(MissionsStorage.Instance.FirstMission!);
        Skelmoor.Debugging.WholeGame.PlayUntil(static () => GameController.Instance.Exists());
        Assert.Null(GameController.Instance.Hud!.Canvas.FindChild("developer"));
    }
}
