namespace Skelmoor;

/// <summary>Throws a hook ahead and pulls himself after it: he moves only between the two events of his walk.</summary>
[BehaviourOf(CreatureType.z_crank)]
public sealed class CrankBehaviour : ZombieBehaviour, IFixedStepHandler
{
    /// <summary>How many events of the current walk have passed.</summary>
    int eventCounter;

    /// <summary>The hook. It isn't part of the figure, because it stays where it caught. Null in a battle that isn't drawn.</summary>
    Animator? handAnimator;

    protected override void CustomZombieInit()
    {
        if (!BattleEffects.IsShown)
            return;

        var hand = new SceneObject("Hand", GameController.Instance.BattleEffects.EffectsParent);
        handAnimator = hand.Add(new Animator { Figure = Figures.Get("fxGrapnel"), UpdateMode = UpdateMode.Manual });
        hand.Add<FigureRenderer>();
        hand.Active = false;
    }

    public override void ClipChangingCallback(int clip)
    {
        base.ClipChangingCallback(clip);

        bool isWalking = clip == ClipMove;
        handAnimator?.Object.Active = isWalking;

        if (!isWalking)
            return;

        eventCounter = 0;
        Creature.Speed.SetCustomMoverMult(0);

        if (handAnimator == null)
            return;

        // Slightly behind the zombie.
        handAnimator.Object.Position = new Vector3(XZ.X, ApplySpriteOffsetY.Get(XZ.Y), XZ.Y + 1);
        handAnimator.Object.Scale = Scale;
        handAnimator.Play(ClipData.HashHand);
    }

    protected override void OnWalkTriggered()
    {
        eventCounter++;
        switch (eventCounter)
        {
            // The hook has caught.
            case 1:
                Creature.Speed.SetCustomMoverMult(1);
                SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayHook(BattleUnit.AudioSource));
                break;
            // The zombie has reached it.
            case 2:
                Creature.Speed.SetCustomMoverMult(0);
                break;
            default:
                Log.Warning($"Unexpected event for {nameof(CrankBehaviour)} {Object.Name}; eventCounter: {eventCounter}");
                break;
        }
    }

    /// <summary>Keeps the hook's clip in sync with the zombie's own, even if that is slowed or frozen.</summary>
    public void OnFixedStep()
    {
        if (handAnimator is not { Object.Active: true })
            return;

        float lag = BattleUnit.Animator.NormalizedTime - handAnimator.NormalizedTime;
        handAnimator.Advance(lag * handAnimator.Figure.GetSeconds(ClipData.HashHand));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (handAnimator.Exists())
            handAnimator.Object.Destroy();
    }
}
