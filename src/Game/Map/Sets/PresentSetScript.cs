using static Skelmoor.TLBusPresenter.BusAction.ActionType;

namespace Skelmoor;

/// <summary>
/// The cutscene that introduces a set: the bus drives through, a sign shows the set's name, and the driver stops and comments on new
/// enemies.
/// </summary>
sealed class PresentSetScript : CutsceneScript
{
    const int FirstSet = 2, LastSet = 8;
    const double BrakeTime = 5.4, StopTime = 6.2, End = 12;
    const float Speed = 150;

    /// <summary>How far the bus drives: at full speed until it brakes, and at half of it on average until it stops.</summary>
    const float Distance = (float)(Speed * BrakeTime + Speed / 2 * (StopTime - BrakeTime));

    /// <summary>The letterbox bars are wider than any window shows.</summary>
    const float StripeWidth = 1600;

    const float StripeHeight = 30, TitleX = 90;
    const int MaxKinds = 6;

    /// <summary>Approximate x of the last enemy once the bus has stopped.</summary>
    const float LastEnemyX = 345;

    static readonly Vector3 busPosition = new(-215, 92, 64);

    static IEnumerable<int> Sets => Enumerable.Range(FirstSet, LastSet - FirstSet + 1);

    protected override IEnumerable<string> Names => Sets.Select(set => CutsceneMenu.CutsceneNamePrefix + set);
    protected override IEnumerable<TimelineClip<string>> Lines => Sets.SelectMany(GetDriverLines);

    static TimelineClip<string>[] GetDriverLines(int set)
    {
        string keyPrefix = $"balloon.presentSet{set}.";
        return [new(1.6, StopTime + 0.1, keyPrefix + "1"), new(StopTime + 0.5, End - 0.5, keyPrefix + "2")];
    }

    public override void Build(Cutscene scene)
    {
        string number = scene.Id.ToString()[CutsceneMenu.CutsceneNamePrefix.Length..];
        int set = int.Parse(number);
        var camera = MapController.Instance.CutsceneCamera;
        var parallax = scene.During(0, End,
            new TLSpawnParallax(new SetBattleResourcesAsset(set), camera) { SceneryNames = ["bg1", "bg2", "bg3"] });
        scene.Director.Add(new FloatTrack(speed => parallax.Speed = speed, TimelineClips.Linear((BrakeTime, Speed), (StopTime, 0))));

        // Enemies walk to their parent's right, so the parent is mirrored. The bus still has to drive the distance to them.
        var enemies = new SceneObject("locals", parallax.Road)
        {
            Position = new(Distance + LastEnemyX + TLSpawnZombies.StartX, 0, 0),
            Scale = new(-1, 1),
        };
        scene.During(0, End, new TLSpawnZombies(GetNewEnemies(set), enemies, delay: 1));
        AddBus(scene, set);
        AddFrame(scene, set, camera);
    }

    /// <summary>Returns some enemies that appear in no earlier set, the slowest first.</summary>
    static CreatureType[] GetNewEnemies(int set)
    {
        var known = Enumerable.Range(1, set - 1).SelectMany(GetEnemies);
        return [.. GetEnemies(set).Except(known).Take(MaxKinds).OrderBy(GetSpeed)];
    }

    static int GetSpeed(CreatureType kind) => UnitsManager.GetTemplate(kind).MoveSpeedVisual;

    static IEnumerable<CreatureType> GetEnemies(int set) => TilesStorage.Instance.GetMissions(set).Order()
        .SelectMany(id => Spawner.ParseDeckFromString(MissionsStorage.Instance.Missions[id].ZombieMainWave))
        .Where(card => card.Type == DeckItem.ItemType.Creature)
        .Select(card => card.CreatureType);

    static void AddBus(Cutscene scene, int set)
    {
        var bus = scene.During(0, End, new TLBusPresenter(new(0, StartFakeMove), new((float)StopTime, StopMove))).Object;
        scene.Director.Add(new TLPositionTrack(bus, TimelineClips.Linear((0, busPosition with { X = -330 }), (StopTime, busPosition))));

        var engine = scene.Object.Add(new AudioSource { Group = SoundManager.MasterSoundGroup });
        scene.Director.Add(new TLAudioSourceTrack(engine, [new(0, StopTime, 0.7f) { FadeInSeconds = 1, FadeOutSeconds = 1 }]));
        scene.At(0, new TLPlaySound((sounds, source) => sounds.PlayBusSound(source, CommonCar.State.Moving)) { Source = engine });
        scene.At(BrakeTime, new TLPlaySound((sounds, source) => sounds.PlayBusSound(source, CommonCar.State.Slows)));
        scene.At(StopTime, new TLShakeCamera(0.4f, 0.4f));

        var cab = new SceneObject("cab", scene.Object) { Position = busPosition };
        scene.Director.Add(new TLBalloonTrack(TLBalloon.AddTo(cab, new Vector2(76, 46)), GetDriverLines(set)));
    }

    /// <summary>Adds letterbox bars and the set's name.</summary>
    static void AddFrame(Cutscene scene, int set, Camera camera)
    {
        var frame = new SceneObject("frame", scene.Object);
        frame.Add(new Canvas { IsWorldSpace = true, Order = BattleEffects.BalloonsOrder + 1 });
        frame.Add(new ViewFrame { Camera = camera });
        frame.Position = camera.Object.Position;
        AddStripe(frame, TextAnchor.UpperCenter, StripeHeight);
        AddStripe(frame, TextAnchor.LowerCenter, -StripeHeight);

        var title = frame.AddBanner(
            Texts.GetUpper("Feature.set_" + set), TextAnchor.UpperCenter, TitleX, -58, size: 24, height: 42).Object.Parent;
        scene.Director.Add(
            new TLScaleTrack(title, TimelineClips.Linear((1.1, new Vector2(1, 0)), (1.35, new Vector2(1, 1.15f)), (1.5, Vector2.One))));

        var next = frame.AddBold(Texts.Get("gui.cutscene.nextStop"), TextAnchor.UpperCenter, TitleX, -47, size: 12);
        scene.Director.Add(new TLFadeTrack(next, [new(0.5, End, 1) { FadeInSeconds = 0.5 }]));
    }

    static void AddStripe(SceneObject frame, TextAnchor anchor, float y)
    {
        // one half is outside the frame
        var stripe = frame.AddRect("stripe", anchor, 0, y, StripeWidth, 2 * StripeHeight);
        stripe.Object.Add(new Image { Color = Color.Black });
    }

    /// <summary>Keeps its object as large as the view of a camera.</summary>
    sealed class ViewFrame : Component, IFrameHandler
    {
        public required Camera Camera { private get; init; }

        protected override void OnCreate() => OnFrame();

        public void OnFrame() => Object.Rect.SizeDelta = Camera.ViewBounds.Size;
    }
}
