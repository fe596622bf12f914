namespace Skelmoor;

/// <summary>
/// A card of the battle: somebody or something that can be had for water or temper. It knows whether it can be bought and shows it;
/// what buying means is for the <see cref="UnitsPanel"/>.
/// </summary>
public partial class CommonHireButton : Component, IFrame
{
    /// <summary>By how much a card sinks that is held or can't be used.</summary>
    public const float VerticalOffset = -8;

    PressableButton buttonToPress = null!;
    CooldownManager.CooldownInfo? cooldownInfo;
    float prevCooldownRatio = float.MinValue;
    bool isUnitBought;
    bool wasBuyable = true;

    public event Action<CommonHireButton> Clicked = delegate { };
    public event Action<CommonHireButton> PointerDown = delegate { };

    public required SkinnedCreature Unit { get; init; }

    /// <summary>Whoever pays.</summary>
    public required TeamContent Team { get; init; }

    /// <summary>None for a card that never rests.</summary>
    public CooldownManager? CooldownManager { get; init; }

    /// <summary>For those who aren't paid like others.</summary>
    public CreatureCost? OwnCost { get; init; }

    public CreatureType UnitId => Unit.CreatureType;
    public CreatureCost Cost => OwnCost ?? Team.CostManager.GetCost(UnitId);

    public bool IsPressed { get; private set; }
    public bool PointerInside { get; private set; }

    /// <summary>Presses count only while the card can be bought.</summary>
    protected bool CheckInteractable { get; init; } = true;

    protected override void OnCreate()
    {
        isUnitBought = UnitId is CreatureType.h_bill or CreatureType.item_grenade
            || UnitsManager.Instance.AvailableUnits.Any(it => it.UnitId == UnitId);
        Build();
        ListenToButton();
        Team.WaterManager!.ResourcesChanged += UpdateElements;
        if (Cost is MutableCreatureCost price)
            price.Changed += OnCostChanged;
        if (CooldownManager != null)
        {
            cooldownInfo = CooldownManager.GetCooldownInfo(UnitId);
            cooldownInfo.MultipliersChanged += TintCover;
            cooldownInfo.LastCallTimeUpdated += OnCooldownRestarted;
        }
        TintCover();
        UpdateElements();
    }

    protected override void OnDestroy()
    {
        Team.WaterManager!.ResourcesChanged -= UpdateElements;
        if (Cost is MutableCreatureCost price)
            price.Changed -= OnCostChanged;
        cooldownInfo?.MultipliersChanged -= TintCover;
        cooldownInfo?.LastCallTimeUpdated -= OnCooldownRestarted;
    }

    void ListenToButton()
    {
        buttonToPress.Clicked = () => Clicked(this);
        buttonToPress.Pressed += () =>
        {
            if (IsTouchable)
                OnPointerDown();
        };
        buttonToPress.Released += () =>
        {
            if (IsPressed)
                OnPointerUp();
        };
        buttonToPress.PointerEntered += () => PointerInside = true;
        buttonToPress.PointerExited += () =>
        {
            PointerInside = false;
            if (IsPressed && IsTouchable)
                OnPointerExit();
        };
    }

    bool IsTouchable => !CheckInteractable || buttonToPress.IsInteractable;

    protected virtual void OnPointerDown()
    {
        IsPressed = true;
        PointerInside = true;
        UpdateOffset();
        RaisePointerDown();
    }

    protected void RaisePointerDown() => PointerDown(this);

    protected virtual void OnPointerUp()
    {
        IsPressed = false;
        UpdateOffset();
    }

    protected virtual void OnPointerExit() { }

    /// <summary>The player wants something else now.</summary>
    public virtual void CancelAction() { }

    /// <summary>As if the card were tapped.</summary>
    public virtual void Tap()
    {
        if (!buttonToPress.IsInteractable)
            return;
        OnClickSound.PlaySound();
        PointerDown(this);
        Clicked(this);
    }

    public bool CanBuyCard() => Team.WaterManager!.CanSpendResources(Cost) && !IsOnCooldown() && !IsBuyBlockedByXRay() && isUnitBought;

    public bool IsOnCooldown() => cooldownInfo is { IsCooldownOver: false };

    /// <summary>While the gunner spends all the temper, nobody else gets any.</summary>
    public bool IsBuyBlockedByXRay() => Cost.Rage >= 1 && XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Minigun;

    public virtual void OnFrame()
    {
        if (cooldownInfo == null || cooldownInfo.CooldownRatio == prevCooldownRatio)
            return;
        prevCooldownRatio = cooldownInfo.CooldownRatio;
        ShowCooldown(isUnitBought ? 1 - prevCooldownRatio : 0);
        UpdateElements();
    }

    protected void UpdateElements()
    {
        bool isBuyable = CanBuyCard();
        buttonToPress.Interactable = isBuyable;
        ShowFace(isBuyable);
        UpdateOffset();
        if (isBuyable && !wasBuyable)
            Hop();
        wasBuyable = isBuyable;
    }

    protected virtual bool IsDown => IsPressed || !CanBuyCard();

    protected void UpdateOffset() => Sink(IsDown ? VerticalOffset : 0);

    void OnCostChanged(MutableCreatureCost cost, object? sender, int oldAmount)
    {
        UpdateElements();
        ShowCostChange(cost.Amount - oldAmount);
        BlinkFor(sender);
    }

    void OnCooldownRestarted()
    {
        if (!IsOnCooldown())
            return;
        foreach (var owner in cooldownInfo!.MultipliersOwners)
            BlinkFor(owner);
    }

    /// <summary>A synergy that has a hand in price or rest says so.</summary>
    void BlinkFor(object? sender) => (sender as SynergyActivity)?.Synergy.SpawnFxSynergyBlinkOnUI(offsetTransform);
}
