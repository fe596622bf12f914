using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How a body leaves the road when nobody lives in it any more.</summary>
public sealed partial class BattleUnit
{
    static readonly int hashBurn = Animator.Hash("Burn");

    /// <summary>He burns where he stands, and his body is all that is left of him.</summary>
    public void SetBurningDisintegation()
    {
        StopTrackingSpeed();
        ColorController.SetFireDisintegrationColor();
        int burn = GetClip(hashBurn);
        if (burn != 0)
            animator.Play(burn);
        animator.Speed = 1;
    }

    public void DestroyCollider()
    {
        Footprint?.Remove();
        Footprint = null;
    }

    /// <summary>The register has heard before, so whoever makes a corpse has made it.</summary>
    void OnDied(ICommonBehaviour behaviour, bool disintegrated)
    {
        Behaviour!.Died -= OnDied;
        if (!disintegrated)
        {
            KillSmoke();
            Behaviour.Destroy();
            return;
        }
        KillSmoke();
        StopAllMoraleIndications();
        float lifeTime = CorpseManager.GetCorpseLifeTime(Behaviour.VisualType);
        this.RunRoutineOnSceneObject(CoHideAndDestroy(lifeTime), Segment.FixedStep);
    }

    public IEnumerator<float> CoHideAndDestroy(float delay)
    {
        yield return Timing.WaitForSeconds(delay);
        yield return Timing.WaitForSeconds(ColorController.Hide());
        DestroyBattleUnit();
    }

    public void DestroyBattleUnit()
    {
        if (Behaviour.Exists())
            Behaviour.Destroy();
        else
            Object.Destroy();
    }
}
