namespace Skelmoor;

/// <summary>The sides that have a minivan as their base.</summary>
public sealed partial class GameController
{
    /// <summary>Creates the player's team with a minivan as its base. If that falls, the battle is lost.</summary>
    public MinivanBehaviour InitMinivan(int health, int shield)
    {
        var van = CreateMinivan(-MinivanBehaviour.BusCenterX);
        var spawner = new SceneObject("spawner", van.Object).Add<HumanSpawner>();
        InitPlayerTeam(spawner, van.Behaviour, van);
        van.Init(spawner);
        van.Behaviour.InitHealth(health, shield);
        return van.Behaviour;
    }

    /// <summary>
    /// Replaces the right team with one whose base is a minivan. Its fall doesn't end the battle, and the caller sets its health.
    /// </summary>
    public MinivanBehaviour CreateEnemyMinivan(CreatureUpgradesProvider provider, IEnumerable<CreatureType> deck)
    {
        var van = CreateMinivan(MinivanBehaviour.BusCenterX);
        var spawner = new SceneObject("spawner", van.Object).Add<ZombieSpawner>();
        spawner.InitZombieSpawner(new ZombieSpawner.ZombieSpawnerInitOptions
        {
            Team = UnitTeam.Right,
            BaseTransform = van.Object,
            UnitUpgradesProvider = provider,
        });

        RightTeam?.BattleSynergyManager.Dispose();
        RightTeam = new TeamContent(UnitTeam.Right, spawner, van.Behaviour, battleBus: van);
        van.Init(spawner);
        RightTeam.SetDeckFromUnitUpgradesProvider(deck);

        return van.Behaviour;
    }

    Minivan CreateMinivan(float x) => new SceneObject("minivan", Object) { Position = new Vector3(x, 0, RoadMiddleZ) }.Add<Minivan>();
}
