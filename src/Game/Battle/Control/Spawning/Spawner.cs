namespace Skelmoor;

/// <summary>
/// Brings all units of one side onto the road. The other parts of this class are what it is asked for, which side a unit is on, and
/// the waves that it plays.
/// </summary>
public abstract partial class Spawner : Component
{
    public enum SpawnerState { Stopped, Starting, Active }

    /// <summary>How a spawner begins.</summary>
    public class InitOptions
    {
        public required UnitTeam Team { get; init; }
        public required CreatureUpgradesProvider UnitUpgradesProvider { get; init; }
    }

    /// <summary>A unit stands on the road and is ready.</summary>
    public event Action<CommonUnitBehaviour> UnitSpawned = delegate { };

    public SpawnerState State { get; protected set; }
    public bool IsStopped => State == SpawnerState.Stopped;
    public UnitTeam Team { get; private set; }

    /// <summary>Knows the level and skin of each kind.</summary>
    public CreatureUpgradesProvider UnitUpgradesProvider { get; private set; } = CreatureUpgradesProvider.Zero;

    /// <summary>Along the road: the line before its own base behind which units aren't shot at.</summary>
    public abstract float XPosUnderShooterFire { get; }

    protected void Init(InitOptions options)
    {
        Team = options.Team;
        UnitUpgradesProvider = options.UnitUpgradesProvider;
    }

    public virtual void Restart() => State = SpawnerState.Starting;

    public virtual void Stop() => State = SpawnerState.Stopped;

    /// <param name="options">comes back with level, skin and direction</param>
    /// <returns>none if the unit has no picture</returns>
    public CommonUnitBehaviour? SpawnUnit(Options options)
    {
        if (GoesNeutral(options))
            return GameController.Instance.NeutralTeam!.Spawner.SpawnUnit(options);
        if (options.Level == Options.UnsetLevel)
            options.Level = UnitUpgradesProvider.GetLevel(options.RealType);
        if (options.Level > BattleParams.Instance.MaxZombieLevel)
            throw new InvalidOperationException($"Level of {options.RealType} is larger than {BattleParams.Instance.MaxZombieLevel}");
        options.Skin = GetUnitSkinCheckOverride(options.VisualType, options.Skin);
        if (options.Skin == UnitSkinsManager.DefaultSkinId && BattleEffects.IsShown)
            options.Look ??= DrawLook(options.VisualType);
        var place = new SceneObject(options.VisualType.ToString(), GameController.Instance.Object)
        {
            Position = new Vector3(options.X, 0, options.Z),
        };
        SetLayerByTeam(Team, place);
        var body = place.Add<BattleUnit>();
        if (!body.Init(options, this))
        {
            place.Destroy();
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
            OnSpawnCost = new CreatureCost(cost.Resource, cost.Amount),
        };
        var behaviour = place.Add((CommonUnitBehaviour)UnitBehaviours.Make(options));
        behaviour.SpawnerInitialization(info);
        body.BehaviourAdded();
        UnitSpawned(behaviour);
        return behaviour;
    }

    /// <summary>
    /// Who comes in crowds, or is hired again and again, has several looks, which differ in nothing else. This is one that few wear now.
    /// </summary>
    static int DrawLook(CreatureType type)
    {
        List<int> looks = [UnitSkinsManager.DefaultSkinId];
        for (int next = UnitSkinsManager.MaxSkinId + 1; Figures.TryGet(new SkinnedCreature(type, next).ToString(), out _); next++)
            looks.Add(next);
        if (looks.Count == 1)
            return looks[0];
        var worn = GameController.Instance.UnitRegister.Units.OfType<CommonUnitBehaviour>()
            .Where(it => it.VisualType == type).ToLookup(static it => it.SpawnInfo.Options.Look);
        return looks.OrderBy(look => worn[look].Count()).ThenBy(static _ => Luck.Shared.Next()).First();
    }

    /// <summary>Something that isn't walked but dropped or thrown.</summary>
    /// <param name="parent">who throws it, if anybody</param>
    /// <returns>none if there is no such thing</returns>
    public SceneObject? SpawnAction(CreatureType unitId, Vector3 position, CommonUnitBehaviour? parent = null, Options? options = null)
    {
        options ??= new Options(unitId, 0, 0, Options.UnsetLevel);
        int direction = parent?.MoveDirectionX ?? options.SpawnLookDirectionX;
        options.SpawnLookDirectionX = direction != 0 ? direction : TeamToDir(Team);
        var info = new SpawnInfo { Options = options, Spawner = this, SpawnedByUnit = parent?.CreatureType ?? CreatureType.None };
        return BattleItems.Make(unitId, position, info);
    }

    /// <summary>The figure of a unit that has been on the road.</summary>
    public Figure? LoadFigure(Options of) => LoadUnitDataItem(of.VisualType, of.Look is > 0 and var look ? look : of.Skin);

    /// <summary>The figure of a unit in a skin; -1 is the one that it wears.</summary>
    public Figure? LoadUnitDataItem(CreatureType visualUnitId, int overrideSkin = Options.UnsetSkin)
    {
        int skin = GetUnitSkinCheckOverride(visualUnitId, overrideSkin);
        if (Figures.TryGet(new SkinnedCreature(visualUnitId, skin).ToString(), out var figure))
            return figure;
        return Figures.TryGet(visualUnitId.ToString(), out figure) ? figure : null;
    }

    public int GetUnitSkinCheckOverride(CreatureType visualUnitId, int overrideSkin) =>
        overrideSkin == Options.UnsetSkin ? UnitUpgradesProvider.GetSkin(UnitsManager.GetRealType(visualUnitId)) : overrideSkin;
}
