namespace Skelmoor;

/// <summary>
/// Lamp Oil on its way: with the next step it is burning ground. The lamp's flight is that of the <see cref="FireZoneEffect"/>.
/// </summary>
public sealed class MolotovSpawner : Component, ISpawnable, IFixedStep
{
    Spawner.SpawnInfo spawnInfo = null!;

    public void InitSpawnable(Spawner.SpawnInfo spawnInfo) => this.spawnInfo = spawnInfo;

    public void OnFixedStep()
    {
        GameController.Instance.AoeTemplates.Spawn(Aoe.Template.MolotovExplosion, Object.WorldPosition, spawnInfo);
        Object.Destroy();
    }
}
