namespace Skelmoor;

/// <summary>
/// The start of the first mission: harmless zombies of its start wave are on the road, and the driver explains what to do.
/// </summary>
sealed class HireNakedScript : CutsceneScript
{
    const double SpeechTime = 0.9, End = 1.2;

    /// <summary>The zombies' positions: visible even in the narrowest window, and out of range of the roof gun.</summary>
    const float FirstX = 30, StepX = 46;

    static readonly float[] depths = [44, 66, 24];

    protected override IEnumerable<string> Names => ["HireNaked"];
    protected override IEnumerable<TimelineClip<string>> Lines => [];

    public override void Build(Cutscene scene)
    {
        foreach (var (i, card) in Spawner.ParseDeckFromString(GameController.Settings.Mission.ZombieStartWave).Index())
        {
            var spawnPoint = scene.AddSpawnPoint(FirstX + i * StepX, depths[i % depths.Length]);
            scene.At(0, new TLSpawnTutorialZombie(card.CreatureType, spawnPoint) { Level = card.Level });
        }

        // Marks the driver as being outside already, so that she doesn't appear in the roof hatch first.
        scene.During(0, End, new BillReference());
        scene.At(SpeechTime, new TLShowBigBill("balloon.tutorial_1.2", BalloonAppear.Selection.Empty));
        scene.At(End, new TLPlayCutscene("HireNakedA", isMainCutscene: false, destroyThisCutscene: true));
    }
}

/// <summary>The rest of the first mission: the driver gets out and watches while the main wave repeats.</summary>
sealed class HireNakedAScript : CutsceneScript
{
    /// <summary>The second until which waves are spawned, long after the battle is decided.</summary>
    const double WavesEndTime = 300;

    /// <summary>The second at which the main wave starts, with enough time for a new player to read and to hire a unit.</summary>
    const double FirstWaveTime = 4;

    const double BoardingTime = 25;
    const float DoorX = -240, DoorZ = 58, StopX = -180, StopZ = 14, WalkSpeed = 30, EntryX = 400;

    static readonly TimelineClip<string>[] driverLines =
        [new(7, 11, "balloon.tutorial_1.1"), new(17.5, 22, "balloon.tutorial_1.3")];

    protected override IEnumerable<string> Names => ["HireNakedA"];
    protected override IEnumerable<TimelineClip<string>> Lines => driverLines;

    public override void Build(Cutscene scene)
    {
        AddDriver(scene);

        var wave = Spawner.ParseDeckFromString(GameController.Settings.Mission.ZombieMainWave).ToArray();
        // a wave without pauses would repeat endlessly in the same second
        if (wave.Sum(card => card.DelaySec) == 0)
            return;

        double second = FirstWaveTime;
        for (int i = 0; second < WavesEndTime; i++)
        {
            var card = wave[i % wave.Length];
            second += card.DelaySec;
            if (card.Type == DeckItem.ItemType.Creature)
            {
                var entry = scene.AddSpawnPoint(EntryX, ZombieSpawner.GetConstRandomZ());
                scene.At(second, new TLSpawnUnit(card.CreatureType, entry) { Level = card.Level });
            }
        }

        scene.At(second, new TLEndWaves());
    }

    static void AddDriver(Cutscene scene)
    {
        const double leaveTime = 2.5, arrivalTime = 5, turnTime = BoardingTime - 2.5, doorSeconds = 0.15;
        // Before the actor appears, only this marks where the driver is. It keeps her out of the roof hatch.
        scene.During(0, leaveTime, new BillReference()).Object.Position = new Vector3(DoorX, 0, DoorZ);
        scene.At(leaveTime - doorSeconds, new TLOpenBusDoor());
        scene.At(BoardingTime - doorSeconds, new TLOpenBusDoor());

        scene.AddActor("driver", leaveTime, BoardingTime)
            .Walk(WalkSpeed, (leaveTime, DoorX, DoorZ), (arrivalTime, StopX, StopZ), (turnTime, StopX, StopZ), (BoardingTime, DoorX, DoorZ))
            .Turn((leaveTime, 1), (turnTime, -1))
            .Play((leaveTime, "Move"), (arrivalTime, "h_busdriver_spit"), (arrivalTime + 1.2, "Idle"),
                (15, "h_busdriver_spit"), (16.2, "Idle"), (turnTime, "Move"))
            .Say(driverLines)
            .Object.Add<BillReference>();
    }

    /// <summary>Ends the waves, so that an abandoned barricade crumbles as in other missions.</summary>
    sealed class TLEndWaves : Component
    {
        protected override void OnEnable() => GameController.Instance.ZombieSpawner.EndWavesOfCutscene();
    }

    /// <summary>Opens the bus door for the driver. It closes by itself.</summary>
    sealed class TLOpenBusDoor : Component
    {
        protected override void OnEnable()
        {
            // If people wait to get off, the door is already opening for them, and a restart would delay them.
            if (GameController.Instance.LeftTeam.BattleBus is BattleBus { Spawner.SpawnQueue.Count: 0 } bus)
                bus.Door.Restart();
        }
    }
}
