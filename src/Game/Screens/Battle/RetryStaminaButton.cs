namespace Skelmoor;

/// <summary>
/// Fights the same battle again, for diesel. It shows as long as there is enough in the tank, and locks its screen once the way out of the
/// battle has begun.
/// </summary>
public sealed class RetryStaminaButton : Component
{
    readonly GameController battle = GameController.Instance;
    GreenButton button = null!;
    Action<bool>? availabilityChanged;

    public required CommonMenu Menu { get; init; }

    static int CostStamina => GameController.Settings.Mission!.FuelPrice;

    public static bool IsAvailable =>
        GameController.Settings.Mode == GameController.Mode.Campaign && StaminaManager.Instance.Stamina >= CostStamina;

    /// <summary>Makes a button that names its price the one to fight again.</summary>
    /// <param name="onAvailability">told now, and whenever there is enough diesel, or no longer</param>
    public static void Add(GreenButton button, CommonMenu menu, Action<bool>? onAvailability = null)
    {
        button.WithPrice("icons/award_fuel", CostStamina);
        button.Object.Parent!.Add(new RetryStaminaButton { Menu = menu, button = button, availabilityChanged = onAvailability });
    }

    protected override void OnCreate() => button.Clicked = OnButtonRetryClicked;

    protected override void OnEnable()
    {
        StaminaManager.Instance.StaminaChanged += OnStaminaChanged;
        battle.ExitProcessBegin += Menu.Lock;
        UpdateButton();
    }

    protected override void OnDisable()
    {
        StaminaManager.Instance.StaminaChanged -= OnStaminaChanged;
        battle.ExitProcessBegin -= Menu.Lock;
    }

    void OnStaminaChanged(int before, int now) => UpdateButton();

    /// <summary>Once the player leaves, nothing moves any more.</summary>
    void UpdateButton()
    {
        if (battle.ExitProcessStarted)
            return;
        button.Object.Active = IsAvailable;
        availabilityChanged?.Invoke(IsAvailable);
    }

    void OnButtonRetryClicked()
    {
        if (IsAvailable)
            battle.ExitFromBattle(restart: true, beforeFade: static () => StaminaManager.Instance.Remove(CostStamina));
    }
}
