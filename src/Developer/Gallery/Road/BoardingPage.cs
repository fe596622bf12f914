using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The barricade falls, and people return to the bus, each with a star above the head.</summary>
sealed class BoardingPage(int peopleCount) : BattlePage
{
    const int MissionId = 107;
    const float FallDelaySeconds = 1;

    /// <summary>People at the barricade, in front of the bus and behind its bumper, to check whether they block each other.</summary>
    static readonly (CreatureType Type, float X, float Z)[] placements =
    [
        (h_naked, 195, 40), (h_farmer, 60, 12), (h_jailer, -150, 86), (h_builder, 200, 70), (h_cop, 120, 55), (h_chopper, 190, 8),
        (h_medic, -60, 30), (h_berserker, 170, 88), (h_carol, -255, 20),
    ];

    public static IEnumerable<NamedPage> Pages => CreatePages("boarding", [1, 3, 9], count => new BoardingPage(count));

    public override double ScreenshotDelaySeconds => FallDelaySeconds + 4;

    public override void Build()
    {
        // the same fight each time, unless a tool has chosen another seed
        GameController.Seed ??= peopleCount;
        TutorialStorage.Instance.PassAll();

        CreatureType[] deck = [.. placements.Take(6).Select(it => it.Type)];
        var stage = StartBattle(MissionId, deck);
        // the battle has taken the seed, and the next page may use another
        GameController.Seed = null;

        GiveUnits(deck);
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        Timing.CallDelayed(FallDelaySeconds, Win, Root, Segment.FixedStep);
    }

    void Win()
    {
        RollReward();
        StopWavesAndClearRoad();

        foreach (var (type, x, z) in placements.Take(peopleCount))
            SpawnUnit(type, x, z).BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Elite);

        DestroyBase(GameController.Instance.ZombieBase);
    }
}
