namespace Skelmoor;

/// <summary>Restarts the battle for fuel. The <see cref="RetryButtonsController"/> shows it while there is enough.</summary>
public sealed class RetryStaminaButton : Component
{
    readonly GameController battle = GameController.Instance;
    GreenButton buttonRetry = null!;
    int costStamina;
    bool isAfterDefeat;

    protected override void OnCreate() => buttonRetry = Object.Require<GreenButton>();

    /// <param name="defeat">true for the defeat screen, false for the pause</param>
    public void Init(int costStamina, bool defeat)
    {
        this.costStamina = costStamina;
        isAfterDefeat = defeat;
        buttonRetry.WithPrice("icons/award_fuel", costStamina).Clicked = OnButtonRetryClicked;
    }

    public void SetActive(bool isOn) => Object.Active = isOn;

    void OnButtonRetryClicked()
    {
        if (battle.ExitProcessStarted)
            return;

        int stamina = StaminaManager.Instance.Stamina;
        if (stamina < costStamina)
        {
            Log.Error($"Clicked 'Retry', but haven't stamina to restart. Have: {stamina}; Need: {costStamina}");
            return;
        }

        Retry.PayAndRestart(costStamina);
        Retry.Report(isAfterDefeat);
    }
}
