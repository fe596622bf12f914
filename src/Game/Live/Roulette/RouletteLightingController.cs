/*
 * Drives the lamps through SwitchMode, which ends the running show before it starts the next. A
 * show is a routine on the wheel's scene object that plays the patterns of RouletteLightings in
 * turn. During a spin, FollowRotation also sets wheel.Lamps from the rotation, using the fields
 * that CoRotate resets, while the closing snake runs over wheel.SegmentsLamps.
 */
using Skelmoor.Skedra;
using static Skelmoor.RouletteLightings;

namespace Skelmoor;

/// <summary>Plays the light shows of the wheel's lamps, one at a time.</summary>
public sealed class RouletteLightingController(RouletteController wheel)
{
    public enum Lighting { None, Initial, Rotate, Reward, RewardInitial, Freeze }

    const float BlinkTime = 0.25f, WingsPause = 0.05f, SnakeStepTime = 0.03f, SnakeRewardStepTime = 0.05f;
    const int SnakeGrowStep = 4;

    /// <summary>Seconds between the start of the fading snake and the stop of the wheel.</summary>
    const float FadeSnakeLeadTime = 0.75f;

    Lighting currentMode;
    RoutineHandle? sequence;
    float lastRotation;

    /// <summary>The lowest speed of this spin so far, in degrees per frame.</summary>
    float slowestStep;

    public void SwitchMode(Lighting mode)
    {
        if (mode == currentMode)
            return;

        currentMode = mode;
        // CoRotate subscribes but doesn't unsubscribe, so that happens here. Removing a handler
        // that isn't there does nothing.
        wheel.RotationChanged -= FollowRotation;
        Timing.KillAndNull(ref sequence);

        var show = mode switch
        {
            Lighting.Initial => CoInitial(),
            Lighting.Rotate => CoRotate(),
            Lighting.Reward => CoReward(),
            Lighting.RewardInitial or Lighting.Freeze => null,
            _ => throw new ArgumentException("RouletteLightingController. Unexpected Lighting: " + mode),
        };
        // With no routine to run, Freeze keeps the lamps as the last show left them.
        if (show != null)
            sequence = wheel.RunRoutineOnSceneObject(show);

        if (mode != Lighting.RewardInitial)
            return;

        SetupLamps(0);
        // Throws if no prize is pending, so RewardInitial must be set before ClearNextReward is
        // called.
        LightSegment(RouletteManager.Instance.NextRewardIDToSegmentIndex());
    }

    void SetupLamps(float brightness) => SetupLamps(brightness, brightness);

    void SetupLamps(float even, float odd)
    {
        foreach (var (i, lamp) in wheel.Lamps.Index())
            lamp.Lighting = i % 2 == 0 ? even : odd;
    }

    void LightSegment(int? segment)
    {
        foreach (var (i, lamp) in wheel.SegmentsLamps.Index())
            lamp.Lighting = i == segment ? 1 : 0;
    }

    IEnumerator<float> CoBlink(params (float Even, float Odd)[] steps)
    {
        foreach (var (even, odd) in steps)
        {
            SetupLamps(even, odd);
            yield return Timing.WaitForSeconds(BlinkTime);
        }
    }

    IEnumerator<float> CoInitial()
    {
        // The loop below touches only wheel.Lamps, so a segment lit by an earlier mode is darkened
        // here.
        LightSegment(segment: null);

        while (true)
        {
            SetupLamps(0);

            foreach (bool lightUp in (bool[])[true, false])
            {
                yield return Timing.WaitFor(CoWings(wheel.Lamps, lightUp));
                yield return Timing.WaitForSeconds(WingsPause);
            }

            yield return Blink();
            // The light snake leaves the ring fully lit, and the dark one then eats it up. In the
            // other order the ring would jump.
            foreach (var mode in (SnakeMode[])[SnakeMode.LightSnake, SnakeMode.DarkSnake])
                yield return Timing.WaitFor(CoSnake(wheel.Lamps, start: 0, mode, SnakeStepTime, Direction.CounterClockwise, SnakeGrowStep));

            yield return Blink();

            foreach (int direction in (int[])[-1, 1])
            {
                yield return Timing.WaitFor(CoClock(wheel.Lamps, direction));
                yield return Blink();
            }
        }

        float Blink() => Timing.WaitFor(CoBlink((1, 1), (0, 0), (0, 1), (0, 0), (1, 1), (0, 0)));
    }

    IEnumerator<float> CoRotate()
    {
        const float minBrightness = 0.2f;
        slowestStep = float.MaxValue;
        lastRotation = wheel.SegmentsRotation;
        wheel.RotationChanged += FollowRotation;
        yield return Timing.WaitForSeconds(RouletteController.SpinSeconds + RouletteController.RollBackSeconds - FadeSnakeLeadTime);
        SoundManager.TryPlayOn<SoundsRoulette>(it => it.PlayRouletteLight());
        SetupLamps(0);

        int wonSegment = RouletteManager.Instance.NextRewardIDToSegmentIndex();
        // With twelve lamps the snake takes (12 - 1 + 3) * 1 = 14 steps of 0.05 seconds. That is
        // 0.7 seconds, just within FadeSnakeLeadTime.
        yield return Timing.WaitFor(CoSnake(
            wheel.SegmentsLamps, wonSegment, SnakeMode.FadeSnake, SnakeRewardStepTime, Direction.Clockwise, growStep: 1, LightPrize));

        // When the snake has gone round once, the prize lights up in two steps.
        void LightPrize(int overflow)
        {
            // Runs after the snake is drawn, and so overrides it on this lamp. An overflow of 0 or
            // 1 gives 0.2, 2 gives 0.6, and 3 gives 1.
            float brightness = Math.Max(0, overflow - 1) / 2f;
            wheel.SegmentsLamps[wonSegment].Lighting = float.Lerp(minBrightness, 1, brightness);
        }
    }

    /// <summary>Lights the lamps by the wheel's rotation: neighbours alternate, and all dim as the wheel slows down.</summary>
    void FollowRotation()
    {
        // Keeping the minimum stops the lamps from brightening again if the wheel speeds up while
        // it rolls back.
        slowestStep = Math.Min(slowestStep, Math.Abs(lastRotation - wheel.SegmentsRotation));
        lastRotation = wheel.SegmentsRotation;

        // In each turn of the wheel, this falls from 1 to 0 and rises again.
        float even = Math.Abs(2 * Math.Clamp(lastRotation / 360, 0, 1) - 1);
        float maxBrightness = Math.Min(1, slowestStep);
        // With a slowest step of 0.4, both groups get 0.2 at 90 degrees, but 0.4 and 0 at 0
        // degrees.
        SetupLamps(even * maxBrightness, (1 - even) * maxBrightness);
    }

    IEnumerator<float> CoReward()
    {
        // The lamps are lit steadily at first, and then flash.
        yield return Timing.WaitFor(CoBlink((1, 1), (1, 1), (1, 1)));
        // Runs until SwitchMode kills the routine.
        while (true)
            yield return Timing.WaitFor(CoBlink((0, 0), (0, 1), (0, 0), (1, 1)));
    }
}
