using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Clicks when pressed, and repeatedly while held.</summary>
public sealed class RepeatButton : Component
{
    const float InitialDelay = 0.3f, RepeatDelay = 0.05f;

    RoutineHandle? coRaiseEvents;

    /// <summary>Raised on each click, with the number of previous clicks in this press.</summary>
    public event Action<int> Clicked = delegate { };

    /// <summary>Returns the size of a step, which starts at 1 and is multiplied every few repeats.</summary>
    public static int GetRepeatMultiplier(int repeatCount, int multiplier, int everyRepeats)
    {
        int multiplications = everyRepeats == 0 ? 0 : repeatCount / everyRepeats;
        return (int)Math.Min(int.MaxValue, Math.Pow(multiplier, multiplications));
    }

    protected override void OnCreate()
    {
        var pointer = Object.GetOrAdd<PointerEvents>();
        pointer.PointerDown += _ => coRaiseEvents ??= this.RunRoutineOnSceneObject(CoRaiseEvents(), Segment.Realtime);
        pointer.PointerUp += _ => Timing.KillAndNull(ref coRaiseEvents);
    }

    protected override void OnDisable() => Timing.KillAndNull(ref coRaiseEvents);

    IEnumerator<float> CoRaiseEvents()
    {
        for (int count = 0; ; count++)
        {
            Clicked(count);
            yield return Timing.WaitForSeconds(count == 0 ? InitialDelay : RepeatDelay);
        }
    }
}
