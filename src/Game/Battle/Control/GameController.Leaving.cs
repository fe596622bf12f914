namespace Skelmoor;

/// <summary>Leaves a battle or restarts it.</summary>
public sealed partial class GameController
{
    const float FadeSeconds = 0.5f;

    public event Action ExitProcessBegin = delegate { };

    public bool ExitProcessStarted { get; private set; }

    /// <summary>Sets what darkens the screen when the player leaves. Without a window there is none.</summary>
    public void SetFadeController(SceneFadeController fadeController) => FadeController = fadeController;

    /// <summary>Leaves for the map, or restarts the battle. Only the first call counts.</summary>
    /// <param name="restart">fights the same battle again</param>
    /// <param name="showFade">darkens the screen first</param>
    /// <param name="beforeFade">what is still to be done, such as paying for the restart</param>
    public void ExitFromBattle(bool restart = false, bool showFade = true, Action? beforeFade = null)
    {
        if (ExitProcessStarted)
            return;

        ExitProcessStarted = true;
        GrantLoot();
        ExitProcessBegin();
        beforeFade?.Invoke();

        Action leave = restart ? RestartBattle : () => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        if (showFade && FadeControllerOrNull != null)
        {
            FadeController.ShowFade(leave, affectSounds: true, affectAmbient: true, FadeSeconds);
            return;
        }

        AudioPlayer.Instance.StopMusic();
        leave();
    }

    public void RestartBattle()
    {
        BattleSpeed = 1;
        // The old fight mustn't go on until its scene is destroyed.
        PauseBattle(nameof(GameController));
        SceneSwitcher.Instance.ReloadScene();
    }
}
