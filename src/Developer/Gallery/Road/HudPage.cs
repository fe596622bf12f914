/*
 * Shows the battle interface in several situations: early on, while the bus is being hit, and late
 * in a mission. Build sets the durability of the bus before it starts the battle, then hands out
 * cards and creates the interface. Depending on the page, it also schedules blows to the bus or
 * starts a CardPlayer. ReserveSpace moves panels of the interface, so it can only follow Build.
 */
namespace Skelmoor.Debugging;

/// <summary>A battle with its cards, ready to play.</summary>
/// <param name="isLate">a <see cref="CardPlayer"/> plays until the last wave is near</param>
sealed class HudPage(int missionId = 106, bool isLate = false) : BattlePage
{
    static readonly CreatureType[] deck =
    [
        CreatureType.h_farmer, CreatureType.h_cop, CreatureType.h_builder, CreatureType.h_medic, CreatureType.item_barrel,
        CreatureType.h_guard,
    ];

    CanvasHudBattle hud = null!;

    public static IEnumerable<NamedPage> Pages =>
    [
        new("hud", () => new HudPage()),
        new("alarm", () => new HudPage { IsBusHit = true }),
        new("wave", () => new HudPage(isLate: true)),
        new("finale", () => new HudPage(missionId: 110, isLate: true)),
        new("throng", () => new HudPage(missionId: 811, isLate: true)),
    ];

    /// <summary>Whether the bus is hit several times shortly before the screenshot.</summary>
    bool IsBusHit { get; init; }

    /// <summary>
    /// The 12 seconds leave time for the last scheduled blow to the bus, at 11.2.
    /// </summary>
    public override double ScreenshotDelaySeconds => isLate ? 150 : 12;

    public override void Build()
    {
        // a late page needs a bus that survives until then; 0 keeps the health of the player's own bus
        GameController.Settings.BusDurability = isLate ? 100_000 : 0;

        var stage = StartBattle(missionId, deck);

        // the last card stays locked
        GiveUnits(deck.SkipLast(1));
        if (isLate)
            BuffsPage.GiveBuffs();

        hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });

        if (IsBusHit)
        {
            // Blows fall at 10, 10.4, 10.8 and 11.2 seconds. Each takes a sixth of the maximum,
            // about two thirds in all, so a bus at full health survives them.
            for (int i = 0; i < 4; i++)
                Skedra.Timing.CallDelayed(10 + 0.4f * i, HitBus, Root);
        }

        if (isLate)
            new CardPlayer(GameController.Instance, CardPlayer.Policy.Quick, deck, seed: 0).Start();
    }

    /// <summary>
    /// The choice for the last wave doesn't skip ahead but runs the clock at 20 times the speed, so
    /// 150 seconds of battle pass in 7.5. It stays that fast until Normal is chosen.
    /// </summary>
    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Water", () => AddResource(WaterManager.Resource.Water, 50)),
            new Choice("Find", () =>
                GameController.Instance.BattleEffects.ShowEarned(new Vector3(60, 0, 40), BattleLoot.InBattleItemType.Coins, 5)),
            new Choice("Things", DropItems),
            new Choice("Last wave", () => Clock.Scale = 20, () => Clock.Scale == 20),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Bus", HitBus),
            new Choice("Rage", () => AddResource(WaterManager.Resource.Rage, 50)),
        ],
    ];

    /// <summary>
    /// The margins come in screen pixels, but the panels are laid out in zoomed units, hence the
    /// division: 100 pixels at a zoom of 2 become a padding of 50.
    /// </summary>
    public override void ReserveSpace(float topPixels, float bottomPixels)
    {
        float zoom = ScreenUtils.GetZoomForHUD();
        hud.TopLeftPanels.Object.Rect.Stretch(new Padding(0, topPixels / zoom, 0, 0));
        hud.BottomPanels.Object.Rect.Stretch(new Padding(0, 0, 0, bottomPixels / zoom));
    }

    static void HitBus()
    {
        var bus = GameController.Instance.HumanBase;
        // The bus is passed as its own dealer, so the blow needs no enemy on the road. The damage
        // is a share of the maximum, not of the health left, so about six blows use up a full bus.
        AttackManager.DoAttackPastShield(bus, bus, bus.HealthPoints.Max / 6, DamageType.Melee, dmgDirX: 1);
    }

    /// <summary>Drops several items side by side.</summary>
    static void DropItems()
    {
        CreatureType[] items =
        [
            CreatureType.item_medkit, CreatureType.item_generator, CreatureType.item_red_barrel, CreatureType.item_nitrogen,
            CreatureType.item_molotov, CreatureType.item_turret,
        ];
        // Six items at intervals of 65 reach from x -150 to 175.
        for (int i = 0; i < items.Length; i++)
            GameController.Instance.LeftTeam.Spawner.SpawnAction(items[i], new Vector3(-150 + 65 * i, 0, GameController.RoadMiddleZ));
    }

    static void AddResource(WaterManager.Resource kind, int amount) =>
        GameController.Instance.LeftTeam.WaterManager.AddResource(kind, amount);
}
