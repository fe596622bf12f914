namespace Skelmoor;

/// <summary>
/// A molotov, which turns into burning ground in the next step. That area's <see cref="FireZoneEffect"/> shows the flight.
/// </summary>
public sealed class MolotovSpawner : Component, ISpawnable, IFixedStepHandler
{
    Spawner.SpawnInfo spawnInfo = null!;

    public void InitSpawnable(Spawner.SpawnInfo spawnInfo) => this.spawnInfo = spawnInfo;

    public void OnFixedStep()
    {
        GameController.Instance.AoeTemplates.Spawn(Aoe.Template.MolotovExplosion, Object.WorldPosition, spawnInfo);
        Object.Destroy();
    }
}
