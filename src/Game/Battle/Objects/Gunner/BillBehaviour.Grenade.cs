using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The gunner's grenade, a jam jar. She throws it off screen, and it comes down where the player has pointed.</summary>
public sealed partial class BillBehaviour : IGrenadeThrower
{
    /// <summary>
    /// Targets of grenades that are paid for but not thrown yet, because the gunner may be busy for longer than the cooldown.
    /// </summary>
    readonly List<Vector3> requestedGrenades = [];

    int clipAppearGrenade, clipDisappearGrenade, clipThrowGrenade;

    bool IsGrenadeRequested => requestedGrenades.Count > 0;

    public int GetGrenadeDamage => WeeklyEventManager.Instance.Config.Rage.GrenadeDamage;

    /// <summary>Takes the price, and makes the gunner throw the grenade as soon as she can.</summary>
    void BuyGrenade(Vector3 battlePoint)
    {
        BattleDebugEffects.SpawnDebugCross(battlePoint, GameController.Instance.BattleEffects.EffectsParent, Color.White, autoKill: true);
        resourceManager.Rage.Resource -= WeeklyEventManager.Instance.Config.Rage.GrenadeCost;
        requestedGrenades.Add(battlePoint);
    }

    /// <summary>
    /// Throws all requested grenades together, and stays up if more are requested meanwhile. While the energy drink is active, they come in
    /// faster than she can throw them one by one.
    /// </summary>
    IEnumerator<float> CoThrowGrenade()
    {
        Vector3[] aims = [.. requestedGrenades];
        requestedGrenades.Clear();
        yield return Timing.WaitFor(CoPlayClipOnce(clipThrowGrenade, () => ShowThrow(aims)));

        foreach (var aim in aims)
            this.RunRoutineOnSceneObject(RageEventGrenadeBehaviour.CoDrop(this, aim), Segment.FixedStep);

        nextState = IsGrenadeRequested && !isBattleEnded ? AnimState.ThrowGrenade : AnimState.HidingGrenade;
    }

    void ShowThrow(Vector3[] aims)
    {
        foreach (var aim in aims)
            RageEventGrenadeBehaviour.ShowThrow(BattleUnit.Animator, aim);
    }
}
