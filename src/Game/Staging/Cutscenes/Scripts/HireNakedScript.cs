namespace Skelmoor;

/// <summary>
/// The start of the first mission: harmless zombies of its start wave are on the road, and the driver explains what to do.
/// </summary>
sealed class HireNakedScript : CutsceneScript
{
    const double Speech = 0.9, End = 1.2;

    /// <summary>The zombies' positions: visible even in the narrowest window, and out of range of the roof gun.</summary>
    const float FirstX = 30, StepX = 46;

    static readonly float[] depths = [44, 66, 24];

    protected override IEnumerable<string> Names => ["HireNaked"];

    public override void Build(Cutscene scene)
    {
        int count = 0;
        foreach (var card in Spawner.ParseDeckFromString(GameController.Settings.Mission.ZombieStartWave))
        {
            var mark = scene.AddMark(FirstX + count * StepX, depths[count++ % depths.Length]);
            scene.At(0, new TLSpawnTutorialZombie(card.CreatureType, mark) { Level = card.Level });
        }
        scene.During(0, End, new BillReference());
        scene.At(Speech, new TLShowBigBill("balloon.tutorial_1.2", BalloonAppear.Selection.Empty));
        scene.At(End, new TLPlayCutscene("HireNakedA", isMainCutscene: false, destroyThisCutscene: true));
    }
}

/// <summary>The rest of the first mission: the driver gets out and watches while the main wave repeats.</summary>
sealed class HireNakedAScript : CutsceneScript
{
    /// <summary>The second until which waves are spawned, long after the battle is decided.</summary>
    const double WavesUntil = 300;

    /// <summary>The second at which the main wave starts, with enough time for a new player to read and to hire a unit.</summary>
    const double FirstWave = 4;

    const double BackOnBoard = 25;
    const float DoorX = -240, DoorZ = 58, StandsX = -180, StandsZ = 14, Pace = 30, EntryX = 400;

    protected override IEnumerable<string> Names => ["HireNakedA"];

    public override void Build(Cutscene scene)
    {
        AddDriver(scene);
        var wave = Spawner.ParseDeckFromString(GameController.Settings.Mission.ZombieMainWave).ToArray();
        if (wave.Sum(static card => card.DelaySec) == 0)
            return;
        double second = FirstWave;
        for (int i = 0; second < WavesUntil; i++)
        {
            var card = wave[i % wave.Length];
            second += card.DelaySec;
            if (card.Type == DeckItem.ItemType.Creature)
                scene.At(second,
                    new TLSpawnUnit(card.CreatureType, scene.AddMark(EntryX, ZombieSpawner.GetConstRandomZ())) { Level = card.Level });
        }
    }

    static void AddDriver(Cutscene scene)
    {
        const double leaves = 2.5, arrives = 5, turns = BackOnBoard - 2.5, doorOpens = 0.15;
        // The driver can't be in the roof hatch while she is walking to the door.
        scene.During(0, leaves, new BillReference()).Object.Position = new Vector3(DoorX, 0, DoorZ);
        scene.At(leaves - doorOpens, new TLOpenBusDoor());
        scene.At(BackOnBoard - doorOpens, new TLOpenBusDoor());
        scene.AddActor("driver", leaves, BackOnBoard)
            .Walks(Pace, (leaves, DoorX, DoorZ), (arrives, StandsX, StandsZ), (turns, StandsX, StandsZ), (BackOnBoard, DoorX, DoorZ))
            .Looks((leaves, 1), (turns, -1))
            .Plays((leaves, "Move"), (arrives, "h_busdriver_spit"), (arrives + 1.2, "Idle"),
                (15, "h_busdriver_spit"), (16.2, "Idle"), (turns, "Move"))
            .Says(new(7, 11, "balloon.tutorial_1.1"), new(17.5, 22, "balloon.tutorial_1.3"))
            .Object.Add<BillReference>();
    }

    sealed class TLOpenBusDoor : Component
    {
        protected override void OnEnable()
        {
            if (GameController.Instance.LeftTeam.BattleBus is BattleBus { Spawner.SpawnQueue.Count: 0 } bus)
                bus.Door.Restart();
        }
    }
}
