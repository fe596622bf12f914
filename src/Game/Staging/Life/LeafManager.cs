using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Spawns leaves that blow across the screen, and a burst of them before the last wave.</summary>
public sealed class LeafManager : Component
{
    const float MaxPauseSeconds = 3;
    const int FinalWaveLeaves = 30;

    /// <summary>In front of all units.</summary>
    const float Depth = -100;

    public required Camera Camera { get; init; }

    protected override void OnStart() => this.RunRoutineOnSceneObject(CoBlow(), Segment.FixedStep);

    IEnumerator<float> CoBlow()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(MaxPauseSeconds * GameRandom.Shared.NextSingle());
            Spawn();
        }
    }

    public void SpawnForFinalWave()
    {
        for (int i = 0; i < FinalWaveLeaves; i++)
            Spawn();
    }

    // Just beyond the right edge of the screen.
    void Spawn()
    {
        var view = Camera.ViewBounds;
        var position = new Vector3(view.Right + 20 + GameRandom.Shared.Next(200), view.Center.Y + GameRandom.Shared.Next(-20, 140), Depth);
        new SceneObject("leaf", Object) { Position = position }.Add<FxLeaf>();
    }
}
