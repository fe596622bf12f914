/*
 * Runs a battle that needs no input: Build starts it and lets a CardPlayer play the deck with a
 * fixed seed. The buttons step in by hand, to pan the camera, drop a barrel, bring down a base or
 * change the speed. Build has to run before the camera is panned, because it sets the stage.
 */
namespace Skelmoor.Debugging;

/// <summary>A whole battle, played by a <see cref="CardPlayer"/>.</summary>
sealed class FightPage : BattlePage
{
    const int MissionId = 106;

    static readonly CreatureType[] deck =
        [CreatureType.h_naked, CreatureType.h_cop, CreatureType.h_farmer, CreatureType.h_builder, CreatureType.h_medic];

    static readonly Vector3 middle = new(40, 0, GameController.RoadMiddleZ);

    BattleStage stage = null!;

    /// <summary>
    /// Named by the gallery's own constant, so a rename there carries over to this page.
    /// </summary>
    public static IEnumerable<NamedPage> Pages => [new(Gallery.FirstPage, () => new FightPage())];

    public override double ScreenshotDelaySeconds => 14;

    public override void Build()
    {
        stage = StartBattle(MissionId, deck);
        new CardPlayer(GameController.Instance, CardPlayer.Policy.Quick, deck, seed: 0).Start();
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Left", () => PanCamera(-1)),
            new Choice("Right", () => PanCamera(1)),
            new Choice("Barrel", () => Drop(CreatureType.item_barrel)),
            new Choice("Bus falls", () => DestroyBase(GameController.Instance.HumanBase)),
            new Choice("Barricade falls", () => DestroyBase(GameController.Instance.ZombieBase)),
            new Choice("Slow", () => Clock.Scale = 0.25, () => Clock.Scale == 0.25),
            new Choice("Normal", () => Clock.Scale = 1, () => Clock.Scale == 1),
            new Choice("Fast", () => Clock.Scale = 3, () => Clock.Scale == 3),
        ],
    ];

    static void Drop(CreatureType item) =>
        GameController.Instance.LeftTeam.Spawner.SpawnAction(item, middle, options: new Spawner.Options(item, x: 0, z: 0, level: 1));

    /// <summary>
    /// Steps add up and have no limit here: three taps on Left move the camera by -180.
    /// </summary>
    void PanCamera(int direction) => stage.Camera.Object.Position += new Vector3(direction * 60, 0, 0);
}
