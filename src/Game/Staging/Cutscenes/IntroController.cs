using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Plays a mission's intro, a cutscene or a tutorial. The HUD is hidden during a cutscene; the battle then starts with the same water and
/// rage whether it was watched or skipped. Battles without graphics have no intro.
/// </summary>
public sealed class IntroController(GameController battle)
{
    const float SkipFadeSeconds = 0.5f, MusicFadeSeconds = 2;

    Cutscene? cutscene;
    CutsceneSkipController? skipController;
    WaterManager waterManager = null!;
    Action onCutsceneFinished = delegate { };

    /// <summary>Whether the cutscene is being skipped, behind a black screen.</summary>
    bool isFadeActive;

    public bool IsIntroSequenceStarted { get; private set; }

    /// <param name="onCutsceneFinished">starts the battle</param>
    /// <returns>false if there is no intro, so that the battle should start immediately</returns>
    public bool StartIntro(WaterManager waterManager, Action onCutsceneFinished)
    {
        this.waterManager = waterManager;
        this.onCutsceneFinished = onCutsceneFinished;

        if (battle.HudOrNull == null)
            return false;

        // A mission without a cutscene may start with a tutorial, which starts the waves itself.
        bool hasIntro = StartCutscene() || StartTutorial();
        if (!hasIntro)
            return false;

        IsIntroSequenceStarted = true;
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.BattleIntro);
        return true;
    }

    // The battle's own music starts when the driver first leaves.
    bool StartTutorial()
    {
        if (!battle.TutorialManager.ActivateOnMissionStart())
            return false;

        battle.Hud.DriverMenu.Driver.CharacterDisappeared += PlayBattleMusic;
        return true;
    }

    void PlayBattleMusic()
    {
        battle.Hud.DriverMenu.Driver.CharacterDisappeared -= PlayBattleMusic;
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.Battle);
    }

    bool StartCutscene()
    {
        var mission = GameController.Settings.Mission;
        if (mission.Cutscene.Empty)
            return false;

        cutscene = CutsceneManager.Instance!.Play(mission.Cutscene, isMain: true);
        if (cutscene == null)
            return false;

        cutscene.Stopped += OnCutsceneStopped;
        ToggleUI(enable: false);
        battle.Hud.Stripes.Show(animate: false);
        skipController = CutsceneSkipController.AddTo(battle.Hud.Stripes.Object);
        skipController.SkipButtonClicked += SkipCutscene;

        // a player who has seen the cutscene before can skip it with a single click
        bool isKnown = MissionsStorage.Instance.GetMissionData(mission.Id)?.Attempts > 0;
        skipController.SkipTextGO.Active = isKnown;
        if (!isKnown)
            skipController.IgnoreEarlyClicks();

        return true;
    }

    public void ToggleUI(bool enable)
    {
        var hud = battle.Hud;
        hud.SetPanelsVisible([hud.TopLeftPanels, hud.BottomPanels], enable);
    }

    public void SkipCutscene()
    {
        if (isFadeActive || cutscene == null || !cutscene.IsPlaying)
            return;

        isFadeActive = true;

        if (battle.FadeControllerOrNull is { } fadeController)
            fadeController.ShowFade(FastForward, affectSounds: true, affectAmbient: true, SkipFadeSeconds);
        else
            FastForward();
    }

    void FastForward()
    {
        Log.Info($"fade done, tick:{Game.Ticks}");
        if (cutscene != null)
            battle.RunRoutineOnSceneObject(CoSkipCutscene(cutscene.Director), Segment.FixedStep);
    }

    /// <summary>Plays the rest of the cutscene in large steps, so that it still spawns everything that the battle needs.</summary>
    static IEnumerator<float> CoSkipCutscene(Director director)
    {
        Log.Info($"CoSkipCutscene... tick:{Game.Ticks}");
        director.Pause();

        while (director.IsActiveInScene && director.Time < director.Duration)
        {
            director.Time += Cutscene.SkipStep;
            director.Evaluate();
            yield return Timing.WaitForFrame;
        }

        director.Stop();
        Log.Info($"CoSkipCutscene done, tick:{Game.Ticks}");
    }

    void OnCutsceneStopped(Cutscene stoppedCutscene)
    {
        Log.Info($"OnCutsceneStopped tick:{Game.Ticks}");
        cutscene = null;
        skipController!.Object.Destroy();
        FadeToBattle();
        battle.Hud.Stripes.Hide(animate: !isFadeActive);
        ToggleUI(enable: true);
        waterManager.Water.Resource = BattleParams.Instance.StartingManaResource;
        waterManager.Rage.Resource = BattleParams.Instance.StartingRageResource;
        onCutsceneFinished();
    }

    void FadeToBattle()
    {
        var music = AudioPlayer.Instance;
        if (isFadeActive)
        {
            music.PlayMusic(AudioPlayer.MusicTrack.Battle);
            battle.FadeControllerOrNull?.HideFade(onFadeComplete: null, affectSounds: true, affectAmbient: true, SkipFadeSeconds);
            return;
        }

        music.FadeTo(AudioPlayer.MusicTrack.Battle, MusicFadeSeconds);
    }
}
