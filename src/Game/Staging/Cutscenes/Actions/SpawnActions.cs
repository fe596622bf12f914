namespace Skelmoor;

/// <summary>Spawns a unit in the team that its type belongs to. It outlives the cutscene.</summary>
public class TLSpawnUnit(CreatureType unitId, SceneObject spawnAt) : TLSpawnOnce
{
    public int Skin { get; init; }
    public int Level { get; init; } = Spawner.Options.UnsetLevel;
    public bool LooksRight { get; init; }

    /// <summary>Creates the unit's behaviour, in place of the usual one for its type.</summary>
    public Func<CommonBehaviour>? OverrideBehaviourType { get; set; }

    protected override void Spawn()
    {
        var team = GameController.Instance.GetTeam(Spawner.GetTeamForUnitExceptPvp(unitId));
        team.Spawner.SpawnUnit(new Spawner.Options(unitId, spawnAt.WorldPosition.X, spawnAt.WorldDepth, Level)
        {
            Bonus = UnitRandomizer.Bonus.Disable,
            SpawnLookDirectionX = LooksRight ? 1 : -1,
            OverrideBehaviourType = OverrideBehaviourType,
            Skin = Skin,
        });
    }
}

/// <summary>Spawns a zombie for practice, which neither walks nor strikes.</summary>
public sealed class TLSpawnTutorialZombie(CreatureType unitId, SceneObject spawnAt) : TLSpawnUnit(unitId, spawnAt)
{
    protected override void OnCreate() => OverrideBehaviourType = () => new TutorialZombieBehaviour();
}

/// <summary>Spawns a corpse, which may rise like any other.</summary>
public sealed class TLSpawnCorpse(CreatureType diedUnit, SceneObject spawnAt) : TLSpawnOnce
{
    public int DiedSkin { get; init; }
    public bool LooksRight { get; init; }

    /// <summary>How many times the dead unit had risen before.</summary>
    public int HappenedResurrections { get; init; }

    /// <summary>How long the corpse lasts, in seconds; negative for the default.</summary>
    public float CorpseLifeTime { get; init; } = -1;

    protected override void Spawn()
    {
        var battle = GameController.Instance;
        var spawnInfo = new Spawner.SpawnInfo
        {
            Spawner = battle.GetTeam(Spawner.GetTeamForUnitExceptPvp(diedUnit)).Spawner,
            Options = new Spawner.Options(diedUnit, x: 0, z: 0, Spawner.Options.UnsetLevel)
            {
                Skin = DiedSkin,
                ResurrectCounter = HappenedResurrections,
            },
        };
        battle.CorpseManager.SpawnCorpse(spawnInfo, spawnAt.WorldPosition, LooksRight ? 1 : -1, CorpseLifeTime, UnitRandomizer.Bonus.None);
    }
}

/// <summary>Creates an object from a template. It outlives the cutscene.</summary>
public sealed class TLSpawnTemplate(Template templateToSpawn, SceneObject? spawnAt, Vector3 spawnOffset = default) : TLSpawnOnce
{
    protected override void Spawn() => templateToSpawn.Create(parent: null, (spawnAt?.WorldPosition ?? default) + spawnOffset);
}

/// <summary>Adds a picture that stays in the scene.</summary>
public sealed class TLSpawnSprite(Sprite sprite, SceneObject? spawnAt, Vector3 spawnOffset = default) : TLSpawnOnce
{
    protected override void Spawn() =>
        new SceneObject(sprite.Name) { Position = (spawnAt?.WorldPosition ?? default) + spawnOffset, Scale = spawnAt?.Scale ?? Vector2.One }
            .Add(new SpriteRenderer { Sprite = sprite });
}

/// <summary>Shows a random one of the pictures each time it is activated. It rises and fades like a damage number.</summary>
public sealed class TLSpawnFloatingSprite(IReadOnlyList<Sprite> sprites, SceneObject? spawnAt, Vector3 spawnOffset = default) : Component
{
    SceneObject? spawnedObject;

    protected override void OnEnable()
    {
        var position = (spawnAt?.WorldPosition ?? default) + spawnOffset - new Vector3(0, 0, 0.01f);
        spawnedObject = new SceneObject("FloatingSprite-" + Object.Name) { Position = position };
        var picture = spawnedObject.Add(new SpriteRenderer { Sprite = sprites.GetRandomElement() });
        FxDamageText.GetHideTween(picture).OnComplete(spawnedObject.Destroy);
    }

    protected override void OnDestroy() => spawnedObject?.Destroy();
}
