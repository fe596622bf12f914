namespace Skelmoor;

/// <summary>Pauses the battle when the player requests it or switches to another window.</summary>
public sealed class PauseController : Component, IFrameHandler
{
    readonly GameController battle = GameController.Instance;
    GreenButton pauseButton = null!;

    public static PauseController Add(SceneObject panel) => panel.AddStretched("pause").Object.Add<PauseController>();

    protected override void OnCreate()
    {
        pauseButton = Object.AddRoundButton("ui/glyph-pause", TextAnchor.UpperLeft, 24, -22, scale: 0.86f, iconScale: 0.95f);
        pauseButton.Clicked = ActivatePauseMenu;
        MenuManager.Instance.BackKeyPressed = ActivatePauseMenu;
    }

    /// <summary>
    /// Pauses the battle if the game has lost the focus; it stays paused when the focus returns. Checked every frame, because the focus may
    /// be lost while the battle loads, or during a conversation, when it can't be paused yet.
    /// </summary>
    public void OnFrame()
    {
        if (Game.Instance is { IsPaused: true })
            ActivatePauseMenuIfNeeded();
    }

    /// <summary>Pauses, unless the battle runs at an unusual speed, or shows a tutorial or an important cutscene.</summary>
    public void ActivatePauseMenuIfNeeded()
    {
        if (!IsActiveInScene || battle.IsBattlePaused || battle.BattleSpeed != 1)
            return;

        bool isCutsceneBlocking = CutsceneManager.Instance is { BlocksGamePausing: true };
        if (!isCutsceneBlocking && !battle.TutorialManager.IsTutorialUIActive)
            ActivatePauseMenu();
    }

    public void ActivatePauseMenu()
    {
        // Leaving a decided battle would lose its reward.
        if (!battle.IsInProgress || battle.ExitProcessStarted)
            return;
        if (battle.FadeControllerOrNull is { FadeInProgress: true })
            return;

        // The same key fast-forwards the driver's lines.
        bool isDriverSpeaking = battle.HudOrNull is { DriverMenu.Driver.CurrentState: not Character.State.None };
        if (isDriverSpeaking)
            return;
        if (battle.HudOrNull is { Stripes.Active: true } && !battle.BattleMode.CanPauseInLetterbox)
            return;

        if (MenuManager.Instance.Exists() && !MenuManager.Instance.GetMenu<PauseMenu>().IsShowing)
            MenuManager.Instance.Present<PauseMenu>();
    }
}
