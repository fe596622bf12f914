using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Plays small explosions in a car, one after another. They are children of its object, which it removes after the last one.
/// </summary>
public sealed class CarGroupExplosion : Component
{
    /// <summary>Seconds from the start of an explosion until it is removed.</summary>
    public const float AnimationTime = 1;

    const float SecondsBetweenExplosions = 0.2f;

    SceneObject[] explosions = [];
    int animationCount;

    protected override void OnCreate()
    {
        explosions = [.. Object.Children];
        animationCount = explosions.Length;
        foreach (var explosion in explosions)
            explosion.Active = false;
    }

    public void Explode() => this.RunRoutineOnSceneObject(CoExplode());

    IEnumerator<float> CoExplode()
    {
        foreach (var explosion in explosions)
        {
            explosion.Active = true;
            explosion.Require<Animator>().Play(ClipData.HashExplosion);
            Timing.CallDelayed(AnimationTime, () => Remove(explosion), Object);
            yield return Timing.WaitForSeconds(SecondsBetweenExplosions);
        }
    }

    void Remove(SceneObject explosion)
    {
        explosion.Destroy();
        if (--animationCount == 0)
            Object.Destroy();
    }
}
