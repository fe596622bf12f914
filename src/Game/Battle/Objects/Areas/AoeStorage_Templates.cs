namespace Skelmoor;

/// <summary>Makes area effects of a kind: blasts, burning ground, frost.</summary>
public sealed class AoeStorage_Templates
{
    /// <param name="cause">whoever brought it about</param>
    public void Spawn(Aoe.Template template, Vector3 at, Spawner.SpawnInfo cause) { }
}
