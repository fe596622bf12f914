using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Creates lightning strikes on the road. They explode and hurt both sides.</summary>
public sealed class FxLightingSpawner
{
    const float ExplosionPause = 0.1f, ExplosionSeconds = 0.1f, ShakeLightningDuration = 2;

    /// <summary>Strikes at this unit, which also counts as the attacker.</summary>
    public void DoLightStikeByUnit(CommonUnitBehaviour dealerUnit) => Strike(dealerUnit.XYZ, dealerUnit, dealerUnit.BattleUnit.AudioSource);

    /// <summary>Strikes a place with lightning.</summary>
    public void DoLightStikeByXYZ(Vector3 strikeXYZ, AudioSource audioSource) => Strike(strikeXYZ, dealer: null, audioSource);

    // The routine runs on the battle's own object, because the caller may be destroyed before the strike.
    static void Strike(Vector3 position, CommonBehaviour? dealer, AudioSource audioSource) =>
        GameController.Instance.RunRoutineOnSceneObject(CoStrike(position, dealer, audioSource), Segment.FixedStep);

    static IEnumerator<float> CoStrike(Vector3 position, CommonBehaviour? dealer, AudioSource audioSource)
    {
        var effects = GameController.Instance.BattleEffects;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayLightning(audioSource));
        effects.Show("fxLightning", position, x: 0, y: 0, z: -1);
        effects.SpawnDust(position);
        yield return Timing.WaitForSeconds(ExplosionPause);
        DamageExplosion.Create(position).InitLightingExplosion(dealer.Exists() ? dealer : null, ExplosionSeconds);
        yield return Timing.WaitForFrame;
        effects.Shaker?.ShakeOnGroundHit(ShakeLightningDuration, multiplier: 1);
    }
}
