namespace Skelmoor;

/// <summary>Where other zombies rest, he vomits now and then.</summary>
public sealed class PukeBehaviour : ZombieBehaviour
{
    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoPlayClipOnce(ClipSpecial) : base.CoRest();

    protected override IEnumerator<float> CoDoActionBeforeAttack(int clipWait) => CoRest();
}
