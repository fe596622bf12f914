using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Routines that animate a value, for code that waits for the end. Otherwise a tween is shorter.</summary>
public static class AnimationHelper
{
    /// <param name="lerpFunction">receives the progress once per frame, including the first</param>
    public static IEnumerator<float> Animate(float duration, Action<float> lerpFunction, Ease curve = Ease.Linear)
    {
        float share = 0;
        while (share < 1)
        {
            // Even an animation without a duration waits during a pause.
            share = MathF.Min(share + Clock.DeltaTime / MathF.Max(duration, float.Epsilon), 1);
            lerpFunction(curve.Evaluate(share));
            yield return Timing.WaitForFrame;
        }
    }

    /// <summary>Rotates an object through all angles between these numbers: from 350 to 10 degrees, that is the long way.</summary>
    public static IEnumerator<float> AnimateLocalEulerAngles(
        float duration, SceneObject transform, float startAngle, float endAngle, Ease curve = Ease.Linear) =>
        Animate(duration, share => transform.Angle = startAngle + (endAngle - startAngle) * share, curve);
}
