namespace Skelmoor;

/// <summary>Manages the corpses on the road. Most of them rise after a while, often for the enemy.</summary>
public sealed partial class CorpseManager : IDisposable
{
    /// <summary>The corpse that a unit rose from.</summary>
    public sealed record ResurrectFromInfo(SkinnedCreature SkinnedCreature)
    {
        /// <summary>Name of the kind and its skin. Some have their own clip for rising.</summary>
        public string UnitKey => SkinnedCreature.ToString();

        /// <summary>Name of the kind without its skin.</summary>
        public string BaseUnitKey => SkinnedCreature.CreatureType.ToString();
    }

    /// <summary>Selects the default lifetime for the dead kind.</summary>
    const float UnsetLifeTime = -1;

    readonly UnitRegister unitRegister;
    readonly List<FxCreatureCorpse> corpses = [];
    SceneObject? corpsesHolder;

    public CorpseManager(UnitRegister unitRegister)
    {
        this.unitRegister = unitRegister;
        unitRegister.UnitDied += OnUnitDied;
    }

    public void Dispose() => unitRegister.UnitDied -= OnUnitDied;

    /// <summary>All bodies on the road, in the order in which they fell.</summary>
    public IReadOnlyList<FxCreatureCorpse> Corpses => corpses;
    public bool HasCorpses => corpses.Count > 0;

    public SceneObject GetCorpsesHolder() => corpsesHolder ??= new SceneObject("Corpses");

    void OnUnitDied(ICommonBehaviour unit)
    {
        if (unit is CommonUnitBehaviour deadUnit && !deadUnit.Disintegrated)
            SpawnCorpse(deadUnit);
    }

    /// <summary>Whether this kind always falls the same way, wherever the blow came from.</summary>
    public static bool UnitIgnoresFatalDamageDirection(CreatureType type) => UnitsManager.GetTraits(type).FallsForward;

    /// <returns>1 or -1: where the body faces</returns>
    public static float GetCorpseSpriteScaleX(CreatureType type, int moveDirectionX, int fatalDirectionX) =>
        UnitIgnoresFatalDamageDirection(type) ? moveDirectionX : -fatalDirectionX;

    public FxCreatureCorpse SpawnCorpse(CommonUnitBehaviour unit)
    {
        float scaleX = GetCorpseSpriteScaleX(unit.VisualType, unit.MoveDirectionX, unit.FatalDamageDirectionX);
        return SpawnCorpse(unit.SpawnInfo, unit.XYZ, scaleX, UnsetLifeTime, unit.Randomizer.CurrentBonus);
    }

    /// <param name="corpseScaleX">1 or -1: where the body faces</param>
    /// <param name="corpseLifeTime">in seconds; negative for the default</param>
    /// <param name="diedUnitBonus">kept by the unit that rises if it stays on the same side, except Rage</param>
    /// <param name="spawnVisualType">the kind that rises if none is configured</param>
    public FxCreatureCorpse SpawnCorpse(Spawner.SpawnInfo spawnInfo, Vector3 corpsePosition, float corpseScaleX, float corpseLifeTime,
        UnitRandomizer.Bonus diedUnitBonus, CreatureType spawnVisualType = CreatureType.None)
    {
        var oldOptions = spawnInfo.Options;
        var configuredInfo = GetResurrectingInfo(oldOptions.VisualType, GetUpgradesProvider(spawnInfo));
        bool wouldRiseAsZombie = configuredInfo != null && UnitsManager.IsZombie(configuredInfo.ResurrectTo);
        bool isDenied = wouldRiseAsZombie && IsZombieResurrectionLocked(spawnInfo.Spawner.Team);

        var resurrectInfo = isDenied ? null : configuredInfo;
        var risenType = resurrectInfo != null ? GetRespawnVisualType(spawnInfo, resurrectInfo) : spawnVisualType;
        bool staysInFaction = resurrectInfo != null && WillUnitResurrectToSameFaction(spawnInfo, resurrectInfo);
        float lifeTime = corpseLifeTime < 0 ? GetLifeTime(oldOptions.VisualType, risenType, resurrectInfo) : corpseLifeTime;

        var corpse = CreateCorpse(spawnInfo.BattleUnit, corpsePosition, corpseScaleX);
        corpses.Add(corpse);

        bool keepsBonus = staysInFaction && diedUnitBonus != UnitRandomizer.Bonus.Rage;
        corpse.RisenBonus = keepsBonus ? diedUnitBonus : UnitRandomizer.Bonus.None;
        corpse.CorpseLifeTimeEnded += OnCorpseLifeTimeEnded;
        corpse.Init(spawnInfo, lifeTime, staysInFaction, risenType);

        if (isDenied)
            ZombieResurrectionDenied(zombieResurrectionLockers[corpse.OldTeam], corpse);

        return corpse;
    }

    FxCreatureCorpse CreateCorpse(BattleUnit? body, Vector3 position, float scaleX)
    {
        string name = body.Exists() ? "Corpse " + body.Object.Name : "Cutscene unit corpse";
        var corpse = new SceneObject(name, GetCorpsesHolder()) { Position = position }.Add<FxCreatureCorpse>();
        corpse.Scale = new Vector2(scaleX, 1);

        if (body.Exists())
            corpse.SpriteBlendColor = body.ColorController.GetMainColor();

        return corpse;
    }

    static float GetLifeTime(CreatureType diedType, CreatureType risenType, ResurrectInfo? resurrectInfo)
    {
        if (resurrectInfo == null)
            return GetRandomCorpseLifeTime(resurrectInfo: null);

        bool staysHuman = UnitsManager.IsAnyHumanPersonOrItem(diedType) && UnitsManager.IsSameFaction(diedType, risenType);
        return staysHuman && GameController.Instance.BattleMode.RisesImmediately ? MinLifeTime : GetRandomCorpseLifeTime(resurrectInfo);
    }

    void OnCorpseLifeTimeEnded(FxCreatureCorpse corpse)
    {
        if (!corpses.Remove(corpse))
            throw new InvalidOperationException("Corpse not found " + corpse.Object.Name);

        if (corpse.SpawnVisualType == CreatureType.None || IsInsideBus(corpse))
        {
            corpse.Hide(fade: true);
            return;
        }

        Resurrect(corpse);
        SpawnDecal(Decal.Death, corpse.SpawnInfo, corpse.Middle, corpse.DirectionX);
        corpse.DestroyNow();
    }

    /// <summary>Whether the unit that rises from the corpse would be inside the bus.</summary>
    static bool IsInsideBus(FxCreatureCorpse corpse)
    {
        if (GameController.Instance.LeftTeam.BattleBus is not { } bus)
            return false;

        var type = corpse.SpawnVisualType;
        var template = UnitsManager.Instance.GetCreature(UnitsManager.GetRealType(type))
            ?? throw new InvalidOperationException("Not found template for: " + type);
        var position = corpse.Object.WorldPosition;
        return bus.IsInsideBus(position.X - template.SpawnShift * corpse.HeadDirectionX, position.Z);
    }

    static void Resurrect(FxCreatureCorpse corpse)
    {
        var oldOptions = corpse.SpawnInfo.Options;
        var position = corpse.Object.WorldPosition;
        var team = GameController.Instance.GetTeam(Spawner.GetSpawnTeamForUnit(corpse.SpawnVisualType, corpse.OldTeam));
        var risenUnit = team.Spawner.SpawnUnit(new Spawner.Options(corpse.SpawnVisualType, position.X, position.Z, oldOptions.Level)
        {
            OverrideColor = corpse.SpriteBlendColor,
            ResurrectFrom = new ResurrectFromInfo(new SkinnedCreature(oldOptions.RealType, oldOptions.Skin)),
            SpawnLookDirectionX = corpse.HeadDirectionX,
            Bonus = corpse.RisenBonus,
            ResurrectCounter = oldOptions.ResurrectCounter + 1,
            Skin = oldOptions.Skin,
            Variant = corpse.SpawnVisualType == oldOptions.VisualType ? oldOptions.Variant : null,
        });
        if (BattleEffects.IsShown)
            corpse.CrossFadeTo(risenUnit?.BattleUnit);
    }

    /// <summary>
    /// Burns a corpse, so that nothing rises from it. Fireproof corpses stay, and so do those from which nothing would rise.
    /// </summary>
    public void Burn(FxCreatureCorpse corpse)
    {
        var oldOptions = corpse.SpawnInfo.Options;
        if (GetResurrectingInfo(oldOptions.VisualType, GetUpgradesProvider(corpse.SpawnInfo)) == null)
            return;
        if (UnitsManager.Instance.GetCreature(oldOptions.RealType)?.DamageResistConfig.GetResist(DamageType.Fire) >= 1)
            return;

        corpses.Remove(corpse);
        if (BattleEffects.IsShown)
            new SceneObject("Burning corpse", GetCorpsesHolder()) { Position = corpse.Object.Position }
                .Add<FxFlammableCorpse>().Init(corpse);

        corpse.DestroyNow();
    }

    /// <param name="fade">false removes them at once</param>
    public void FadeAllCorpses(bool fade)
    {
        for (int i = corpses.Count - 1; i >= 0; i--)
            corpses[i].Hide(fade);

        corpses.Clear();
    }

    /// <summary>Whether a corpse of this side will rise and fight for the same side again.</summary>
    public bool HaveCorpsesWaitingResurrectToSameTeam(UnitTeam team)
    {
        foreach (var corpse in corpses)
        {
            if (corpse.OldTeam == team && corpse.ResurrectInSameFaction && corpse.SpawnVisualType != CreatureType.None)
                return true;
        }

        return false;
    }

    public IEnumerable<Vector3> GetCorpsePositions() => corpses.Select(it => it.Object.WorldPosition);
}
