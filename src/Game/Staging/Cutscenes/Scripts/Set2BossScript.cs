namespace Skelmoor;

/// <summary>
/// The first boss demonstrates his attack: he comes from behind his stone, crushes two of his own, and has to rest. He is an actor,
/// replaced at the end by the real boss of the mission's start wave.
/// </summary>
sealed class Set2BossScript : CutsceneScript
{
    const double Arrives = 5, Lifts = 6.6, Lands = Lifts + 1.49, Rests = Lifts + 2.4, End = 13.5;
    const float EntryX = 350;

    static readonly (string Figure, float X, float Z)[] bystanders = [("z_naked", 70, 24), ("z_puke", 20, 66)];

    protected override IEnumerable<string> Names => ["Set2Boss"];

    public override void Build(Cutscene scene)
    {
        scene.BlocksGamePausing = true;
        var spot = ZombieSpawner.GetRandomPosForStartWave(CreatureType.z_boss, 0);
        spot.X += BossBehaviour.PictureShiftAt(spot.X);
        scene.AddActor(nameof(CreatureType.z_boss), 0, End)
            .Walks((float)((EntryX - spot.X) / Arrives), (0, EntryX, spot.Y), (Arrives, spot.X, spot.Y))
            .Looks((0, -1))
            .Plays((0, "Move"), (Arrives, "Idle2"), (Lifts, "Melee"), (Rests, "Idle"));
        for (double step = 0.6; step < Arrives; step += 0.7)
            scene.At(step, new TLShakeCamera(0.25f, 0.3f));
        AddStomp(scene, spot);
        foreach (var bystander in bystanders)
            AddBystander(scene, bystander.Figure, bystander.X, bystander.Z);
        AddDriversWords(scene);
    }

    static void AddStomp(Cutscene scene, Vector2 spot)
    {
        scene.At(Lands - 0.1, new TLPlaySound(static (sounds, source) => sounds.PlayBossKick(source)));
        scene.At(Lands, new TLShakeCamera(2, 1.5f));
        scene.At(Lands, new TLMakeSomeNoise(0));
        scene.At(Lands, new TLSpawnTemplate(GroundWave.Template, null, GroundWave.PlaceBefore(spot, -1)));
        scene.At(Lands + 0.3, new TLBusAnimation(TLBusAnimation.AnimationType.Jump));
    }

    static void AddBystander(Cutscene scene, string figure, float x, float z)
    {
        const double falls = Lands + 0.1, lies = falls + 1.3;
        scene.AddActor(figure, 0, lies).Walks(0, (0, x, z)).Looks((0, -1), (2.5 + z / 50, 1)).Plays((0, "Idle"), (falls, "Death"));
        var mark = scene.AddMark(x, z);
        scene.At(falls,
            new TLSpawnFloatingSprite([Assets.RequireSprite("stage/hit")], mark, new Vector3(0, ApplySpriteOffsetY.Get(z) + 40, 0)));
        scene.At(lies, new TLSpawnCorpse(EnumNames.Parse<CreatureType>(figure), mark) { LookRight = true });
    }

    static void AddDriversWords(Cutscene scene) => scene.Director.Add(new TLBalloonTrack(
        TLBalloon.AddTo(scene.Object, new Vector2(-182, 132)),
        [new(2, 6.2, "balloon.set2Boss.1"), new(Rests, End - 0.4, "balloon.set2Boss.2")]));
}
