using System.Diagnostics;

namespace Skelmoor.Engine;

/// <summary>
/// The game's clocks, in seconds. Fixed time moves in whole steps and decides every fight; scaled time stands still in a pause;
/// unscaled time goes on. None is ever set back, not even between scenes.
/// </summary>
public static class Clock
{
    /// <summary>Length of a fixed step in seconds.</summary>
    public const double StepLength = 1 / 60.0;

    /// <summary><see cref="StepLength"/> for arithmetic in floats.</summary>
    public const float Step = (float)StepLength;

    /// <summary>Two times that differ by less count as the same: seconds given as floats never fall on a step exactly.</summary>
    public const double Rounding = 1e-5;

    /// <summary>The most seconds by which a frame advances the game, however long it took or however fast time runs.</summary>
    public const double LongestFrame = 0.05;

    static readonly Stopwatch wall = new();
    static DateTime? dateAtStart;

    /// <summary>Scaled time for which no fixed step has been taken yet.</summary>
    static double owed;
    static long steps;

    /// <summary>The number of this frame, counted with a window or without.</summary>
    public static int Frame { get; private set; }

    /// <summary>How fast scaled time runs: 0 is a pause, 1 normal speed.</summary>
    public static double Scale { get; set; } = 1;

    /// <summary>Whether scaled time stands still, whatever <see cref="Scale"/> is or becomes meanwhile.</summary>
    public static bool IsHalted { get; set; }

    public static double Fixed => steps * StepLength;
    public static double Scaled { get; private set; }
    public static double Unscaled { get; private set; }

    /// <summary>Seconds by which scaled time moved in this frame.</summary>
    public static float Delta { get; private set; }
    public static float UnscaledDelta { get; private set; }

    /// <summary>Seconds since the window opened, which go on inside a frame too. Without a window it is the unscaled time.</summary>
    public static double Real => IsLive ? wall.Elapsed.TotalSeconds : Unscaled;

    /// <summary>
    /// Time by which the player's reactions are measured: <see cref="Engine.Frame.Speed"/> doesn't change it, and no frame counts for more
    /// than <see cref="LongestFrame"/>.
    /// </summary>
    public static double Hand { get; private set; }

    /// <summary>The date by this machine's clock, in universal time. The game's timers use a date that a server has confirmed.</summary>
    public static DateTime MachineDate => dateAtStart?.AddSeconds(Unscaled) ?? DateTime.UtcNow;

    /// <summary>Whether a window plays the game; false while code runs the frames itself.</summary>
    public static bool IsLive
    {
        get => wall.IsRunning;
        set
        {
            if (value)
                wall.Start();
            else
                wall.Stop();
        }
    }

    /// <summary>Sets the date. From now on only frames move it on, so that a run can be repeated exactly.</summary>
    public static void SetMachineDate(DateTime now) => dateAtStart = now.AddSeconds(-Unscaled);

    internal static void PassForHand(double seconds) => Hand += seconds;

    internal static void BeginFrame(double realSeconds)
    {
        Frame++;
        Unscaled += realSeconds;
        UnscaledDelta = (float)realSeconds;
        double scaled = IsHalted ? 0 : Math.Min(realSeconds * Scale, LongestFrame);
        Scaled += scaled;
        Delta = (float)scaled;
        owed += scaled;
    }

    /// <summary>Moves fixed time on by a step, if one is due in this frame. After a step that pauses the game none is.</summary>
    internal static bool TakeFixedStep()
    {
        const double rounding = 1e-6;
        if (IsHalted || Scale <= 0 || owed < StepLength - rounding)
            return false;
        owed -= StepLength;
        steps++;
        return true;
    }

    internal static void Reset()
    {
        wall.Reset();
        dateAtStart = null;
        owed = 0;
        steps = 0;
        Frame = 0;
        Scaled = 0;
        Unscaled = 0;
        Hand = 0;
        Delta = 0;
        UnscaledDelta = 0;
        Scale = 1;
        IsHalted = false;
    }
}
