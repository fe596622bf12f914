namespace Skelmoor;

/// <summary>Builds a battle. The order matters: the sides need the register, the first people all managers.</summary>
public sealed partial class GameController
{
    protected override void OnCreate()
    {
        base.OnCreate();
        FpsManager.Instance.PushHighFps(nameof(GameController));
        Instance = this;
        Clock.Scale = 1;
        Dice = new Dice(Seed ?? Random.Shared.Next());
        SoundManager.Instance?.ResetBattleSounds();
        // Read now, behind the curtain, and not at the first blow.
        _ = SoundManager.TryGetSoundManager<SoundsBattle>();
        XRayManager.Instance.InitForBattle();
        BattleLayers.LetMeet();
        MakeManagers();
        switch (Settings.Mode)
        {
            case Mode.Campaign:
                MakeCampaign();
                break;
            default:
                throw new InvalidOperationException("Unexpected game mode. " + Settings.Mode);
        }
    }

    void MakeManagers()
    {
        BattleEffects = new BattleEffects();
        UnitRegister = new UnitRegister();
        LootRegister = new LootRegister();
        CorpseManager = new CorpseManager(UnitRegister);
        BattleSpecialPowerManager = new BattleSpecialPowerManager(UnitRegister);
        FireManager = new FireManager();
        FireZonesTracker = new FireZonesTracker();
        FreezeManager = new FreezeManager(UnitRegister);
        BillReferenceManager = new BillReferenceManager();
        AoeTemplates = new SceneObject("areas", Object).Add<AoeStorage_Templates>();
        BattleLoot = new BattleLoot(UnitRegister);
    }

    void MakeCampaign()
    {
        var mission = Settings.Mission!;
        CooldownManager = new CooldownManager(Settings.PlayerDeck, BattleParams.Instance.StartingCooldownSkipSeconds);
        InitCampaignTeams();
        NoiseManager = new NoiseManager(UnitRegister);
        PushManager = new PushManager(UnitRegister);
        PoisonManager = new PoisonManager(UnitRegister);
        MoraleV2Manager = new MoraleV2Manager(UnitRegister);
        VictoryLootPresenter = new VictoryLootPresenter(this);
        if (mission.IsCephalopodaMission)
            UnitRegister.UnitDied += EndWithBoss;
        if (!Settings.IsTrial)
            MissionsStorage.Instance.LastPlayedMissionId = mission.Id;
        HireDesk = new HireDesk(LeftTeam, CooldownManager);
    }

    void InitCampaignTeams()
    {
        InitHumanBus();
        if (Settings.Mission!.IsCephalopodaMission)
            InitNoBarricadeEventZombieSpawner();
        else
            CreateBarricade();
        InitNeutralSpawner();
        LeftTeam.SetDeckFromUnitUpgradesProvider(Settings.PlayerDeck);
    }

    /// <summary>The Toll waits there with a bus of its own.</summary>
    public static bool IsBanditsTruckMission() => Settings.Mission?.Id == BattleParams.Instance.BanditTruckMissionId;

    void InitHumanBus()
    {
        var bus = new SceneObject("bus", Object) { Position = new Vector3(BusBehaviour.BusCenterX, 0, RoadMiddleZ) }.Add<BattleBus>();
        bus.CarSlowsFinished += BusCarSlowsFinished;
        var water = new WaterManager(BattleParams.Instance.WaterGainSpeedPer10Seconds / 10f);
        water.SetActive(true);
        LeftTeam = new TeamContent(UnitTeam.Left, bus.Spawner, bus.BusBehaviour, water, bus);
        bus.Spawner.InitHumanSpawner(new HumanSpawner.HumanSpawnerInitOptions
        {
            Team = UnitTeam.Left,
            Car = bus,
            WaterManager = water,
            UnitUpgradesProvider = Settings.PlayerUpgrades,
        });
        bus.BusBehaviour.Init(new Spawner.SpawnInfo { Spawner = bus.Spawner, Options = new Spawner.Options(CreatureType.h_base, 0, 0, 0) });
        bus.BusBehaviour.BaseDestroyed += () => End(BattleStateEnum.RightTeamWon);
        bus.BusBehaviour.ExplosionsFinished += () => leftExplosionsFinished = true;
        BattleBus = bus;
        bus.ShowWithBill(water);
    }

    void CreateBarricade()
    {
        var barricade = new SceneObject("barricade", Object) { Position = BarricadePosition }.Add<BarricadeBehaviour>();
        RightTeam = new TeamContent(UnitTeam.Right, barricade.ZombieSpawner, barricade);
        barricade.ZombieSpawner.InitZombieSpawner(new ZombieSpawner.ZombieSpawnerInitOptions
        {
            Team = UnitTeam.Right,
            BaseTransform = barricade.Object,
            UnitUpgradesProvider = CreatureUpgradesProvider.Zombie,
        });
        barricade.InitCampaignBarricade();
        barricade.BaseDestroyed += () => End(BattleStateEnum.LeftTeamWon);
        barricade.ExplosionsFinished += () => rightExplosionsFinished = true;
    }

    void InitNeutralSpawner() => NeutralTeam = MakeSideWithoutBase("NeutralSpawner", UnitTeam.Neutral, CreatureUpgradesProvider.Zombie);

    void InitNoBarricadeEventZombieSpawner() =>
        RightTeam = MakeSideWithoutBase("ZombieSpawner", UnitTeam.Right, CreatureUpgradesProvider.Zombie);

    /// <summary>A side that has nothing but its people. It isn't one of the battle's until somebody makes it so.</summary>
    public TeamContent CreateZombieSpawner(UnitTeam team, CreatureUpgradesProvider provider) =>
        MakeSideWithoutBase(team + "TeamSpawner", team, provider);

    TeamContent MakeSideWithoutBase(string name, UnitTeam team, CreatureUpgradesProvider provider)
    {
        var spawner = new SceneObject(name, ManagersParent).Add<ZombieSpawner>();
        spawner.InitZombieSpawner(new ZombieSpawner.ZombieSpawnerInitOptions { Team = team, UnitUpgradesProvider = provider });
        return new TeamContent(team, spawner);
    }

    /// <summary>With the first fixed step, so that the first frame may be as short or long as it likes.</summary>
    void BeginBattle()
    {
        battleStartTime = Clock.Fixed;
        if (Settings.Mode == Mode.Campaign)
        {
            StartCampaignBattle();
            Events.Instance.RaiseBattleStart(Settings.Mission!.Id);
        }
    }

    /// <summary>The waves set out and the cooldowns run.</summary>
    public void StartCampaignBattle()
    {
        CooldownManager!.InitCooldowns();
        ZombieSpawner!.SpawnRandomZombies();
        ZombieSpawner.BeginSpawn(Settings.Mission!);
    }

    protected override void OnDestroy()
    {
        Clock.Scale = 1;
        // Whoever leaves from a pause would take its silence along.
        SoundManager.Instance?.ResetBattleSounds();
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsBattle);
        NoiseManager?.Dispose();
        MoraleV2Manager?.Dispose();
        PoisonManager?.Dispose();
        CorpseManager.Dispose();
        BattleLoot.Dispose();
        foreach (var team in PlayableTeams)
        {
            team.WaterManager?.Dispose();
            team.BattleSynergyManager.Dispose();
        }
        if (Instance == this)
            Instance = null!;
        FpsManager.Instance.PopFps(nameof(GameController));
    }
}
