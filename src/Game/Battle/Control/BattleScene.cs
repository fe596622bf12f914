using Skelmoor.Debugging;

namespace Skelmoor;

/// <summary>
/// A battle as the player meets it: out of black, with music, and back to the map when it is over. Until he has cards to play, his people
/// come by themselves, and nothing of it counts.
/// </summary>
sealed class BattleScene : Component, IFrame
{
    const float FadeSeconds = 0.5f;

    GameController battle = null!;

    public static void Build()
    {
        var settings = GameController.Settings;
        settings.Mode = GameController.Mode.Campaign;
        settings.Mission ??= MissionsStorage.Instance.FirstMission;
        settings.Deck = UnitsManager.Instance.UnitsSelectedForBattle;
        new SceneObject("battle").Add<BattleScene>();
    }

    protected override void OnCreate()
    {
        battle = Object.Add<GameController>();
        var stage = Object.Add<BattleStage>();
        var curtain = new SceneObject("curtain", Object);
        curtain.Add(new Canvas { Camera = stage.Camera });
        battle.HangCurtain(SceneFadeController.Add(curtain));
        battle.ResultDue += () => battle.ExitFromBattle();
        _ = new CardPlayer(battle, CardPlayer.Policy.Plain, GameController.Settings.Deck!, battle.Dice.Next(0, int.MaxValue));
    }

    protected override void OnStart()
    {
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.Battle);
        battle.FadeController!.HideFade(null, affectSounds: true, affectAmbient: true, FadeSeconds);
    }

    public void OnFrame()
    {
        if (Input.IsPressed(Key.Escape))
            battle.ExitFromBattle();
    }
}
