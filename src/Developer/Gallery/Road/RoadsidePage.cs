/*
 * Shows weather and roadside events, each in a mission chosen for it. An entry in Pages gives the
 * mission, the time of the screenshot and, if the event has to be triggered, an action. Build
 * starts the battle, lines up four people and runs that action after four seconds.
 */
namespace Skelmoor.Debugging;

/// <summary>A battle with weather, or with something on the road.</summary>
sealed class RoadsidePage(int missionId, double screenshotDelaySeconds, Action? afterFourSeconds = null) : BattlePage
{
    static readonly CreatureType[] deck = [CreatureType.h_naked, CreatureType.h_cop, CreatureType.h_farmer, CreatureType.h_builder];

    /// <summary>
    /// Screenshot times follow from the action at 4 seconds: the strike is caught 0.15 seconds
    /// later, and the open van at 5.6, which is 1.1 seconds after its second tap at 4.5.
    /// </summary>
    public static IEnumerable<NamedPage> Pages =>
    [
        new("weather:rain", () => new RoadsidePage(202, 9)),
        new("weather:downpour", () => new RoadsidePage(602, 9)),
        new("weather:strike", () => new RoadsidePage(807, 4.15, StrikeLightning)),
        new("weather:sand", () => new RoadsidePage(402, 9)),
        new("roadside:radio", () => new RoadsidePage(103, 11)),
        new("roadside:barrels", () => new RoadsidePage(109, 4)),
        new("roadside:captain", () => new RoadsidePage(501, 3)),
        new("roadside:van", () => new RoadsidePage(104, 4)),
        new("roadside:van-open", () => new RoadsidePage(104, 5.6, OpenVan)),
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    static GameController Battle => GameController.Instance;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [new Choice("Lightning", () => Battle.Weather!.RainEffect.FxRain?.PerformLighting()), new Choice("Strike", StrikeLightning)],
    ];

    public override void Build()
    {
        StartBattle(missionId, deck);
        // Staggered from x -170, z 10 to x -206, z 76, so that nobody hides another.
        foreach (var (index, person) in deck.Index())
            Battle.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(person, -170 - 12 * index, 10 + 22 * index, level: 1));

        if (afterFourSeconds != null)
            Skedra.Timing.CallDelayed(4, afterFourSeconds, Root);
    }

    static void StrikeLightning()
    {
        // The smallest x is the zombie closest to the people on the left. With no zombies there is
        // no strike.
        if (Battle.RightTeam.TeamUnits.OfType<CommonUnitBehaviour>().MinBy(it => it.XZ.X) is { } nearest)
            Battle.BattleEffects.fxLightingSpawner.DoLightStikeByXYZ(nearest.XYZ, nearest.BattleUnit.AudioSource);
    }

    /// <summary>Taps the van twice, because the first tap only rocks it.</summary>
    static void OpenVan()
    {
        var van = Battle.ExtraCarsManager!.Van!;
        van.OnVanDoorsClicked();
        Skedra.Timing.CallDelayed(0.5f, van.OnVanDoorsClicked, van.Object);
    }
}
