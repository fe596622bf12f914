using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Routines that change a value over a time, for code that waits for their end. Elsewhere a tween is shorter.</summary>
public static class AnimationHelper
{
    /// <param name="lerpFunction">gets the share of the way once a frame, from the frame on in which the routine starts</param>
    public static IEnumerator<float> Animate(float duration, Action<float> lerpFunction, Ease curve = Ease.Linear)
    {
        float share = 0;
        while (share < 1)
        {
            // In a pause even a change without any duration waits.
            share = MathF.Min(share + Clock.Delta / MathF.Max(duration, float.Epsilon), 1);
            lerpFunction(curve.At(share));
            yield return Timing.WaitForFrame;
        }
    }

    /// <summary>Turns an object through all angles between these numbers: from 350 to 10 degrees that is the long way.</summary>
    public static IEnumerator<float> AnimateLocalEulerAngles(
        float duration, SceneObject transform, float startAngle, float endAngle, Ease curve = Ease.Linear) =>
        Animate(duration, share => transform.Angle = startAngle + (endAngle - startAngle) * share, curve);
}
