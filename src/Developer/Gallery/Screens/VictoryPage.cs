using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>A first win with all possible loot, for a player who is offered adverts.</summary>
/// <param name="busHealthShare">the bus's remaining health as a fraction</param>
sealed class VictoryPage(float busHealthShare) : BattlePage
{
    const float WinDelaySeconds = 4;
    const int MissionId = 110;

    static readonly CreatureType[] deck = [CreatureType.h_farmer, CreatureType.h_cop, CreatureType.h_builder];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("victory:bonus", () => new VictoryPage(busHealthShare: 1)),
        new("victory:dented", () => new VictoryPage(busHealthShare: 0.6f)),
    ];

    public override double ScreenshotDelaySeconds => WinDelaySeconds + 13;

    public override void Build()
    {
        var stage = StartBattle(MissionId, deck);
        GiveUnits(deck);

        // The gallery starts without a player. New ones aren't offered adverts yet.
        if (MissionsStorage.Instance.GetMissionData(MissionId) == null)
        {
            LoadDefaults(MissionsStorage.Instance);
            FeaturesLocker.Instance.ClaimFeature(VideoQuest.FeatureKey);
        }

        foreach (var (index, person) in deck.Index())
            SpawnUnit(person, -70 - 26 * index, 18 + 16 * index);

        new CardPlayer(GameController.Instance, CardPlayer.Policy.Quick, deck, seed: 0).Start();
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        Timing.CallDelayed(WinDelaySeconds, Win, Root, Segment.FixedStep);
    }

    void Win()
    {
        var battle = GameController.Instance;
        var bus = battle.HumanBase;
        int damage = (int)(bus.HealthPoints.Total * (1 - busHealthShare));
        if (damage > 0)
            AttackManager.DoAttackPastShield(bus, bus, damage, DamageType.Melee, dmgDirX: 1);

        // the battle isn't recorded, so the reward is chosen here; after ten wins, every item is certain
        var reward = new PossibleMissionReward(GameController.Settings.Mission.RewardItems, wins: 10, foundIndices: []);
        battle.BattleLoot.ActualMissionItemsReward = ActualMissionReward.PickItems(reward);
        battle.BattleLoot.ActualMissionItemsReward.SaveItemIndicesToGiveAfterMission();
        SpecialQuestManager.Instance.VictoryVideo.OnMissionWon(MissionId, battle.Stars, oldStarsRecord: 0, newStarsRecord: battle.Stars);
        DestroyBase(battle.ZombieBase);
    }
}
