namespace Skelmoor;

/// <summary>
/// A card of the battle: a unit or item that costs water or rage. It shows whether it can be bought; the <see cref="UnitsPanel"/> buys it.
/// </summary>
public partial class CommonHireButton : Component, IFrameHandler
{
    /// <summary>How far a card is lowered while it is held or can't be used.</summary>
    public const float VerticalOffset = -8;

    PressableButton buttonToPress = null!;
    float prevCooldownRatio = float.MinValue;

    /// <summary>Whether the player owns the unit. Decks of tools may contain others, which have a lock.</summary>
    bool isUnitBought;

    /// <summary>Whether the card could be bought at the last update. It hops when that becomes possible.</summary>
    bool wasBuyable = true;

    public event Action<CommonHireButton> Clicked = delegate { };
    public event Action<CommonHireButton> PointerDown = delegate { };

    public CreatureType UnitId { get; private set; }
    public MutableCreatureCost CostInfo { get; private set; } = null!;

    /// <summary>The cooldown after each use of the card; null if there is none.</summary>
    public CooldownManager.CooldownInfo? CooldownInfo { get; private set; }

    WaterManager WaterManager { get; } = GameController.Instance.LeftTeam.WaterManager;

    public bool IsPressed { get; private set; }
    public bool PointerInside { get; private set; }

    /// <summary>Whether presses count only while the card can be bought.</summary>
    protected bool CheckInteractable { get; init; } = true;

    /// <param name="cooldownManager">null for a card without a cooldown</param>
    public void InitCard(CreatureType unitId, CooldownManager? cooldownManager, MutableCreatureCost cost, UnitSet unitSet)
    {
        UnitId = unitId;
        CostInfo = cost;
        isUnitBought = unitId is XRayManager.Gunner or XRayManager.Grenade
            || UnitsManager.Instance.AvailableUnits.Any(it => it.UnitId == unitId);
        Build(unitSet);

        buttonToPress.Clicked = () => Clicked(this);
        buttonToPress.Pressed += RaiseOnPointerDown;
        buttonToPress.Released += RaiseOnPointerUp;
        buttonToPress.PointerEntered += RaiseOnPointerEnter;
        buttonToPress.PointerExited += RaiseOnPointerExit;

        WaterManager.ResourcesChanged += UpdateElements;
        XRayManager.Instance.SpecialActivated += OnSpecialActivated;
        cost.Changed += OnCostChanged;
        CooldownInfo = cooldownManager?.GetCooldownInfo(unitId);
        CooldownInfo?.MultipliersChanged += UpdateCooldownColor;
        CooldownInfo?.LastCallTimeUpdated += OnCooldownRestarted;

        UpdateCooldownColor();
        ShowCooldown(remainingShare: 0);
        UpdateElements();
    }

    protected override void OnDestroy()
    {
        WaterManager.ResourcesChanged -= UpdateElements;
        XRayManager.Instance.SpecialActivated -= OnSpecialActivated;
        CostInfo.Changed -= OnCostChanged;
        CooldownInfo?.MultipliersChanged -= UpdateCooldownColor;
        CooldownInfo?.LastCallTimeUpdated -= OnCooldownRestarted;
    }

    bool IsInteractable => !CheckInteractable || buttonToPress.IsInteractable;

    public void RaiseOnPointerDown()
    {
        if (IsInteractable)
            OnPointerDown();
    }

    public void RaiseOnPointerUp()
    {
        if (IsPressed)
            OnPointerUp();
    }

    public void RaiseOnPointerEnter()
    {
        PointerInside = true;
        UpdateOffset();
    }

    public void RaiseOnPointerExit()
    {
        PointerInside = false;
        UpdateOffset();
        if (IsPressed && IsInteractable)
            OnPointerExit();
    }

    protected virtual void OnPointerDown()
    {
        IsPressed = true;
        PointerInside = true;
        UpdateOffset();
        RaisePointerDownEvent();
    }

    protected void RaisePointerDownEvent() => PointerDown(this);

    protected virtual void OnPointerUp()
    {
        IsPressed = false;
        UpdateOffset();
    }

    /// <summary>Called when the pointer leaves the card while it is pressed.</summary>
    protected virtual void OnPointerExit() { }

    /// <summary>Puts the card back if it is in hand. Called when the player chooses another card, and when the battle is decided.</summary>
    public virtual void CancelAction() { }

    /// <summary>Does what a click would do. Called when the card's key is pressed.</summary>
    public virtual void Tap()
    {
        if (!CanBuyCard())
            return;

        OnClickSound.PlaySound();
        PointerDown(this);
        Clicked(this);
    }

    public bool CanBuyCard() => WaterManager.CanSpendResources(CostInfo) && !IsOnCooldown() && !IsBuyBlockedByXRay() && isUnitBought;

    /// <summary>How much water or rage the player has, whichever the card costs.</summary>
    int AvailableAmount => CostInfo.Resource == WaterManager.Resource.Rage ? WaterManager.Rage.Resource : WaterManager.Water.Resource;

    /// <summary>Whether only water or rage is missing.</summary>
    bool IsWaitingForResource => isUnitBought && !IsOnCooldown() && !WaterManager.CanSpendResources(CostInfo);

    public bool IsOnCooldown() => CooldownInfo != null && !CooldownInfo.IsCooldownOver;

    /// <summary>Whether the card costs rage while the minigun is using it all up.</summary>
    public bool IsBuyBlockedByXRay() => CostInfo.Rage >= 1 && XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Minigun;

    public virtual void OnFrame()
    {
        if (CooldownInfo == null || CooldownInfo.CooldownRatio == prevCooldownRatio)
            return;

        prevCooldownRatio = CooldownInfo.CooldownRatio;
        ShowCooldown(isUnitBought ? 1 - prevCooldownRatio : 0);
        UpdateElements();
    }

    /// <summary>Shows whether the player can buy the card now.</summary>
    protected void UpdateElements()
    {
        bool isBuyable = CanBuyCard();
        buttonToPress.Interactable = isBuyable;
        UpdateFace(isBuyable);
        float priceShare = IsWaitingForResource ? (float)AvailableAmount / CostInfo.Amount : 0;
        ShowPriceProgress(priceShare);
        UpdateOffset();

        if (isBuyable && !wasBuyable)
            Hop();

        wasBuyable = isBuyable;
    }

    protected virtual bool IsLowered => IsPressed || !CanBuyCard();

    /// <summary>Whether the player has picked up the card to place it.</summary>
    protected virtual bool IsInHand => false;

    /// <summary>Lowers the card if it is in use or can't be bought, and shows its halo under the pointer or in hand.</summary>
    protected void UpdateOffset()
    {
        SetSinkOffset(IsLowered ? VerticalOffset : 0);
        float hoverStrength = PointerInside && CanBuyCard() ? 0.55f : 0;
        ShowHalo(IsInHand ? 1 : hoverStrength);
    }

    void UpdateCooldownColor() => SetCooldownBuffActive(CooldownInfo is { HasMultipliers: true });

    // A requested minigun reserves all rage at once, before the gunner fires and the amount changes.
    void OnSpecialActivated(XRayManager.SpecialsType special, Vector3 position) => UpdateElements();

    void OnCostChanged(MutableCreatureCost cost, object? sender, int oldAmount)
    {
        UpdateElements();
        ShowCostChange(cost.Amount - oldAmount);
        BlinkSynergy(sender);
    }

    /// <summary>Flashes the badges of the synergies that change the cooldown which has just begun.</summary>
    void OnCooldownRestarted()
    {
        if (!IsOnCooldown())
            return;

        foreach (var owner in CooldownInfo!.MultipliersOwners)
            BlinkSynergy(owner);
    }

    /// <summary>Flashes the synergy's badge on the card if a synergy has changed the price or the cooldown.</summary>
    void BlinkSynergy(object? sender) => (sender as SynergyActivity)?.Synergy.SpawnFxSynergyBlinkOnUI(offsetTransform);
}
