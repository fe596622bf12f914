using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The gunner's grenade, a jam jar. She throws it off screen, and it comes down where the player has pointed.</summary>
public sealed partial class BillBehaviour : IGrenadeThrower
{
    const float SecondsOutOfSight = 0.5f;

    /// <summary>
    /// Targets of grenades that are paid for but not thrown yet, because the gunner may be busy for longer than the cooldown.
    /// </summary>
    readonly Queue<Vector3> requestedGrenades = [];

    int clipAppearGrenade, clipDisappearGrenade, clipThrowGrenade;

    bool IsGrenadeRequested => requestedGrenades.Count > 0;

    public int GetGrenadeDamage => WeeklyEventManager.Instance.Config.Rage.GrenadeDamage;

    /// <summary>Takes the price, and makes the gunner throw the grenade as soon as she can.</summary>
    void BuyGrenade(Vector3 battlePoint)
    {
        BattleDebugEffects.SpawnDebugCross(battlePoint, GameController.Instance.BattleEffects.EffectsParent, Color.White, autoKill: true);
        resourceManager.Rage.Resource -= WeeklyEventManager.Instance.Config.Rage.GrenadeCost;
        requestedGrenades.Enqueue(battlePoint);
    }

    IEnumerator<float> CoThrowGrenade()
    {
        var aim = requestedGrenades.Dequeue();
        yield return Timing.WaitFor(CoPlayClipOnce(clipThrowGrenade, () => RageEventGrenadeBehaviour.ShowThrow(BattleUnit.Animator, aim)));
        this.RunRoutineOnSceneObject(CoGrenadeFlight(aim), Segment.FixedStep);
        nextState = AnimState.HidingGrenade;
    }

    IEnumerator<float> CoGrenadeFlight(Vector3 aim)
    {
        yield return Timing.WaitForSeconds(SecondsOutOfSight);
        RageEventGrenadeBehaviour.Drop(this, aim);
    }
}
