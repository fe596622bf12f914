using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The patterns of the wheel's light shows. Each is a routine over a ring of lamps.</summary>
public static class RouletteLightings
{
    public enum Direction { Clockwise = -1, CounterClockwise = 1 }

    public enum SnakeMode { LightSnake, DarkSnake, FadeSnake }

    const float WingStepTime = 0.05f, TickTime = 0.05f;

    /// <summary>The length of a fading snake, in lamps.</summary>
    const int ElementsFade = 3;

    static readonly float[] clockTemplate = [0, 0, 0, 1, 1, 1];

    /// <summary>Calls <paramref name="step"/> with 1, 2 and so on, once per interval but at most once per frame.</summary>
    static IEnumerator<float> CoSteps(int count, float stepTime, Action<int> step)
    {
        float time = 0;
        int done = 0;
        while (done < count)
        {
            yield return Timing.WaitForFrame;
            time += Clock.DeltaTime;
            if (time < stepTime)
                continue;

            time -= stepTime;
            done++;
            step(done);
        }
    }

    static int Wrap(int index, int count) => (index % count + count) % count;

    /// <summary>Lights the ring from left to right, top and bottom simultaneously, or darkens it from right to left.</summary>
    public static IEnumerator<float> CoWings(IReadOnlyList<RouletteLamp> lamps, bool lightUp)
    {
        int last = lamps.Count / 2 - 1;
        Switch(0);
        return CoSteps(last, WingStepTime, Switch);

        void Switch(int step)
        {
            int upper = lightUp ? last - step : step;
            int lower = lamps.Count - 1 - upper;
            lamps[lower].Lighting = lightUp ? 1 : 0;
            lamps[upper].Lighting = lightUp ? 1 : 0;
        }
    }

    /// <summary>Moves a growing snake around the ring until it fills the ring. A fading one continues until its tail is gone.</summary>
    /// <param name="start">the lamp where the head starts</param>
    /// <param name="growStep">steps until the snake grows by one lamp</param>
    /// <param name="onStep">called at each step, with the number of lamps by which the snake exceeds the ring</param>
    public static IEnumerator<float> CoSnake(
        IReadOnlyList<RouletteLamp> lamps, int start, SnakeMode mode, float stepTime,
        Direction direction, int growStep, Action<int>? onStep = null)
    {
        Draw(0);

        int tail = mode == SnakeMode.FadeSnake ? ElementsFade : 0;
        return CoSteps((lamps.Count - 1 + tail) * growStep, stepTime, Draw);

        void Draw(int step)
        {
            int size = 1 + step / growStep;
            int overflow = Math.Max(0, size - lamps.Count);
            for (int behindHead = 0; behindHead < lamps.Count; behindHead++)
            {
                bool isInSnake = behindHead < size;
                // Once a fading snake fills the ring, it goes dark from the head.
                bool hasFaded = overflow > 0 && behindHead <= overflow;
                int index = Wrap(start + (int)direction * (step - behindHead), lamps.Count);
                lamps[index].Lighting = mode switch
                {
                    SnakeMode.LightSnake => isInSnake ? 1 : 0,
                    SnakeMode.DarkSnake => isInSnake ? 0 : 1,
                    _ => isInSnake && !hasFaded ? 1 - (float)behindHead / ElementsFade : 0,
                };
            }

            onStep?.Invoke(overflow);
        }
    }

    /// <summary>Rotates groups of three lit lamps for one and a half seconds.</summary>
    /// <param name="direction">1 for clockwise, -1 for counterclockwise: the opposite of <see cref="Direction"/></param>
    public static IEnumerator<float> CoClock(IReadOnlyList<RouletteLamp> lamps, int direction) =>
        CoSteps(5 * clockTemplate.Length, TickTime, tick =>
    {
        foreach (var (i, lamp) in lamps.Index())
            lamp.Lighting = clockTemplate[Wrap(i + direction * tick, clockTemplate.Length)];
    });
}
