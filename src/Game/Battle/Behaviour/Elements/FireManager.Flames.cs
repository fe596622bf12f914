using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Flames on who burns, and on the body that is left. They decide nothing.</summary>
public sealed partial class FireManager
{
    const int FlamesAtHit = 5, DeadUnitFiresCount = 20;
    const float UnitFiresDelay = 0.2f;
    const float DeadFireOffset = 30;

    /// <summary>For how many seconds a body smokes.</summary>
    public const float DeadUnitBurnTime = 4.6f;

    static GameController Battle => GameController.Instance;

    /// <summary>From his feet to where the fallen body burns.</summary>
    /// <param name="directionX">to which side he lies</param>
    public static Vector3 GetDeadFireOffset(int directionX) => new(directionX * -DeadFireOffset, 0, 0);

    public static void ShowFlames(ICommonBehaviour target) => Battle.RunRoutineOnSceneObject(CoFlames(target));

    static IEnumerator<float> CoFlames(ICommonBehaviour target)
    {
        for (int i = 0; i < FlamesAtHit && target.Exists(); i++)
        {
            Battle.BattleEffects.Show("fxBurning", target.XYZ, new Spread(-4, 0), new Spread(0, 20), -0.01f);
            yield return Timing.WaitForSeconds(UnitFiresDelay);
        }
    }

    void OnTargetDied(ICommonBehaviour target, bool disintegrated)
    {
        if (!Forget(target) || target is not CommonUnitBehaviour unit || disintegrated && !unit.BattleUnit.IsBurningAway)
            return;
        ShowFlamesOnBody(unit.XYZ + GetDeadFireOffset(unit.PositionDirectionOffsetOnDeath));
    }

    public void ShowFlamesOnBody(Vector3 at) => Battle.RunRoutineOnSceneObject(CoFlamesOnBody(at));

    static IEnumerator<float> CoFlamesOnBody(Vector3 at)
    {
        for (int i = 0; i < DeadUnitFiresCount; i++)
        {
            Battle.BattleEffects.Show("fxBurning", at, new Spread(-10, 10), new Spread(-5, 5), -0.01f);
            yield return Timing.WaitForSeconds(UnitFiresDelay);
        }
    }
}
