namespace Skelmoor;

/// <summary>Where other zombies rest, he vomits now and then.</summary>
[BehaviourOf(CreatureType.z_naked, CreatureType.z_puke)]
public sealed class PukeBehaviour : ZombieBehaviour
{
    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoPlayClipOnce(ClipSpecial) : base.CoRest();

    protected override IEnumerator<float> CoDoActionBeforeAttack(int clipWait) => CoRest();
}
