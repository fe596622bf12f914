/*
 * Resting and hesitating before an attack share one roll in CoRest, which picks vomiting or the
 * base rest.
 */
namespace Skelmoor;

/// <summary>A zombie that may vomit instead of resting or hesitating.</summary>
[BehaviourOf(CreatureType.z_naked, CreatureType.z_puke)]
public sealed class PukeBehaviour : ZombieBehaviour
{
    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoVomit() : base.CoRest();

    IEnumerator<float> CoVomit()
    {
        // Runs at the call itself, because this method isn't an iterator.
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayVomit(BattleUnit.AudioSource));
        return CoPlayClipOnce(ClipSpecial);
    }

    /// <summary>
    /// Ignores clipWait, even when the roll fails.
    /// </summary>
    protected override IEnumerator<float> CoDoActionBeforeAttack(int clipWait) => CoRest();
}
