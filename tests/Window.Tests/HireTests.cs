namespace Skelmoor.Tests;

/// <summary>The first mission as the player sees it.</summary>
public sealed class HireTests : WindowTest
{
    const CreatureType HiredType = CreatureType.h_naked;

    [Fact]
    public void A_click_on_a_ready_card_hires_its_person_and_the_card_shows_its_cooldown()
    {
        var card = BeginFirstMission().UnitsPanel.FindButton(HiredType)!;
        var battle = GameController.Instance;
        // the background of the picture is blue, and brown during the cooldown
        var background = card.Object.CanvasCamera.ToScreen(card.Object.Rect.ToWorld(new Vector2(0.85f, 0.6f)));
        Assert.True(IsBlue(background));

        // the person gets off within a second
        new Hand().Press(background.X, background.Y).Release().Wait(58);

        Assert.False(IsBlue(background));
        Assert.Contains(battle.LeftTeam.TeamUnits, it => it.CreatureType == HiredType);
    }

    static bool IsBlue(Vector2 position)
    {
        var color = TakeScreenshot()[(int)position.X, (int)position.Y];
        return color.B > color.R + 0.2f;
    }

    /// <summary>Plays until the bus has stopped and the card is ready.</summary>
    static CanvasHudBattle BeginFirstMission()
    {
        FreshStart.LoadContent();
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[1]);
        GameController.Settings.Deck = [HiredType];

        var root = new SceneObject("battle");
        root.Add<GameController>();
        root.Add<TwoFingerInputModule>();

        var hud = new SceneObject("interface", root).Add(new CanvasHudBattle { BattleCamera = root.Add<BattleStage>().Camera });
        Frames(70, steps: 3);
        return hud;
    }
}
