namespace Skelmoor;

/// <summary>Sick now and then, where others only stand.</summary>
public sealed class PukeBehaviour : ZombieBehaviour
{
    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoPlayClipOnce(ClipSpecial) : base.CoRest();

    protected override IEnumerator<float> CoDoActionBeforeAttack(int clipWait) => CoRest();
}
