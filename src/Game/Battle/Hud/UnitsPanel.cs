namespace Skelmoor;

/// <summary>
/// The row of cards below the road: the six of the deck, and the roof gun when there is enough rage. It also buys the chosen card. The
/// keys 1 to 7 belong to the slots, the last one to the gun.
/// </summary>
public sealed class UnitsPanel : Component, IFrameHandler
{
    const float Spacing = 3.5f;

    /// <summary>
    /// Seconds between two hints at a card. They are shown until the player has used a card, and while the water is full.
    /// </summary>
    const float SecondsBetweenReminders = 4;

    readonly List<CommonHireButton> buttons = [];

    /// <summary>The card of each key; null for an empty slot.</summary>
    readonly CommonHireButton?[] slots = new CommonHireButton?[UnitsManager.MaxUnitsForBattle + 1];
    HireDesk desk = null!;
    WaterManager waterManager = null!;
    double nextReminder = Clock.Scaled + SecondsBetweenReminders;

    /// <summary>Whether the player has bought any card in this battle.</summary>
    bool wasUsed;

    /// <summary>Raised when something was hired, through the door or onto the road.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    public CommonHireButton MinigunButton { get; private set; } = null!;

    static float GetSlotX(int slot) => slot * (CommonHireButton.Width + Spacing);

    /// <summary>Adds the cards in the middle of the lower edge.</summary>
    public static UnitsPanel Add(SceneObject parent)
    {
        float width = GetSlotX(UnitsManager.MaxUnitsForBattle) - Spacing;
        return parent.AddRect("cards", TextAnchor.LowerCenter, 0, 8.5f, width, CommonHireButton.Height).Object.Add<UnitsPanel>();
    }

    public void Init(
        IReadOnlyList<CreatureType> battleDeck, DropAreaViewer dropAreaViewer, CooldownManager cooldownManager, TeamContent team)
    {
        desk = GameController.Instance.HireDesk;
        waterManager = team.WaterManager;

        bool isSandstorm = SandEffect.Active;
        for (int slot = 0; slot < UnitsManager.MaxUnitsForBattle; slot++)
        {
            if (slot >= battleDeck.Count)
            {
                Object.AddImage("ui/hire-card-empty", TextAnchor.LowerLeft, GetSlotX(slot), 0).IsRaycastTarget = false;
                continue;
            }

            var unit = battleDeck[slot];
            if (UnitsManager.CanSpawnUnitByDropArea(unit, isSandstorm))
            {
                var card = AddCard<ActionHireButton>(slot);
                card.InitAction(unit, dropAreaViewer, cooldownManager, team.CostManager);
                card.ActionHired += Drop;
            }
            else
            {
                var card = AddCard<CommonHireButton>(slot);
                card.InitCard(unit, cooldownManager, team.CostManager.GetCost(unit), UnitSetManager.Instance.GetUnitSet(unit));
                card.Clicked += Hire;
            }
        }

        AddMinigunCard();
        if (GameController.Instance.BattleMode.GrenadeCooldown != null)
            AddGrenadeCard(dropAreaViewer, cooldownManager, team, slot: battleDeck.Count);
    }

    /// <summary>Puts a held card back and disables all cards. Called when the battle is decided.</summary>
    public void Close()
    {
        Enabled = false;
        foreach (var button in buttons)
        {
            button.CancelAction();
            button.Enabled = false;
        }
    }

    protected override void OnDestroy()
    {
        if (waterManager != null)
            waterManager.Rage.ResourceChanged -= UpdateMinigunCard;
    }

    T AddCard<T>(int slot) where T : CommonHireButton, new()
    {
        var rect = Object.AddRect("card", TextAnchor.LowerLeft, GetSlotX(slot), 0, CommonHireButton.Width, CommonHireButton.Height);
        var card = rect.Object.Add(new T { KeyName = $"{slot + 1}" });
        card.PointerDown += CancelOthers;
        buttons.Add(card);
        slots[slot] = card;
        return card;
    }

    void AddMinigunCard()
    {
        MinigunButton = AddCard<CommonHireButton>(UnitsManager.MaxUnitsForBattle);
        var cost = new MutableCreatureCost(WaterManager.Resource.Rage, WaterManager.MaxRage);
        MinigunButton.InitCard(XRayManager.Gunner, cooldownManager: null, cost, UnitSet.None);
        MinigunButton.Clicked += FireMinigun;
        waterManager.Rage.ResourceChanged += UpdateMinigunCard;
        UpdateMinigunCard(delta: 0);
    }

    /// <summary>Adds the card of the grenade instead of the minigun, which is never shown then.</summary>
    void AddGrenadeCard(DropAreaViewer dropAreaViewer, CooldownManager cooldownManager, TeamContent team, int slot)
    {
        var card = AddCard<ActionHireButton>(slot);
        card.InitAction(XRayManager.Grenade, dropAreaViewer, cooldownManager, team.CostManager);
        card.ActionHired += (_, position) => Buy(card, _ => desk.ThrowGrenade(position));
    }

    /// <summary>Whether a tap at this position places an item on the road.</summary>
    public bool IsPlacingAt(Vector2 pointer) => buttons.Exists(it => it is ActionHireButton card && card.IsPlacingAt(pointer));

    public CommonHireButton? FindButton(CreatureType unitId) => buttons.Find(it => it.UnitId == unitId);

    void Hire(CommonHireButton card) => Buy(card, desk.Hire);

    void Drop(CommonHireButton card, Vector3 position) => Buy(card, unit => desk.BuyAndDrop(unit, position));

    /// <param name="purchase">pays and delivers, or returns false</param>
    void Buy(CommonHireButton card, Func<CreatureType, bool> purchase)
    {
        int price = card.CostInfo.Amount;
        if (!card.CanBuyCard() || !purchase(card.UnitId))
            return;

        wasUsed = true;
        card.ShowPurchase(price);
        UnitHired(card.UnitId);
    }

    void FireMinigun(CommonHireButton card)
    {
        if (!card.CanBuyCard() || !GameController.Instance.IsInProgress)
            return;

        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        // With a developer's unlimited rage the card stays, because no change of the rage would bring it back.
        card.Object.Active = waterManager.Rage.IsResourceUnlimited;
    }

    /// <summary>Shows or hides the minigun's card. It appears one point early, so that the player is ready.</summary>
    void UpdateMinigunCard(int delta)
    {
        bool isNearlyAffordable = waterManager.Rage.Resource >= MinigunButton.CostInfo.Amount - 1;
        bool isFiring = XRayManager.Instance.ActiveSpecial != XRayManager.SpecialsType.Default;
        MinigunButton.Object.Active = isNearlyAffordable && !isFiring && GameController.Instance.BattleMode.HasRoofGun;
    }

    /// <summary>Puts all other cards back, except one that is dragged with the mouse while the keys hire people.</summary>
    void CancelOthers(CommonHireButton pressedCard)
    {
        foreach (var button in buttons)
        {
            bool staysInHand = button is ActionHireButton { IsDragged: true } && pressedCard is not ActionHireButton;
            if (button != pressedCard && !staysInHand)
                button.CancelAction();
        }
    }

    public void OnFrame()
    {
        if (GameController.Instance.IsBattlePaused || !CanvasGroup.IsInteractable(Object))
            return;

        for (int slot = 0; slot < slots.Length; slot++)
        {
            bool isKeyPressed = Input.IsPressed(Key.D1 + slot) || Input.IsPressed(Key.Pad1 + slot);
            if (isKeyPressed && slots[slot] is { Object.Active: true } card)
                card.Tap();
        }

        bool needsReminder = !wasUsed || waterManager.Water.Resource == WaterManager.MaxWater;
        if (needsReminder && Clock.Scaled >= nextReminder)
            Remind();
    }

    void Remind()
    {
        nextReminder = Clock.Scaled + SecondsBetweenReminders;
        if (!GameController.Instance.TutorialManager.IsTutorialStepInProgress)
            buttons.Find(MustRemindOf)?.ShowPressHint();

        // After the first hire the reminder is about the full water tank.
        bool MustRemindOf(CommonHireButton card) =>
            card.Object.Active && card.CanBuyCard() && (!wasUsed || card.CostInfo.Resource == WaterManager.Resource.Water);
    }
}
