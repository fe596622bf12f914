namespace Skelmoor.Debugging;

/// <summary>A battle with its cards, ready to play.</summary>
/// <param name="isLate">a <see cref="CardPlayer"/> plays until the last wave is near</param>
sealed class HudPage(int missionId = 106, bool isLate = false) : BattlePage
{
    static readonly CreatureType[] deck =
        [CreatureType.h_farmer, CreatureType.h_cop, CreatureType.h_builder,
            CreatureType.h_medic, CreatureType.item_barrel, CreatureType.h_guard];

    CanvasHudBattle hud = null!;

    public static IEnumerable<NamedPage> Pages =>
    [
        new("hud", () => new HudPage()),
        new("alarm", () => new HudPage { IsBusStruck = true }),
        new("wave", () => new HudPage(isLate: true)),
        new("finale", () => new HudPage(missionId: 110, isLate: true)),
        new("throng", () => new HudPage(missionId: 811, isLate: true)),
    ];

    bool IsBusStruck { get; init; }

    public override double SecondsBeforeShot => isLate ? 150 : 12;

    public override void Build()
    {
        GameController.Settings.BusDurability = isLate ? 100_000 : 0;
        var stage = Begin(missionId, deck);
        Own(deck.SkipLast(1));
        if (isLate)
            BuffsPage.GiveBuffs();
        hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        if (IsBusStruck)
        {
            for (int i = 0; i < 4; i++)
                Skedra.Timing.CallDelayed(10 + 0.4f * i, StrikeBus, Root);
        }
        if (isLate)
            _ = new CardPlayer(GameController.Instance, CardPlayer.Policy.Plain, deck, seed: 0);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Water", () => Fill(WaterManager.Resource.Water, 50)),
            new Choice("Find", () =>
                GameController.Instance.BattleEffects.ShowEarned(new Vector3(60, 0, 40), BattleLoot.InBattleItemType.Coins, 5)),
            new Choice("Things", DropThings),
            new Choice("Last wave", () => Clock.Scale = 20, () => Clock.Scale == 20),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Bus", StrikeBus),
            new Choice("Rage", () => Fill(WaterManager.Resource.Rage, 50)),
        ],
    ];

    public override void MakeRoom(float above, float below)
    {
        float zoom = ScreenUtils.GetZoomForHUD();
        hud.TopLeftPanels.Object.Rect.Stretch(new Padding(0, above / zoom, 0, 0));
        hud.BottomPanels.Object.Rect.Stretch(new Padding(0, 0, 0, below / zoom));
    }

    static void StrikeBus()
    {
        var bus = GameController.Instance.HumanBase;
        AttackManager.DoAttack(bus, bus, bus.HealthPoints.Max / 6, DamageType.Melee, 1, static options => options.DamagePastShield = true);
    }

    /// <summary>Drops several items side by side.</summary>
    static void DropThings()
    {
        CreatureType[] things =
        [
            CreatureType.item_medkit, CreatureType.item_generator, CreatureType.item_red_barrel,
            CreatureType.item_nitrogen, CreatureType.item_molotov,
            CreatureType.item_turret,
        ];
        for (int i = 0; i < things.Length; i++)
            GameController.Instance.LeftTeam.Spawner.SpawnAction(things[i], new Vector3(-150 + 65 * i, 0, GameController.RoadMiddleZ));
    }

    static void Fill(WaterManager.Resource kind, int amount) => GameController.Instance.LeftTeam.WaterManager.AddResource(kind, amount);
}
