namespace Skelmoor;

/// <summary>
/// The first boss demonstrates his attack: he comes from behind his stone, crushes two of his own, and has to rest. He is an actor,
/// replaced at the end by the real boss of the mission's start wave.
/// </summary>
sealed class Set2BossScript : CutsceneScript
{
    const double ArrivalTime = 5, End = 13.5;

    /// <summary>
    /// The seconds at which the boss lifts his weapon, hits the ground, and rests. The clip "Melee" determines how long each takes.
    /// </summary>
    const double LiftTime = 6.6, LandingTime = LiftTime + 1.49, RestTime = LiftTime + 2.4;

    const float EntryX = 350;

    static readonly (string Figure, float X, float Z)[] bystanders = [("z_naked", 70, 24), ("z_puke", 20, 66)];

    static readonly TimelineClip<string>[] driverLines =
        [new(2, 6.2, "balloon.set2Boss.1"), new(RestTime, End - 0.4, "balloon.set2Boss.2")];

    protected override IEnumerable<string> Names => ["Set2Boss"];
    protected override IEnumerable<TimelineClip<string>> Lines => driverLines;

    public override void Build(Cutscene scene)
    {
        scene.BlocksGamePausing = true;

        // Where the real boss will be drawn when he replaces this actor. Nothing is random here: this boss has a fixed place.
        var spot = ZombieSpawner.GetRandomPosForStartWave(CreatureType.z_boss, defaultZ: 0);
        spot.X += BossBehaviour.GetVisualOffsetX(spot.X);

        scene.AddActor(nameof(CreatureType.z_boss), 0, End)
            .Walk((float)((EntryX - spot.X) / ArrivalTime), (0, EntryX, spot.Y), (ArrivalTime, spot.X, spot.Y))
            .Turn((0, -1))
            .Play((0, "Move"), (ArrivalTime, "Idle2"), (LiftTime, "Melee"), (RestTime, "Idle"));

        // The ground trembles at each of his steps.
        for (double step = 0.6; step < ArrivalTime; step += 0.7)
            scene.At(step, new TLShakeCamera(duration: 0.25f, strength: 0.3f));

        AddStomp(scene, spot);
        foreach (var bystander in bystanders)
            AddBystander(scene, bystander.Figure, bystander.X, bystander.Z);

        scene.Director.Add(new TLBalloonTrack(TLBalloon.AddTo(scene.Object, new Vector2(-182, 132)), driverLines));
    }

    static void AddStomp(Cutscene scene, Vector2 spot)
    {
        scene.At(LandingTime - 0.1, new TLPlaySound((sounds, source) => sounds.PlayBossKick(source)));
        scene.At(LandingTime, new TLShakeCamera(duration: 2, strength: 1.5f));
        // Scares off the crows.
        scene.At(LandingTime, new TLMakeSomeNoise());
        scene.At(LandingTime, new TLSpawnTemplate(GroundWave.Template, spawnAt: null, GroundWave.GetImpactPosition(spot, direction: -1)));
        scene.At(LandingTime + 0.3, new TLBusAnimation(TLBusAnimation.AnimationType.Jump));
    }

    static void AddBystander(Cutscene scene, string figure, float x, float z)
    {
        const double fallTime = LandingTime + 0.1, corpseTime = fallTime + 1.3;

        // They turn round to the boss one after the other.
        double turnTime = 2.5 + z / 50;
        scene.AddActor(figure, 0, corpseTime)
            .Walk(speed: 0, (0, x, z))
            .Turn((0, -1), (turnTime, 1))
            .Play((0, "Idle"), (fallTime, "Death"));

        var spawnPoint = scene.AddSpawnPoint(x, z);
        scene.At(fallTime,
            new TLSpawnFloatingSprite([Assets.RequireSprite("stage/hit")], spawnPoint, new Vector3(0, ApplySpriteOffsetY.Get(z) + 40, 0)));
        scene.At(corpseTime, new TLSpawnCorpse(EnumUtils.Parse<CreatureType>(figure), spawnPoint) { LooksRight = true });
    }
}
