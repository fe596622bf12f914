using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The gunner's grenade, a jam jar: she throws it out of the picture, and it comes down where the player has pointed.</summary>
public sealed partial class BillBehaviour : IGrenadeThrower
{
    const float SecondsOutOfSight = 0.5f;

    int clipAppearGrenade, clipDisappearGrenade, clipThrowGrenade;
    bool isGrenadeRequested;
    Vector3 grenadePosition;

    public int GetGrenadeDamage => WeeklyEventManager.Instance.Config.Rage.GrenadeDamage;

    /// <summary>It is paid at once, long before she is up.</summary>
    void RequestGrenade(Vector3 battlePoint)
    {
        BattleDebugEffects.SpawnDebugCross(battlePoint, GameController.Instance.BattleEffects.EffectsParent, Color.White, autoKill: true);
        resourceManager.Rage.Resource -= WeeklyEventManager.Instance.Config.Rage.GrenadeCost;
        grenadePosition = battlePoint;
        isGrenadeRequested = true;
    }

    IEnumerator<float> CoThrowGrenade()
    {
        isGrenadeRequested = false;
        // The next one may be aimed while this one is on its way.
        var aim = grenadePosition;
        yield return Timing.WaitFor(CoPlayClipOnce(clipThrowGrenade, () => RageEventGrenadeBehaviour.ShowLob(BattleUnit.Animator, aim)));
        this.RunRoutineOnSceneObject(CoGrenadeFlight(aim), Segment.FixedStep);
        nextState = AnimState.HidingGrenade;
    }

    IEnumerator<float> CoGrenadeFlight(Vector3 aim)
    {
        yield return Timing.WaitForSeconds(SecondsOutOfSight);
        RageEventGrenadeBehaviour.Drop(this, aim);
    }
}
