namespace Skelmoor;

/// <summary>
/// Builds what every battle has, and lets its <see cref="BattleMode"/> create the teams. The order matters: the teams need the register,
/// and the first people need all managers.
/// </summary>
public sealed partial class GameController
{
    protected override void OnCreate()
    {
        base.OnCreate();
        FpsManager.Instance.PushHighFps(nameof(GameController));
        Instance = this;
        Clock.Scale = 1;
        BattleMode = BattleMode.Create(Settings.Mode, this);
        Dice = new Dice(Seed ?? BattleMode.GenerateSeed());

        SoundManager.Instance?.ResetBattleSounds();
        // Loads these sounds now, behind the curtain, instead of at the first blow.
        _ = SoundManager.TryGetSoundManager<SoundsBattle>();

        XRayManager.Instance.InitForBattle();
        BattleLayers.AllowCollisions();

        // A player who closes the window still gets the loot. Tools may run a battle without a game.
        Game.Instance?.BeforeLastSave += GrantLoot;

        CreateManagers();
        BattleMode.CreateTeams();
    }

    void CreateManagers()
    {
        BattleEffects = new BattleEffects();
        TutorialManager = new TutorialManager(this);
        UnitRegister = new UnitRegister();
        LootRegister = new LootRegister();
        CorpseManager = new CorpseManager(UnitRegister);
        BattleSpecialPowerManager = new BattleSpecialPowerManager(UnitRegister);
        BuffActionsManager = new BuffActionsManager(this);
        FireManager = new FireManager();
        FireZonesTracker = new FireZonesTracker();
        FreezeManager = new FreezeManager(UnitRegister);
        BillReferenceManager = new BillReferenceManager();
        AoeTemplates = new SceneObject("areas", Object).Add<AoeStorage_Templates>();
        BattleLoot = new BattleLoot(UnitRegister);
    }

    /// <summary>Creates the managers that only a battle with hiring needs. The teams must already exist.</summary>
    public void InitHiring(IReadOnlyList<CreatureType> deck)
    {
        CooldownManager = new CooldownManager(
            deck, BattleParams.Instance.StartingCooldownSkipSeconds, BattleMode.Mission?.CooldownMultiplier ?? 1);
        NoiseManager = new NoiseManager(UnitRegister);
        PushManager = new PushManager(UnitRegister);
        PoisonManager = new PoisonManager(UnitRegister);
        MoraleV2Manager = new MoraleV2Manager(UnitRegister);
        VictoryLootPresenter = new VictoryLootPresenter(this);
        HireDesk = new HireDesk(LeftTeam, CooldownManager);
        HasHiring = true;
    }

    public static bool IsBanditsTruckMission() => Settings.MissionOrNull is { HasBanditTruck: true };

    /// <summary>Creates the player's team with the bus as its base.</summary>
    public void InitHumanBus()
    {
        var bus = new SceneObject("bus", Object) { Position = new Vector3(BusBehaviour.BusCenterX, 0, RoadMiddleZ) }.Add<BattleBus>();
        bus.CarSlowsFinished += BusCarSlowsFinished;

        var water = InitPlayerTeam(bus.Spawner, bus.BusBehaviour, bus);

        // A base is a unit like any other, so it needs options too. It is already in its place, and has no level.
        var options = new Spawner.Options(CreatureType.h_base, x: 0, z: 0, level: 0);
        bus.BusBehaviour.Init(new Spawner.SpawnInfo { Spawner = bus.Spawner, Options = options });
        bus.ShowWithBill(water);
    }

    /// <summary>
    /// Creates the left team, whose people are hired with water and get off this car. If its base falls, the battle is lost.
    /// </summary>
    WaterManager InitPlayerTeam(HumanSpawner spawner, CommonBaseBehaviour carBase, CommonCar car)
    {
        var water = new WaterManager(BattleParams.Instance.WaterGainSpeedPer10Seconds / 10f);
        water.SetActive(true);
        LeftTeam = new TeamContent(UnitTeam.Left, spawner, carBase, water, car);

        spawner.InitHumanSpawner(new HumanSpawner.HumanSpawnerInitOptions
        {
            Team = UnitTeam.Left,
            Car = car,
            WaterManager = water,
            UnitUpgradesProvider = Settings.PlayerUpgrades,
        });

        EndWhenBaseFalls(carBase, UnitTeam.Left);
        return water;
    }

    /// <summary>Creates the right team with a barricade as its base. The mode decides what happens when the barricade falls.</summary>
    public BarricadeBehaviour CreateBarricade()
    {
        var barricade = new SceneObject("barricade", Object) { Position = BarricadePosition }.Add<BarricadeBehaviour>();
        RightTeam = new TeamContent(UnitTeam.Right, barricade.ZombieSpawner, barricade);

        barricade.ZombieSpawner.InitZombieSpawner(new ZombieSpawner.ZombieSpawnerInitOptions
        {
            Team = UnitTeam.Right,
            BaseTransform = barricade.Object,
            UnitUpgradesProvider = CreatureUpgradesProvider.Zombie,
        });

        return barricade;
    }

    /// <summary>Creates the enemy's team with the bandits' truck as its base. If the truck is destroyed, the battle is won.</summary>
    /// <param name="team">always the right side so far</param>
    public void InitBanditsTruck(UnitTeam team)
    {
        var truck = new SceneObject("bandit truck", Object) { Position = BanditTruckController.Position }.Add<BanditTruckController>();
        RightTeam = new TeamContent(team, truck.Spawner, truck.Behaviour);
        truck.Spawner.InitBanditSpawner(team, truck);

        var options = new Spawner.Options(CreatureType.z_base, x: 0, z: 0, level: 0);
        var info = new Spawner.SpawnInfo { Spawner = truck.Spawner, Options = options };
        truck.Behaviour.InitTruck(info, (int)Settings.Mission.HP);
        EndWhenBaseFalls(truck.Behaviour, team);
    }

    /// <summary>Creates the neutral side.</summary>
    public void InitNeutralSpawner() =>
        NeutralTeam = CreateTeamWithoutBase("NeutralSpawner", UnitTeam.Neutral, CreatureUpgradesProvider.Zombie);

    /// <summary>Creates the right team without a base, for an event, or for a mission in which a boss blocks the road.</summary>
    public void InitNoBarricadeEventZombieSpawner() =>
        RightTeam = CreateTeamWithoutBase("ZombieSpawner", UnitTeam.Right, CreatureUpgradesProvider.Zombie);

    /// <summary>Creates a team without a base. The caller adds it to the battle.</summary>
    public TeamContent CreateZombieSpawner(UnitTeam team, CreatureUpgradesProvider provider) =>
        CreateTeamWithoutBase(team + "TeamSpawner", team, provider);

    TeamContent CreateTeamWithoutBase(string name, UnitTeam team, CreatureUpgradesProvider provider)
    {
        var spawner = new SceneObject(name, ManagersParent).Add<ZombieSpawner>();
        spawner.InitZombieSpawner(new ZombieSpawner.ZombieSpawnerInitOptions { Team = team, UnitUpgradesProvider = provider });
        return new TeamContent(team, spawner);
    }

    /// <summary>Starts the battle. Called in the first fixed step, so that the length of the first frame doesn't matter.</summary>
    void BeginBattle()
    {
        battleStartTime = Clock.Fixed;
        BattleMode.Begin();
    }

    protected override void OnDestroy()
    {
        Game.Instance?.BeforeLastSave -= GrantLoot;
        Clock.Scale = 1;

        // The player may have left this battle from a pause, which silences its sounds.
        SoundManager.Instance?.ResetBattleSounds();
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsBattle);

        BattleMode?.Dispose();
        CutsceneManager?.Dispose();
        TutorialManager.Dispose();
        NoiseManager?.Dispose();
        MoraleV2Manager?.Dispose();
        PoisonManager?.Dispose();
        BuffActionsManager.Dispose();
        CorpseManager.Dispose();
        BattleLoot.Dispose();

        foreach (var team in PlayableTeams)
        {
            team.WaterManagerOrNull?.Dispose();
            team.BattleSynergyManager.Dispose();
        }

        // The next battle may already have begun.
        if (Instance == this)
            Instance = null!;

        FpsManager.Instance.PopFps(nameof(GameController));
    }
}
