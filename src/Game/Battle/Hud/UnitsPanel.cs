namespace Skelmoor;

/// <summary>
/// The row of cards below the road: the six of the deck, and the roof gun when temper runs high. It carries out what their use means.
/// The number keys tap the cards.
/// </summary>
public sealed class UnitsPanel : Component, IFrame
{
    const float Spacing = 3.5f;

    /// <summary>Until the player has used his first card, one that is ready hops now and then.</summary>
    const float SecondsBetweenReminders = 4;

    readonly List<CommonHireButton> buttons = [];
    HireDesk desk = null!;
    WaterManager waterManager = null!;
    double nextReminder = Clock.Scaled + SecondsBetweenReminders;
    bool wasUsed;

    /// <summary>After somebody was called, or something thrown.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    public CommonHireButton MinigunButton { get; private set; } = null!;

    static float PlaceOf(int seat) => seat * (CommonHireButton.Width + Spacing);

    /// <summary>In the middle of the lower edge.</summary>
    public static UnitsPanel Add(SceneObject parent)
    {
        float width = PlaceOf(UnitsManager.MaxUnitsForBattle) - Spacing;
        return parent.AddRect("cards", TextAnchor.LowerCenter, 0, 8.5f, width, CommonHireButton.Height).Object.Add<UnitsPanel>();
    }

    public void Init(IReadOnlyList<CreatureType> battleDeck, GameController battle, DropAreaViewer dropArea, ScrollBattle scroll)
    {
        desk = battle.HireDesk!;
        waterManager = battle.LeftTeam.WaterManager!;
        for (int seat = 0; seat < UnitsManager.MaxUnitsForBattle; seat++)
        {
            if (seat < battleDeck.Count)
                AddCard(battleDeck[seat], seat, battle, dropArea, scroll);
            else
                Object.AddImage("ui/hire-card-empty", TextAnchor.LowerLeft, PlaceOf(seat), 0).CatchesPointer = false;
        }
        AddMinigun(battle);
        foreach (var button in buttons)
            button.PointerDown += CancelOthers;
    }

    /// <summary>The battle is decided. What is still held in the hand is let go.</summary>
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
            waterManager.Rage.ResourceChanged -= ShowMinigun;
    }

    SceneObject AddSeat(int seat) =>
        Object.AddRect("card", TextAnchor.LowerLeft, PlaceOf(seat), 0, CommonHireButton.Width, CommonHireButton.Height).Object;

    void AddCard(CreatureType type, int seat, GameController battle, DropAreaViewer dropArea, ScrollBattle scroll)
    {
        var unit = new SkinnedCreature(type, UnitSkinsManager.Instance.GetCurrentSkin(type));
        bool isSandstorm = GameController.Settings.Mission?.WeatherType == MissionInfo.WeatherTypes.Sandstorm;
        if (UnitsManager.CanSpawnUnitByDropArea(type, isSandstorm))
        {
            var action = AddSeat(seat).Add(new ActionHireButton
            {
                Unit = unit, Team = battle.LeftTeam, CooldownManager = battle.CooldownManager, DropAreaViewer = dropArea, Scroll = scroll,
            });
            action.ActionHired += Drop;
            buttons.Add(action);
            return;
        }
        var button = AddSeat(seat).Add(new CommonHireButton { Unit = unit, Team = battle.LeftTeam, CooldownManager = battle.CooldownManager });
        button.Clicked += Hire;
        buttons.Add(button);
    }

    void AddMinigun(GameController battle)
    {
        MinigunButton = AddSeat(UnitsManager.MaxUnitsForBattle).Add(new CommonHireButton
        {
            Unit = new SkinnedCreature(CreatureType.h_bill, 0),
            Team = battle.LeftTeam,
            OwnCost = new CreatureCost(WaterManager.Resource.Rage, WaterManager.MaxRage),
        });
        MinigunButton.Clicked += FireMinigun;
        buttons.Add(MinigunButton);
        waterManager.Rage.ResourceChanged += ShowMinigun;
        ShowMinigun(0);
    }

    public CommonHireButton? FindButton(CreatureType unitId) => buttons.Find(it => it.UnitId == unitId);

    void Hire(CommonHireButton card) => Buy(card, desk.Hire);

    void Drop(CommonHireButton card, Vector3 place) => Buy(card, unit => desk.Drop(unit, place));

    void Buy(CommonHireButton card, Func<CreatureType, bool> deal)
    {
        var cost = card.Cost;
        if (!card.CanBuyCard() || !deal(card.UnitId))
            return;
        wasUsed = true;
        card.ShowPaid(cost);
        UnitHired(card.UnitId);
    }

    void FireMinigun(CommonHireButton card)
    {
        if (!card.CanBuyCard() || GameController.Instance.BattleState != GameController.BattleStateEnum.InProgress)
            return;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, default);
        card.Object.Active = waterManager.Rage.IsResourceUnlimited;
    }

    /// <summary>It comes one point early, so that the player sees what he is about to get.</summary>
    void ShowMinigun(int delta) => MinigunButton.Object.Active =
        waterManager.Rage.Resource >= MinigunButton.Cost.Amount - 1
        && XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Default;

    void CancelOthers(CommonHireButton pressed)
    {
        foreach (var button in buttons)
        {
            if (button != pressed)
                button.CancelAction();
        }
    }

    public void OnFrame()
    {
        if (GameController.Instance.IsBattlePaused)
            return;
        for (int i = 0; i < buttons.Count; i++)
        {
            if (Input.IsPressed(Key.D1 + i) && buttons[i].Object.Active)
                buttons[i].Tap();
        }
        if (!wasUsed && Clock.Scaled >= nextReminder)
            Remind();
    }

    void Remind()
    {
        nextReminder = Clock.Scaled + SecondsBetweenReminders;
        buttons.Find(static it => it.Object.Active && it.CanBuyCard())?.Hop();
    }
}
