namespace Skelmoor;

/// <summary>Spawns all units of one side.</summary>
public abstract partial class Spawner : Component
{
    /// <summary>Whether waves are coming. A spawner is Starting until the next step.</summary>
    public enum SpawnerState { Stopped, Starting, Active }

    public class InitOptions
    {
        public required UnitTeam Team { get; init; }
        public required CreatureUpgradesProvider UnitUpgradesProvider { get; init; }
    }

    /// <summary>Raised when a unit is on the road and ready.</summary>
    public event Action<CommonUnitBehaviour> UnitSpawned = delegate { };

    public SpawnerState State { get; protected set; }
    public bool IsStopped => State == SpawnerState.Stopped;
    public UnitTeam Team { get; private set; }

    public CreatureUpgradesProvider UnitUpgradesProvider { get; private set; } = CreatureUpgradesProvider.Zero;

    /// <summary>X of a line in front of the side's own base. Enemy shooters usually stop as soon as this line is in range.</summary>
    public abstract float XPosUnderShooterFire { get; }

    protected void Init(InitOptions options)
    {
        Team = options.Team;
        UnitUpgradesProvider = options.UnitUpgradesProvider;
    }

    public virtual void Restart() => State = SpawnerState.Starting;

    public virtual void Stop() => State = SpawnerState.Stopped;

    /// <summary>Adds a unit to the road.</summary>
    /// <param name="options">the spawner fills in level, skin and direction if they aren't set</param>
    /// <returns>null if the unit has no picture</returns>
    public CommonUnitBehaviour? SpawnUnit(Options options)
    {
        if (BecomesNeutral(options))
            return GameController.Instance.GetTeam(UnitTeam.Neutral).Spawner.SpawnUnit(options);

        ChooseLevelAndSkin(options);

        var container = new SceneObject(options.VisualType.ToString(), GameController.Instance.Object)
        {
            Position = new Vector3(options.X, 0, options.Z),
        };
        SetLayerByTeam(Team, container);

        var body = container.Add<BattleUnit>();
        if (!body.Init(options, this))
        {
            container.Destroy();
            return null;
        }

        if (options.SpawnLookDirectionX == 0)
            options.SpawnLookDirectionX = TeamToDir(Team);

        var cost = options.OverrideSpawnCost ?? GameController.Instance.GetTeam(Team).CostManager.GetCost(options.RealType);
        var info = new SpawnInfo
        {
            Options = options,
            Spawner = this,
            BattleUnit = body,
            // A copy, because the price may change during the battle.
            OnSpawnCost = new CreatureCost(cost.Resource, cost.Amount),
        };

        var behaviour = container.Add((CommonUnitBehaviour)UnitBehaviours.Create(options));
        behaviour.SpawnerInitialization(info);
        body.BehaviourAdded();
        UnitSpawned(behaviour);

        return behaviour;
    }

    /// <summary>Returns this skin, or the unit's current one if it is <see cref="Options.UnsetSkin"/>.</summary>
    public int GetUnitSkinCheckOverride(CreatureType visualUnitId, int overrideSkin) =>
        overrideSkin == Options.UnsetSkin ? UnitUpgradesProvider.GetSkin(UnitsManager.GetRealType(visualUnitId)) : overrideSkin;

    void ChooseLevelAndSkin(Options options)
    {
        if (options.Level == Options.UnsetLevel)
            options.Level = UnitUpgradesProvider.GetLevel(options.RealType);

        // The limit applies to people, too.
        if (options.Level > BattleParams.Instance.MaxZombieLevel)
            throw new InvalidOperationException($"Level of {options.RealType} is larger than {BattleParams.Instance.MaxZombieLevel}");

        options.Skin = GetUnitSkinCheckOverride(options.VisualType, options.Skin);
        if (options.Skin == UnitSkinsManager.DefaultSkinId && BattleEffects.IsShown)
            options.Variant ??= PickVariant(options.VisualType);
    }

    /// <summary>Picks one of the variants that the fewest living units of this kind have. Only common kinds have several.</summary>
    static int PickVariant(CreatureType type)
    {
        // Figures of variants are named like those of skins, with numbers above all skins.
        List<int> variants = [UnitSkinsManager.DefaultSkinId];
        int next = UnitSkinsManager.MaxSkinId + 1;
        while (Figures.TryGet(new SkinnedCreature(type, next).ToString(), out _))
        {
            variants.Add(next);
            next++;
        }

        if (variants.Count == 1)
            return variants[0];

        var sameKind = GameController.Instance.UnitRegister.Units.OfType<CommonUnitBehaviour>().Where(it => it.VisualType == type);
        var unitsByVariant = sameKind.ToLookup(it => it.SpawnInfo.Options.Variant);
        return variants.OrderBy(variant => unitsByVariant[variant].Count()).ThenBy(_ => GameRandom.Shared.Next()).First();
    }

    /// <summary>Drops or throws something onto the road.</summary>
    /// <param name="parent">the unit that throws it, if any</param>
    /// <returns>null if the item doesn't exist</returns>
    public SceneObject? SpawnAction(CreatureType unitId, Vector3 position, CommonUnitBehaviour? parent = null, Options? options = null)
    {
        options ??= new Options(unitId, x: 0, z: 0, Options.UnsetLevel);
        int direction = parent?.MoveDirectionX ?? options.SpawnLookDirectionX;
        options.SpawnLookDirectionX = direction != 0 ? direction : TeamToDir(Team);

        var info = new SpawnInfo { Options = options, Spawner = this, SpawnedByUnit = parent?.CreatureType ?? CreatureType.None };
        return BattleItems.Create(unitId, position, info);
    }

    public Figure? LoadFigure(Options options)
    {
        // Variant 0 is the skin itself.
        int variant = options.Variant ?? 0;
        return LoadUnitDataItem(options.VisualType, variant > 0 ? variant : options.Skin);
    }

    /// <summary>
    /// Returns the unit's figure in this skin, or else its default one; null if it has none. -1 selects the unit's current skin.
    /// </summary>
    public Figure? LoadUnitDataItem(CreatureType visualUnitId, int overrideSkin = Options.UnsetSkin)
    {
        int skin = GetUnitSkinCheckOverride(visualUnitId, overrideSkin);
        if (Figures.TryGet(new SkinnedCreature(visualUnitId, skin).ToString(), out var figure))
            return figure;

        return Figures.TryGet(visualUnitId.ToString(), out figure) ? figure : null;
    }
}
