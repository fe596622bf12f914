namespace Skelmoor.Tests;

/// <summary>The first mission as the player sees it.</summary>
public sealed class HireTests : WindowTest
{
    const CreatureType Swimmer = CreatureType.h_naked;

    [Fact]
    public void A_click_on_the_blue_card_turns_it_brown_and_brings_its_man_out_of_the_bus()
    {
        var card = BeginFirstMission().UnitsPanel.FindButton(Swimmer)!;
        var battle = GameController.Instance;
        var sky = card.Object.CanvasCamera.ToScreen(card.Object.Rect.ToWorld(new Vector2(0.85f, 0.6f)));
        Assert.True(IsBlue(sky));

        new Hand().Press(sky.X, sky.Y).Release().Wait(58);

        Assert.False(IsBlue(sky));
        Assert.Contains(battle.LeftTeam.TeamUnits, static it => it.CreatureType == Swimmer);
    }

    static bool IsBlue(Vector2 at) => Picture()[(int)at.X, (int)at.Y] is var color && color.B > color.R + 0.2f;

    /// <summary>Plays until the bus stands and the card is rested.</summary>
    static CanvasHudBattle BeginFirstMission()
    {
        FreshStart.LoadContent();
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[1]);
        GameController.Settings.Deck = [Swimmer];
        var root = new SceneObject("battle");
        root.Add<GameController>();
        root.Add<TwoFingerInputModule>();
        var hud = new SceneObject("interface", root).Add(new CanvasHudBattle { BattleCamera = root.Add<BattleStage>().Camera });
        Frames(70, steps: 3);
        return hud;
    }
}
