using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The Halloween event: the units in front of the minivan fight all zombies of a wave at once. The player also collects pumpkins, up to a
/// daily limit.
/// </summary>
public sealed class HalloweenEventController : WaveEventController
{
    const int MinZombieX = 82, MaxZombieX = 260;
    const int WaterPerDrop = 25;
    const float SecondsBetweenPumpkins = 0.1f;

    readonly List<ExplodingPumpkin> roadPumpkins = [];
    HalloweenEventCounter pumpkinCounter = null!;
    MinivanBehaviour minivan = null!;

    /// <summary>Null without a window.</summary>
    HalloweenBackgroundRandomizer? scenery;

    /// <summary>How many pumpkins are in this wave, on the road and on zombies. They all have to fit into the daily limit.</summary>
    int pumpkinsOnScene;

    public override GameController.Mode Id => GameController.Mode.Halloween;
    public override Color? OverlayColor => Color.FromHex("69a092");
    public override AudioPlayer.MusicTrack? Music => AudioPlayer.MusicTrack.HalloweenPause;

    /// <summary>Empty, because units are placed on the grid instead of hired with cards.</summary>
    public override IReadOnlyList<CreatureType> Deck => [];

    public override bool CountsDownToFinalWave => false;
    public override bool ReturnsFromRoadEnd => true;

    /// <summary>The interface for placing units. Null before <see cref="Begin"/>.</summary>
    public PlacementOverlayMenu Overlay { get; private set; } = null!;

    static HalloweenReader Config => WeeklyEventManager.Instance.Config.Halloween;

    HalloweenReader.HalloweenWave Wave => Config.GetWave(Waves.CurrentWave);

    public override bool IsBuffAvailable(BuffManager.Type type) => type != BuffManager.Type.EnergyDrink;

    public override bool MustWalk(ZombieBehaviour zombie) => true;

    protected override IReadOnlyList<CommonEventCounter> CreateEventCounters()
    {
        pumpkinCounter = new HalloweenEventCounter();
        return [pumpkinCounter, new KillEventCounter()];
    }

    protected override void InitLeftTeam() => minivan = Battle.InitMinivan(Config.MinivanHealth, Config.MinivanShield);

    protected override void Init(TeamContent team)
    {
        team.WaterManager.Water.Resource = Config.StartingWater;
        team.WaterManager.Rage.Resource = Config.StartingRage;
        Battle.UnitRegister.UnitDied += DropWater;
    }

    public override void BuildStage(BattleStage stage)
    {
        stage.Background.InitEvent("halloween", "halloween_foreground");
        stage.Background.AddLandscape("halloween");
        scenery = new HalloweenBackgroundRandomizer(stage);
    }

    public override void Begin()
    {
        Overlay = PlacementOverlayMenu.Add(Battle);

        var parameters = new WaveGameplayParameters(
            Columns: 3, Rows: 3, MinUnitX: -156, MaxUnitX: 12, AdditionalDelayBeforeFade: 2.5f);
        Waves = new WaveGameplayController(Battle, parameters);
        Waves.WaveStarted += OnWaveStarted;
        Waves.WaveEnded += OnWaveEnded;
        Waves.NewWaveSetup += OnNewWaveSetup;
        Waves.Init(Overlay, SpawnZombies, IsWaveOver, Team);
        SetUpWave();
    }

    bool IsWaveOver(WaveGameplayController.CheckWaveEndReason checkReason) =>
        !Battle.WillAnyUnitRise(UnitTeam.Left) && (Waves.AreAllDead(UnitTeam.Right) || IsNoFighterLeft());

    /// <summary>Whether the player has neither people nor turrets left, which also fight.</summary>
    bool IsNoFighterLeft() =>
        Waves.AreAllDead(UnitTeam.Left) && !Team.TeamUnits.Any(it => it.CreatureType == CreatureType.item_turret);

    void SetUpWave()
    {
        pumpkinsOnScene = 0;
        scenery?.Randomize(Waves.CurrentWave);

        int pumpkinCount = ReservePumpkins(Wave.PumpkinsOnRoad.Min, maxExclusive: Wave.PumpkinsOnRoad.Max + 1);
        for (int i = 0; i < pumpkinCount; i++)
        {
            var position = GetRandomPosition();
            var pumpkin = ExplodingPumpkin.Create(Battle.Object, new Vector3(position.X, 0, position.Y));
            pumpkin.Exploded += OnPumpkinExploded;
            roadPumpkins.Add(pumpkin);
        }

        Overlay.UpdateTexts(GetText("prepare", Waves.CurrentWave + 1), GetText("prepareDescription", Wave.Water));
    }

    static string GetText(string key, int number) => Texts.Format("weeklyevent.halloween." + key, number);

    /// <summary>Picks a random number of pumpkins for this wave, but no more than the daily limit allows. Returns the number.</summary>
    int ReservePumpkins(int min, int maxExclusive)
    {
        int wanted = maxExclusive > min ? Battle.Dice.Next(min, maxExclusive) : min;
        int allowed = Math.Max(0, pumpkinCounter.PumpkinsLeft - pumpkinsOnScene);
        int count = Math.Min(wanted, allowed);
        pumpkinsOnScene += count;
        return count;
    }

    Vector2 GetRandomPosition() => new(Battle.Dice.Next(MinZombieX, MaxZombieX), ZombieSpawner.GetConstRandomZ());

    void SpawnZombies()
    {
        foreach (var card in Spawner.ParseDeckFromString(Wave.Wave).Where(it => it.Type == DeckItem.ItemType.Creature))
            Spawn(card.CreatureType, card.Level);

        // In the configuration, the maximum is exclusive for zombies, but inclusive for the road.
        int pumpkinZombieCount = ReservePumpkins(Wave.PumpkinZombies.Min, maxExclusive: Wave.PumpkinZombies.Max);
        for (int i = 0; i < pumpkinZombieCount; i++)
            Spawn(Battle.Dice.Percent() < 50 ? CreatureType.z_pumpkinNaked : CreatureType.z_pumpkinNakedRun, level: 0);
    }

    void Spawn(CreatureType type, int level)
    {
        var position = GetRandomPosition();
        Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(type, position.X, position.Y, level));
    }

    void DropWater(ICommonBehaviour unit)
    {
        bool hasRisen = unit.SpawnInfo.Options.ResurrectCounter > 0;
        if (!UnitsManager.IsZombie(unit.CreatureType) || hasRisen)
            return;

        if (Battle.Dice.Range(0, 1) < Config.WaterChance)
            Waves.SpawnWater(unit.XYZ, WaterPerDrop);
    }

    void OnPumpkinExploded(ExplodingPumpkin pumpkin)
    {
        roadPumpkins.Remove(pumpkin);
        pumpkinCounter.AddPumpkin();
    }

    void OnWaveStarted()
    {
        roadPumpkins.ForEach(it => it.SetExplodable(true));
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PVPStartGong());

        if (scenery == null)
            return;

        scenery.SpawnBats();
        WarningMessageManager.ShowMessage(GetText("wave", Waves.CurrentWave + 1), showTime: 1);
        AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.HalloweenBattle);
    }

    void OnWaveEnded()
    {
        // After a won wave, the people walk ahead of the van.
        minivan.NeedsToFollowUnits = Waves.AreAllDead(UnitTeam.Right);
        minivan.MoveForward();
        WaveGameplayController.TurnFromBusWay(Team, lookRight: true);
        Battle.RunRoutineOnSceneObject(CoBurstPumpkins(), Segment.FixedStep);
        Waves.AddResourceWithAnimation(WaterManager.Resource.Water, Wave.Water);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.DoLoot());

        // takes as long as the drive of the van
        Waves.ScrollTo(250, minivan.Minivan.Speed);

        if (scenery != null)
            WarningMessageManager.ShowMessage(GetText("waveBonus", Wave.Water), showTime: 1.5f);
    }

    IEnumerator<float> CoBurstPumpkins()
    {
        foreach (var pumpkin in roadPumpkins.ToArray())
        {
            pumpkin.Explode();
            yield return Timing.WaitForSeconds(SecondsBetweenPumpkins);
        }
    }

    void OnNewWaveSetup()
    {
        // Left over if a developer skips the wave.
        roadPumpkins.ForEach(it => it.Object.Destroy());
        roadPumpkins.Clear();
        SetUpWave();
        minivan.MoveFromBack(Waves.Parameters.UnitStepDuration);
        Waves.MoveScroller(from: -Waves.MaxScroll, to: 0, Waves.Parameters.UnitStepDuration);

        if (scenery != null)
            AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.HalloweenPause, new(Duration: 1, VolumeStart: 0, VolumeEnd: 1));
    }
}
