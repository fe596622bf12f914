using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How the body of a dead unit leaves the road.</summary>
public sealed partial class BattleUnit
{
    const float SmokeMoveSeconds = 0.5f;

    /// <summary>Whether fire killed the unit, leaving no corpse that could rise.</summary>
    public bool IsBurningAway { get; private set; }

    /// <summary>Lets the dying unit burn to ashes.</summary>
    public void SetBurningDisintegation()
    {
        IsBurningAway = true;
        // From now on the clips play at their normal speed, however slow the unit was.
        StopTrackingSpeed();
        animator.Speed = 1;
        ColorController.SetFireDisintegrationColor();
        SetBodyEffect(BodyEffect.Kind.Blaze, isActive: true);
    }

    public void DestroyCollider()
    {
        Footprint?.Remove();
        Footprint = null;
    }

    void OnDied(ICommonBehaviour behaviour, bool disintegrated)
    {
        Behaviour!.Died -= OnDied;

        // The unit register handles the death first, so the corpse already exists.
        if (!disintegrated)
        {
            DetachSmoke();
            Behaviour.Destroy();
            return;
        }

        KillSmoke();

        if (IsBurningAway && BattleEffects.IsShown)
            ColorController.Ashes = FxFlammableCorpse.Crumble(AnimatorSprite, animator.Figure.CorpseX * SpriteScale.X);
        else if (BattleEffects.IsShown)
            ColorController.BaseMaterial = CorpseVisuals.Apply(AnimatorSprite);

        // No corpse replaces this body, so it stays on the road as long as one would.
        float lifeTime = CorpseManager.GetCorpseLifeTime(Behaviour.VisualType);
        this.RunRoutineOnSceneObject(CoHideAndDestroy(lifeTime), Segment.FixedStep);
    }

    void DetachSmoke()
    {
        if (!blackSmoke.Exists())
            return;

        blackSmoke.Object.SetParent(GameController.Instance.BattleEffects.EffectsParent);
        blackSmoke.DelayedKill(FireManager.DeadUnitBurnTime);

        if (Behaviour is CommonUnitBehaviour unit)
        {
            float offsetX = FireManager.GetDeadFireOffset(unit.PositionDirectionOffsetOnDeath).X;
            blackSmoke.Object.TweenX(blackSmoke.Object.Position.X + offsetX, SmokeMoveSeconds);
        }

        blackSmoke = null;
    }

    public IEnumerator<float> CoHideAndDestroy(float delay)
    {
        yield return Timing.WaitForSeconds(delay);
        ColorController.Hide(DestroyBattleUnit);
    }

    public void DestroyBattleUnit()
    {
        if (Behaviour.Exists())
            Behaviour.Destroy();
        else
            Object.Destroy();
    }
}
