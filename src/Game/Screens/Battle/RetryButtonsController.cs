namespace Skelmoor;

/// <summary>
/// Decides which retry button a screen offers: for fuel if there is enough, otherwise for an advert. The screen is locked while the advert
/// runs, and permanently once the player leaves the battle.
/// </summary>
public sealed class RetryButtonsController(RetryStaminaButton staminaButton, RetryVideoButton videoButton, CommonMenu menu)
{
    readonly GameController battle = GameController.Instance;
    bool lockedByBattleExit;
    bool lockedByRetryVideoButton;
    bool isCampaign;
    int costStamina;

    /// <summary>Raised with the visible button, or null.</summary>
    public event Action<SceneObject?> ButtonsUpdated = delegate { };

    /// <param name="defeat">true for the defeat screen, false for the pause</param>
    public void Init(int costStamina, bool isCampaign, bool defeat)
    {
        this.costStamina = costStamina;
        this.isCampaign = isCampaign;
        staminaButton.Init(costStamina, defeat);
        videoButton.Init(costStamina, defeat);
        videoButton.LockUserFeedbackChanged += OnLockUserFeedbackChanged;
    }

    public void Subscribe()
    {
        StaminaManager.Instance.StaminaChanged += OnStaminaChanged;
        battle.ExitProcessBegin += OnExitProcessBegin;
    }

    public void Unsubscribe()
    {
        StaminaManager.Instance.StaminaChanged -= OnStaminaChanged;
        battle.ExitProcessBegin -= OnExitProcessBegin;
    }

    /// <summary>Shows the fuel button, or the advert button if there isn't enough fuel. Does nothing once the player has chosen.</summary>
    public void UpdateButtons()
    {
        if (battle.ExitProcessStarted || lockedByRetryVideoButton)
            return;

        bool hasEnoughStamina = StaminaManager.Instance.Stamina >= costStamina;
        bool showsStaminaButton = isCampaign && hasEnoughStamina;
        bool showsVideoButton = isCampaign && !hasEnoughStamina && videoButton.VideoAvailable;
        staminaButton.SetActive(showsStaminaButton);
        videoButton.SetActive(showsVideoButton);

        var videoButtonOrNull = showsVideoButton ? videoButton.Object : null;
        ButtonsUpdated(showsStaminaButton ? staminaButton.Object : videoButtonOrNull);
    }

    void OnStaminaChanged(int before, int now) => UpdateButtons();

    void OnExitProcessBegin()
    {
        lockedByBattleExit = true;
        UpdateLock();
    }

    void OnLockUserFeedbackChanged(bool shouldLock)
    {
        lockedByRetryVideoButton = shouldLock;
        UpdateLock();
        UpdateButtons();
    }

    void UpdateLock()
    {
        if (lockedByBattleExit || lockedByRetryVideoButton)
            menu.Lock();
        else
            menu.Unlock();
    }
}
