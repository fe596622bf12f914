using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Screens that interrupt or end a battle, a few seconds after its start.</summary>
/// <param name="loser">the side whose base falls; None pauses the battle</param>
/// <param name="lacksFuel">whether the player lacks fuel for another try, and has to watch an advert</param>
/// <param name="missionId">the mission; the last one in the game has its own tip</param>
/// <param name="canBuyItem">whether an item is for sale, so that the advice after a defeat is to bring one</param>
/// <param name="lostParts">the bus parts that are torn off</param>
sealed class BattleScreensPage(
    UnitTeam loser, bool lacksFuel = false, int missionId = 107, bool canBuyItem = false, params CarPartId[] lostParts) : BattlePage
{
    /// <summary>The seconds until the battle is paused or ends.</summary>
    const float InterruptSeconds = 4;

    static readonly CreatureType[] deck = [CreatureType.h_farmer, CreatureType.h_cop, CreatureType.h_builder, CreatureType.h_medic];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("pause", () => new BattleScreensPage(loser: UnitTeam.None)),
        new("pause:dry", () => new BattleScreensPage(loser: UnitTeam.None, lacksFuel: true)),
        new("victory", () => new BattleScreensPage(loser: UnitTeam.Right)),
        new("victory:torn", () => new BattleScreensPage(loser: UnitTeam.Right, lostParts: [CarPartId.Window4])),
        new("defeat", () => new BattleScreensPage(loser: UnitTeam.Left)),
        new("defeat:tip", () => new BattleScreensPage(loser: UnitTeam.Left, missionId: 808)),
        new("defeat:advice", () => new BattleScreensPage(loser: UnitTeam.Left, canBuyItem: true)),
        new("defeat:truck", () => new BattleScreensPage(loser: UnitTeam.Left, missionId: 505)),
        new("defeat:dry", () => new BattleScreensPage(loser: UnitTeam.Left, lacksFuel: true)),
        new("defeat:torn",
            () => new BattleScreensPage(loser: UnitTeam.Left, lostParts: [CarPartId.Window1, CarPartId.Window2, CarPartId.Window2])),
    ];

    public override double ScreenshotDelaySeconds => loser == UnitTeam.None ? InterruptSeconds + 1 : InterruptSeconds + 10;

    public override void Build()
    {
        // from the window next to the door towards the rear
        int position = 9;
        foreach (var part in lostParts)
        {
            CarPartsManager.Instance.EquipPart(CarId.Bus1, CarPartsManager.Instance.AddOwnedPart(part), new CarPartPositionId(position));
            position--;
        }

        var stage = StartBattle(missionId, deck);
        GiveUnits(deck);

        if (MissionsStorage.Instance.GetMissionData(missionId) == null)
            LoadDefaults(MissionsStorage.Instance);

        LoadDefaults(StaminaManager.Instance);

        if (lacksFuel)
        {
            const int fuelLeft = 3;
            StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina - fuelLeft);
        }

        if (canBuyItem)
        {
            const int rankWithItem = 3;
            MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 500);
            while (RankStorage.Instance.PlayerLevel < rankWithItem)
                RankStorage.Instance.AddXP(RankStorage.Instance.RequiredXP);
        }

        var battle = GameController.Instance;

        // two people, because one alone would panic
        SpawnUnit(deck[0], -120);
        SpawnUnit(deck[1], -140);
        new CardPlayer(battle, CardPlayer.Policy.Quick, deck, seed: 0).Start();

        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        Timing.CallDelayed(InterruptSeconds, Interrupt, Root, Segment.FixedStep);

        void Interrupt()
        {
            if (loser == UnitTeam.None)
            {
                MenuManager.Instance.BackKeyPressed();
                return;
            }

            RollReward();

            // All loot on the road is collected at the end.
            FxLoot.Create(default, BattleLoot.InBattleItemType.Coins, 24);
            FxLoot.Create(default, BattleLoot.InBattleItemType.Fuel, 1);

            // the parts are the bus's shield, and are lost with it
            if (lostParts.Length > 0 && battle.LeftTeam.Base is { } bus)
                AttackManager.DoAttack(bus, bus, bus.HealthPoints.ShieldCurrent, DamageType.Melee, dmgDirX: 1);

            DestroyBase(battle.GetTeam(loser).Base!);
        }
    }
}
