namespace Skelmoor.Tests;

public sealed class DebugMenuTests : OnMapTest
{
    /// <summary>The tools themselves have their own tests in the developers' game.</summary>
    [Fact]
    public void The_players_game_has_no_buttons_for_developer_tools()
    {
        Assert.True(Game.IsProduction);
        var profile = Menus.Present<ProfileMenu>()!;
        Assert.DoesNotContain(
            profile.Object.GetInChildren<GreenButton>(includeInactive: true), button => button.TextOrNull?.Text == "DEV");
        MapController.Instance.LoadBattle(MissionsStorage.Instance.FirstMission);
        Skelmoor.Debugging.WholeGame.RunUntil(() => GameController.Instance.Exists());
        Assert.Null(GameController.Instance.Hud.Canvas.FindChild("developer"));
    }
}
