using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Changes over a time as routines, for code that waits for their end among other things. Elsewhere a tween is shorter.</summary>
public static class AnimationHelper
{
    /// <param name="lerpFunction">takes the share of the way once a frame, first in the frame in which the routine starts</param>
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

    /// <summary>Turns the way that the numbers say: from 350 to 10 degrees it is the long one.</summary>
    public static IEnumerator<float> AnimateLocalEulerAngles(
        float duration, SceneObject transform, float startAngle, float endAngle, Ease curve = Ease.Linear) =>
        Animate(duration, share => transform.Angle = startAngle + (endAngle - startAngle) * share, curve);
}
