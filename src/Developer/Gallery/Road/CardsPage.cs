namespace Skelmoor.Debugging;

/// <summary>The bottom row of a battle in all its states, below the markers of all items that can be dropped.</summary>
/// <param name="offersRage">whether the player has tapped the rage bar</param>
sealed class CardsPage(bool offersRage = false) : BattlePage
{
    const int MissionId = 106;
    const float PlayDelaySeconds = 3;

    static readonly CreatureType[] deck =
        [CreatureType.h_farmer, CreatureType.h_cop, CreatureType.h_builder, CreatureType.h_guard, CreatureType.item_red_barrel];

    static readonly CreatureType[] droppedItems =
    [
        CreatureType.item_barrel, CreatureType.item_red_barrel, CreatureType.item_nitrogen, CreatureType.item_medkit,
        CreatureType.item_molotov, CreatureType.item_generator, CreatureType.item_turret, CreatureType.item_grenade, CreatureType.h_specops,
        CreatureType.h_bill,
    ];

    CanvasHudBattle hud = null!;

    public static IEnumerable<NamedPage> Pages =>
    [
        new("cards", () => new CardsPage()),
        new("rage", () => new CardsPage(offersRage: true)),
    ];

    /// <summary>The effects on the cards are brief. The rage offer takes longer to appear.</summary>
    public override double ScreenshotDelaySeconds => PlayDelaySeconds + (offersRage ? 1 : 0.08);

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows => [[new Choice("Again", Play)]];

    public override void Build()
    {
        var stage = StartBattle(MissionId, deck);

        // the guard's card stays locked
        GiveUnits(deck.Except([CreatureType.h_guard]));
        hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        if (offersRage)
            BattleScreens.Add(hud, stage.Camera);
        else
            ShowMarkers();

        Skedra.Timing.CallDelayed(PlayDelaySeconds, Play, Root, Skedra.Segment.FixedStep);
    }

    public override void ReserveSpace(float topPixels, float bottomPixels) =>
        hud.BottomPanels.Object.Rect.Stretch(new Padding(0, 0, 0, bottomPixels / ScreenUtils.GetZoomForHUD()));

    void ShowMarkers()
    {
        for (int i = 0; i < droppedItems.Length; i++)
        {
            var container = new SceneObject("marker", Root) { Position = new Vector3(-170 + 41 * i, i % 2 == 0 ? 60 : 16, 0) };
            container.Add(new DropAreaViewer { Camera = hud.BattleCamera, Scroll = hud.Scroll, ManualMode = true })
                .Show(droppedItems[i], () => true);
        }

        // this one follows the pointer, which is outside the road
        new SceneObject("marker", Root).Add(new DropAreaViewer { Camera = hud.BattleCamera, Scroll = hud.Scroll })
            .Show(droppedItems[0], () => true);
    }

    void Play()
    {
        if (offersRage)
        {
            // a tap on the bar would only show the time until the last wave
            hud.Canvas.GetInChildren<RageBar>().Single().OpenOffer();
            return;
        }

        var battle = GameController.Instance;
        var resources = battle.LeftTeam.WaterManager;
        resources.Water.Resource = WaterManager.MaxWater;
        resources.Rage.Resource = WaterManager.MaxRage;

        // the cop's card keeps its cooldown
        foreach (var unit in deck.Except([CreatureType.h_cop]))
            battle.CooldownManager.ForceCooldownEnd(unit);

        hud.UnitsPanel.FindButton(CreatureType.h_builder)!.Tap();

        var discountedPrice = hud.UnitsPanel.FindButton(CreatureType.h_farmer)!.CostInfo;
        discountedPrice.ChangeCost(Math.Max(0, discountedPrice.Amount - 2), sender: null);
    }
}
