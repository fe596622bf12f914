namespace Skelmoor;

/// <summary>
/// Fights the same battle again, for diesel. It shows as long as there is enough in the tank, and locks its screen once the way out of the
/// battle has begun.
/// </summary>
public sealed class RetryStaminaButton : Component
{
    readonly GameController battle = GameController.Instance;
    GreenButton button = null!;

    public required CommonMenu Menu { get; init; }

    /// <summary>Enough diesel, or no longer.</summary>
    public event Action<bool> AvailabilityChanged = delegate { };

    static int CostStamina => GameController.Settings.Mission!.FuelPrice;

    public static bool IsAvailable =>
        GameController.Settings.Mode == GameController.Mode.Campaign && StaminaManager.Instance.Stamina >= CostStamina;

    /// <summary>Makes a button that names its price the one to fight again.</summary>
    public static RetryStaminaButton Add(GreenButton button, CommonMenu menu) =>
        button.WithPrice("icons/award_fuel", CostStamina).Object.Parent!.Add(new RetryStaminaButton { Menu = menu, button = button });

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
        AvailabilityChanged(IsAvailable);
    }

    void OnButtonRetryClicked()
    {
        if (IsAvailable)
            battle.ExitFromBattle(restart: true, beforeFade: static () => StaminaManager.Instance.Remove(CostStamina));
    }
}
