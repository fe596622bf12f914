using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Small blasts that run through a car one after another. They are its children; with the last of them it is gone itself.
/// </summary>
public sealed class CarGroupExplosion : Component
{
    /// <summary>The life of each, in seconds.</summary>
    public const float AnimationTime = 1;

    const float SecondsBetween = 0.2f;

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
            yield return Timing.WaitForSeconds(SecondsBetween);
        }
    }

    void Remove(SceneObject explosion)
    {
        explosion.Destroy();
        if (--animationCount == 0)
            Object.Destroy();
    }
}
