using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Flames on burning units and their corpses. They don't affect the fight.</summary>
public sealed partial class FireManager
{
    const int FlamesPerHit = 5, DeadUnitFiresCount = 20;
    const float UnitFiresDelay = 0.2f;
    const float DeadFireOffset = 30;

    /// <summary>How long a body smokes, in seconds.</summary>
    public const float DeadUnitBurnTime = 4.6f;

    static GameController Battle => GameController.Instance;

    /// <summary>Returns the offset from the unit's feet to the fire on its fallen body.</summary>
    /// <param name="directionX">which way the feet of the body point</param>
    public static Vector3 GetDeadFireOffset(int directionX) => new(directionX * -DeadFireOffset, 0, 0);

    public static void ShowFlames(ICommonBehaviour target)
    {
        if (BattleEffects.IsShown)
            Battle.RunRoutineOnSceneObject(CoFlames(target));
    }

    static IEnumerator<float> CoFlames(ICommonBehaviour target)
    {
        for (int i = 0; i < FlamesPerHit && CanShowFlames(target); i++)
        {
            FxBurning.Create().Ignite(target.XYZ, moving: true);
            yield return Timing.WaitForSeconds(UnitFiresDelay);
        }
    }

    /// <summary>Whether flames show on the target. The dead keep theirs only if they burn to ashes.</summary>
    static bool CanShowFlames(ICommonBehaviour target)
    {
        if (!target.Exists())
        {
            // normal: a burning unit can leave the road between two flames
            Log.Info("FireManager. Detected unit = null");
            return false;
        }

        if (target.Unbreakable)
            return false;

        return !target.IsDead || target is CommonUnitBehaviour { BattleUnit.IsBurningAway: true };
    }

    void OnTargetDied(ICommonBehaviour target, bool disintegrated)
    {
        if (RemoveTarget(target) && !disintegrated && target is CommonUnitBehaviour unit)
            ShowFlamesOnCorpse(unit.XYZ + GetDeadFireOffset(unit.PositionDirectionOffsetOnDeath), DeadUnitFiresCount * UnitFiresDelay);
    }

    public static void ShowFlamesOnCorpse(Vector3 position, float seconds)
    {
        if (!BattleEffects.IsShown)
            return;

        // One of the battle's effects, so that the fire goes out when they are removed between two waves.
        var fire = new SceneObject("corpse fire", Battle.BattleEffects.EffectsParent);
        fire.DestroyAfter(seconds);
        Timing.RunRoutine(CoFlamesOnCorpse(position), fire);
    }

    /// <summary>Lights flames on a corpse until the routine's object is destroyed.</summary>
    static IEnumerator<float> CoFlamesOnCorpse(Vector3 position)
    {
        while (true)
        {
            FxBurning.Create().Ignite(position, moving: false);
            yield return Timing.WaitForSeconds(UnitFiresDelay);
        }
    }
}
