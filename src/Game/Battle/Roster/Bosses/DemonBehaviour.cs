/*
 * Replaces a rest, when RollSpecial succeeds, with an attack in two steps: CoMegahit warns the
 * victims and starts a clip, whose event then calls OnMegahitAnimEvent to deal the damage.
 */
namespace Skelmoor;

/// <summary>Sends out a wave from time to time, which hits everything on the player's side except the bus, at any distance.</summary>
[HasPeril(Peril.FromAfar)]
[BehaviourOf(CreatureType.z_demon)]
public sealed class DemonBehaviour : ZombieBehaviour
{
    const float WaveOffsetY = -3, WaveOffsetZ = 0.01f;

    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoMegahit() : base.CoRest();

    /// <summary>
    /// Each read builds a new array, so units that join or leave the register after the warning
    /// change who is hit.
    /// </summary>
    static ICommonBehaviour[] Victims =>
        [.. GameController.Instance.UnitRegister.LeftUnits.Where(it => !UnitsManager.IsBase(it.CreatureType))];

    /// <summary>
    /// Not an iterator, so the warnings and the sound come as soon as CoRest calls it.
    /// </summary>
    IEnumerator<float> CoMegahit()
    {
        foreach (var victim in Victims)
            GameController.Instance.BattleEffects.ShowHitWarning(victim);

        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayDemonOmen(BattleUnit.AudioSource));
        return CoPlayClipOnce(ClipData.HashMegahit, OnMegahitAnimEvent);
    }

    void OnMegahitAnimEvent()
    {
        var effects = GameController.Instance.BattleEffects;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayDemonWave(BattleUnit.AudioSource));

        // One snapshot serves both loops, so the units that show the effect are the ones attacked.
        var victims = Victims;
        foreach (var victim in victims)
        {
            effects.Show("z_demon_effectFront", victim.XYZ, x: 0, y: WaveOffsetY, z: -WaveOffsetZ);
            effects.Show("z_demon_effectBack", victim.XYZ, x: 0, y: WaveOffsetY, z: WaveOffsetZ);
        }

        foreach (var victim in victims)
            AttackManager.DoAttack(this, victim, BattleParams.Instance.DemonSpecialDmg, DamageType.Melee, MoveDirectionX);
    }
}
