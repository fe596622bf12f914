/*
 * Presents one highlight of a battle, picked by the string given to the constructor. Build starts
 * the battle, sets up the waves if they are the subject, adds the interface and schedules Play
 * after two seconds. Play sets off a weapon through Use or starts the strike's timer, and does
 * nothing for the wave, which is already under way. The strings in demos serve as page names,
 * button labels and cases in Play, so they have to agree.
 */
namespace Skelmoor.Debugging;

/// <summary>The highlights of a battle, one at a time: the gunner's weapons, and the two countdowns.</summary>
sealed class RoofPage(string demo) : BattlePage
{
    const int MissionId = 102;

    /// <summary>Seconds until the last wave. Every mission takes longer.</summary>
    const int LastWaveSeconds = 20;

    static readonly string[] demos = ["minigun", "grenade", "wave", "strike"];

    static readonly CreatureType[] deck = [CreatureType.h_naked, CreatureType.h_cop, CreatureType.h_farmer];
    static readonly Vector3 crowdFront = new(60, 0, GameController.RoadMiddleZ);

    CanvasHudBattle hud = null!;

    public static IEnumerable<NamedPage> Pages => CreatePages("roof", demos, demo => new RoofPage(demo));

    /// <summary>
    /// The wave is caught at 21.2 seconds, and the others four seconds after Play.
    /// </summary>
    public override double ScreenshotDelaySeconds => demo == "wave" ? LastWaveSeconds + 1.2 : 6;

    public override void Build()
    {
        var stage = StartBattle(MissionId, deck);
        GiveUnits(deck);

        if (demo == "wave")
        {
            GameController.Instance.ZombieSpawner.BeginSpawn(
                startWave: "3z_naked", spawnUnderRoad: "", mainWave: "4 2z_naked", finalWave: "9z_naked 4z_nakedRun", LastWaveSeconds);
        }

        hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        new Sequence().InsertCallback(2, Play).On(TweenClock.Fixed).LinkedTo(Root);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [.. demos.Select(it => new Choice(it, () => Gallery.Open("roof:" + it), () => it == demo))],
        [new Choice("Fast", () => Clock.Scale = 5), new Choice("Normal", () => Clock.Scale = 1)],
    ];

    void Play()
    {
        switch (demo)
        {
            case "minigun":
                Use(XRayManager.SpecialsType.Minigun);
                break;
            case "grenade":
                Use(XRayManager.SpecialsType.Grenade);
                // The grenade special is ended right after it is activated, while the minigun
                // stays active.
                XRayManager.Instance.DeactivateSpecial();
                break;
            case "strike":
                hud.FinalStrikeUI.ShowTimer(TimeSpan.FromSeconds(15));
                break;
        }
    }

    static void Use(XRayManager.SpecialsType special)
    {
        var battle = GameController.Instance;
        for (int i = 0; i < 9; i++)
        {
            // Scatters the crowd in depth, the same way each time: the remainder is taken before
            // 10 is added, so z runs 10, 41, 72, 28, 59 and so on, within 10 to 84.
            int scatteredZ = 10 + i * 31 % 75;
            battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(CreatureType.z_naked, crowdFront.X + 18 * i, scatteredZ, level: 0));
        }

        // Filled before the activation, so the demo doesn't depend on rage earned in battle.
        battle.LeftTeam.WaterManager.Rage.Resource = WaterManager.MaxRage;
        XRayManager.Instance.ActivateSpecial(special, crowdFront);
    }
}
