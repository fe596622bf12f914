using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Spawns zombies: some are on the road from the start, some walk in from the right, some rise from below.</summary>
public class ZombieSpawner : Spawner
{
    public sealed class ZombieSpawnerInitOptions : InitOptions
    {
        /// <summary>What the zombies defend; null for zombies that only pass through.</summary>
        public SceneObject? BaseTransform { get; init; }
    }

    public const float OffsetFromZombieBarricade = 30;

    /// <summary>Where waves come in: this far behind their base, or at this X if they have none.</summary>
    const float EntryDistanceBehindBase = 249, EntryXWithoutBase = 490;
    const float FireLineOffset = 10;
    const float RoadMinX = -191;

    SceneObject? ownBase;
    bool isStartWaveCancelled;

    /// <summary>Whether the waves have begun. Stays true when they are over.</summary>
    public bool IsSpawning { get; private set; }

    /// <summary>Place along the road where waves come in.</summary>
    public float StartX { get; private set; }

    /// <summary>When the waves began, in fixed time.</summary>
    public double StartTime { get; private set; }

    /// <summary>X of the line just in front of the zombies' base, where the player's shooters stop.</summary>
    public override float XPosUnderShooterFire
    {
        get
        {
            if (ownBase != null)
                return ownBase.WorldPosition.X + FireLineOffset * TeamToDir(Team);

            // Without a base the line is infinitely far behind the side.
            return Team switch
            {
                UnitTeam.Left => float.MinValue,
                UnitTeam.Right => float.MaxValue,
                _ => 0,
            };
        }
    }

    static Dice Dice => GameController.Instance.Dice;

    public void InitZombieSpawner(ZombieSpawnerInitOptions options)
    {
        Init(options);
        ownBase = options.BaseTransform;
        StartX = ownBase == null ? EntryXWithoutBase : ownBase.WorldPosition.X + EntryDistanceBehindBase;
    }

    /// <summary>Skips the zombies that are on the road from the start. Call it before <see cref="BeginSpawn(MissionInfo)"/>.</summary>
    public void CancelStartWave() => isStartWaveCancelled = true;

    public void BeginSpawn(MissionInfo mission) => BeginSpawn(
        mission.ZombieStartWave, mission.SpawnUnderTheRoad, mission.ZombieMainWave, mission.ZombieFinalWave, mission.MissionTimeSeconds);

    /// <summary>Starts these waves, which are in text format. Only the first call counts.</summary>
    public void BeginSpawn(string startWave, string spawnUnderRoad, string mainWave, string finalWave, int missionTimeSeconds)
    {
        if (IsSpawning)
            return;

        IsSpawning = true;
        StartTime = Clock.Fixed;

        // Developers can replace all waves with a group to test.
        string testGroup = BattleParams.Instance.ZombieStartGroup;
        if (testGroup != "")
        {
            InitWaves(testGroup, NoMissionTime, final: "");
        }
        else
        {
            InitWaves(mainWave, missionTimeSeconds, finalWave);
            if (!isStartWaveCancelled)
                SpawnStartWave(startWave);
        }

        if (spawnUnderRoad != "")
            Object.Add<SkeletonSpawner>().Init(spawnUnderRoad);

        State = SpawnerState.Starting;
        this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    void SpawnStartWave(string startWave)
    {
        foreach (var card in ParseDeckFromString(startWave))
        {
            var position = GetRandomPosForStartWave(card.CreatureType, GetConstRandomZ());
            RequestSpawn(new Options(card.CreatureType, position.X, position.Y, card.Level) { FromStartWave = true });
        }
    }

    public static Vector2 GetRandomPosForStartWave(CreatureType type, float defaultZ)
    {
        var startArea = UnitsManager.GetTraits(type).StartArea;
        float x = startArea.MinX;
        if (startArea.IsAtBarricade)
            x = RoadMaxX;
        else if (startArea.MinX < startArea.MaxX)
            x = Dice.Range(startArea.MinX, startArea.MaxX);

        return new Vector2(x, startArea.Z ?? defaultZ);
    }

    /// <summary>Adds stray zombies to the road at random, in addition to the mission's waves.</summary>
    public void SpawnRandomZombies()
    {
        var mission = GameController.Settings.Mission;
        // A mission whose boss always hits the bus has no strays.
        if (mission.IsMissionWithGuaranteedBusDamage)
            return;

        foreach (var stray in StrayZombie.ParseAll(BattleParams.Instance.RandomSpawnZombies))
        {
            // If the player is too early in the game for this zombie, the ones after it in the list stay away too.
            if (mission.SetId < UnitsManager.GetTraits(stray.Type).FirstStraySet)
                return;
            if (stray.Chance <= Dice.Percent())
                continue;

            // The position is in percent of the road between the bus and the barricade.
            float x = BusBehaviour.BusRight + stray.X / 100f * MathF.Abs(BarricadeX - BusBehaviour.BusRight);
            SpawnUnit(new Options(stray.Type, x, stray.Z / 100f * GameController.RoadMaxZ, Options.UnsetLevel));
        }
    }

    protected override void AutoSpawn(Options options)
    {
        options.X = StartX;
        options.Z = GetConstRandomZ();
        RequestSpawn(options);
    }

    public virtual void RequestSpawn(Options options) => SpawnUnit(options);

    /// <summary>Spawns one more unit, for developers.</summary>
    public void SpawnOneUnit(CreatureType type, int level) => AutoSpawn(new Options(type, x: 0, z: 0, level));

    /// <summary>Makes a creature climb out of the ground somewhere in front of the barricade, unless the spawner is stopped.</summary>
    public void SpawnFromRoad(DeckItem card)
    {
        if (IsStopped)
            return;

        float center = (BarricadeX + BusBehaviour.BusRight) * 0.5f;
        SpawnUnitOnRoad(card.CreatureType, Dice.Range(center, RoadMaxX), GetConstRandomZ(), card.Level);
    }

    /// <summary>Makes a creature climb out of the ground here, or at the nearest place on the road.</summary>
    public void SpawnUnitOnRoad(CreatureType type, float x, float z, int level) =>
        RequestSpawn(new Options(type, ClampRoadX(x), ClampRoadZ(z), level)
        {
            // Makes the unit climb out of the ground, as from a corpse. The type of the corpse is only a placeholder.
            ResurrectFrom = new CorpseManager.ResurrectFromInfo(new SkinnedCreature(CreatureType.z_base, Skin: 0)),
        });

    /// <summary>X of the right side's base, or of where it would normally be.</summary>
    static float BarricadeX => GameController.Instance.RightTeam.Base?.XZ.X ?? GameController.DefaultBarricadePositionX;
    static float RoadMaxX => BarricadeX - OffsetFromZombieBarricade;

    public static float ClampRoadX(float x)
    {
        // Without a barricade the road has no right end.
        if (GameController.Instance.RightTeam.Base != null)
            x = Math.Min(x, RoadMaxX);

        return Math.Max(RoadMinX, x);
    }

    public static float ClampRoadZ(float z) => Math.Clamp(z, GameController.RoadMinZ, GameController.RoadMaxZ);

    public static Vector3 ClampToRoadXZ(float x, float z) => new(ClampRoadX(x), 0, ClampRoadZ(z));

    /// <summary>Returns a random depth on the road. Only the range is constant.</summary>
    public static float GetConstRandomZ() => Dice.Range(GameController.RoadMinZ, GameController.RoadMaxZ);
}
