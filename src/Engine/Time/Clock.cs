using System.Diagnostics;

namespace Skelmoor.Engine;

/// <summary>
/// The game's clocks, in seconds. Fixed time advances in whole steps and is used for fights; scaled time stops during a pause; unscaled
/// time always runs. A new scene resets none of them; only <see cref="Engine.Frame.Reset"/> does.
/// </summary>
public static class Clock
{
    /// <summary>Length of a fixed step in seconds.</summary>
    public const double StepLength = 1 / 60.0;

    /// <summary><see cref="StepLength"/> as a float.</summary>
    public const float Step = (float)StepLength;

    /// <summary>Times closer together than this count as equal, because seconds given as floats never match a step exactly.</summary>
    public const double Tolerance = 1e-5;

    /// <summary>Maximum seconds by which one frame advances the game, however long it took or however fast time runs.</summary>
    public const double MaxFrameSeconds = 0.05;

    /// <summary>
    /// Maximum seconds by which one frame advances <see cref="PlayerTime"/>. On a slow machine, many frames take that long; in longer ones
    /// something is loaded, and the player doesn't see it yet.
    /// </summary>
    const double MaxPlayerSeconds = 0.1;

    static readonly Stopwatch stopwatch = new();

    /// <summary>The date at which unscaled time was 0; null for the machine's own date.</summary>
    static DateTime? startDate;

    /// <summary>Scaled time not yet covered by fixed steps.</summary>
    static double accumulator;
    static long steps;

    /// <summary>The number of the current frame, with or without a window.</summary>
    public static int Frame { get; private set; }

    /// <summary>Speed of scaled time: 0 is a pause, 1 normal speed.</summary>
    public static double Scale { get; set; } = 1;

    /// <summary>Whether scaled time is stopped, regardless of <see cref="Scale"/>.</summary>
    public static bool IsHalted { get; set; }

    public static double Fixed => steps * StepLength;
    public static double Scaled { get; private set; }
    public static double Unscaled { get; private set; }

    /// <summary>Seconds of scaled time that passed in this frame.</summary>
    public static float DeltaTime { get; private set; }
    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>Seconds since the window opened, which also advance during a frame. Without a window, the unscaled time.</summary>
    public static double Real => IsRealTime ? stopwatch.Elapsed.TotalSeconds : Unscaled;

    /// <summary>
    /// Time for measuring the player's reactions and how long he has played: it isn't affected by <see cref="Engine.Frame.Speed"/>, and
    /// no frame adds more than <see cref="MaxPlayerSeconds"/>.
    /// </summary>
    public static double PlayerTime { get; private set; }

    /// <summary>Whether this moment of fixed time has come. Rounding doesn't delay it by a step, as it would with a plain comparison.</summary>
    public static bool HasReached(double fixedTime) => Fixed >= fixedTime - Tolerance;

    /// <summary>The machine's date in UTC. The game's timers use a date confirmed by a server instead.</summary>
    public static DateTime UtcNow => startDate?.AddSeconds(Unscaled) ?? DateTime.UtcNow;

    /// <summary>Whether a window runs the game; false while code runs the frames itself.</summary>
    public static bool IsRealTime
    {
        get => stopwatch.IsRunning;
        set
        {
            if (value)
                stopwatch.Start();
            else
                stopwatch.Stop();
        }
    }

    /// <summary>Sets the date. From now on only frames advance it, so that a run can be repeated exactly.</summary>
    public static void SetUtcNow(DateTime now) => startDate = now.AddSeconds(-Unscaled);

    internal static void AdvancePlayerTime(double realSeconds) => PlayerTime += Math.Min(realSeconds, MaxPlayerSeconds);

    internal static void BeginFrame(double realSeconds)
    {
        Frame++;
        Unscaled += realSeconds;
        UnscaledDeltaTime = (float)realSeconds;

        double scaled = IsHalted ? 0 : Math.Min(realSeconds * Scale, MaxFrameSeconds);
        Scaled += scaled;
        DeltaTime = (float)scaled;
        accumulator += scaled;
    }

    /// <summary>Advances fixed time by one step, if one is due in this frame. None is due once a step has paused the game.</summary>
    internal static bool TryFixedStep()
    {
        const double rounding = 1e-6;
        if (IsHalted || Scale <= 0 || accumulator < StepLength - rounding)
            return false;

        accumulator -= StepLength;
        steps++;
        return true;
    }

    internal static void Reset()
    {
        stopwatch.Reset();
        startDate = null;
        accumulator = 0;
        steps = 0;
        Frame = 0;
        Scaled = 0;
        Unscaled = 0;
        PlayerTime = 0;
        DeltaTime = 0;
        UnscaledDeltaTime = 0;
        Scale = 1;
        IsHalted = false;
    }
}
