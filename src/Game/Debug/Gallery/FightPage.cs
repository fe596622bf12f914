/*
 * Runs a complete campaign battle from a mission written out in the code, instead of one from the
 * mission storage. Build fills GameController.Settings, then adds the controller, the stage and a
 * Hirer, which buys units for the left team on fixed steps. If a loser is given, that side's base
 * is struck down after SecondsUntilFall; otherwise the fight takes its own course. The buttons
 * move the stage's camera, fell either base or change the clock.
 */
using System.Text;
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>A whole battle with its own people: they are hired as fast as the water comes in.</summary>
/// <param name="loser">whose base falls by itself after a few seconds; none lets them fight it out</param>
sealed class FightPage(UnitTeam loser = UnitTeam.None) : GalleryPage
{
    const float SecondsUntilFall = 4;

    /// <summary>
    /// Build looks the mission up in this table by the key "mission_1", so the key here and the one
    /// there must stay the same.
    /// </summary>
    const string Row = """
        { "mission_1": { "set": 1, "zombieBaseHp": 700, "startWave": "2z_naked", "mainWave": "6 2z_naked 5 z_cop 4 z_nakedRun 5 z_builder 6 z_boomer",
          "finalWave": "", "backgroundName": "bg1", "foregroundName": "fg1", "inBattleReward": "coins 3 2 50;stamina 1 2 10" } }
        """;

    /// <summary>
    /// Serves both as the battle's deck and as the order in which Hirer buys.
    /// </summary>
    static readonly CreatureType[] deck =
        [CreatureType.h_naked, CreatureType.h_cop, CreatureType.h_farmer, CreatureType.h_builder, CreatureType.h_medic];

    BattleStage stage = null!;

    /// <summary>
    /// With a loser the picture is taken at 4 + 1 = 5 seconds, one second after the blow.
    /// </summary>
    public override double SecondsBeforeShot => loser == UnitTeam.None ? 14 : SecondsUntilFall + 1;

    public override void Build()
    {
        // Elsewhere the start of the game has read it.
        if (UnitsManager.Instance.GetCreature(CreatureType.h_naked) == null)
            WebConfigLoader.Readers.Apply(ConfigValues.Read(Assets.ReadBytes("config/primarydata.json"), new ConfigReport()));
        var table = ConfigValues.Read(Encoding.UTF8.GetBytes(Row), new ConfigReport());
        // Mode, mission and deck are set before the controller is added, so that it finds them
        // when it starts.
        GameController.Settings.Mode = GameController.Mode.Campaign;
        GameController.Settings.Mission = MissionInfo.Read(1, CommonReader.GetValues(table, "mission_1", warn: true)!);
        GameController.Settings.Deck = deck;
        Root.Add<GameController>();
        stage = Root.Add<BattleStage>();
        // The stage has a camera of its own. Gallery.Open turns the gallery's camera on just
        // before Build, so this is the place to turn it off.
        Camera.Enabled = false;
        Root.Add(new Hirer { Deck = deck });
        // The base is looked up when the delay is over, not now.
        if (loser != UnitTeam.None)
            Timing.CallDelayed(SecondsUntilFall, () => Fell(GameController.Instance.GetTeam(loser).Base!), Root, Segment.FixedStep);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Left", () => Look(-1)),
            new Choice("Right", () => Look(1)),
            new Choice("Bus falls", () => Fell(GameController.Instance.HumanBase!)),
            new Choice("Barricade falls", () => Fell(GameController.Instance.ZombieBase!)),
            new Choice("Slow", () => Clock.Scale = 0.25, () => Clock.Scale == 0.25),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Fast", () => Clock.Scale = 3, () => Clock.Scale == 3),
        ],
    ];

    /// <summary>
    /// Each pick shifts the view by 60 units along the road; no limit is applied here.
    /// </summary>
    void Look(int side) => stage.Camera.Object.Position += new Vector3(side * 60, 0, 0);

    /// <summary>
    /// The base strikes itself for its whole health, with DamagePastShield set so that a shield
    /// does not take up the blow.
    /// </summary>
    static void Fell(CommonBaseBehaviour it) => AttackManager.DoAttack(it, it, it.HealthPoints.Total, DamageType.Melee, 1, static o => o.DamagePastShield = true);

    /// <summary>Calls one after another from the deck, whenever there is enough water for the next.</summary>
    sealed class Hirer : Component, IFixedStep
    {
        /// <summary>
        /// Counts hires and not steps; the remainder by the deck's length turns it into a place in
        /// the deck, so with five cards the sixth hire is the first card again.
        /// </summary>
        int next;

        public required CreatureType[] Deck { get; init; }

        /// <summary>
        /// Buys at most one unit a step. While the next one is too dear nothing else is bought, so
        /// the order of the deck holds even if a later card is cheaper. The deck must not be empty,
        /// and the left team's spawner must be a HumanSpawner.
        /// </summary>
        public void OnFixedStep()
        {
            var team = GameController.Instance.LeftTeam;
            var who = Deck[next % Deck.Length];
            if (!team.WaterManager!.CanSpendResources(team.CostManager.GetCost(who)))
                return;
            ((HumanSpawner)team.Spawner).SpawnFromDoorAndPay(who);
            next++;
        }
    }
}
