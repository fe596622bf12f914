using System.Diagnostics;

namespace Skelmoor.Engine;

/// <summary>
/// The game's clocks. Fixed time moves in whole steps and decides every fight; scaled time stands still in a pause;
/// unscaled time goes on. None is ever set back, not even between scenes.
/// </summary>
public static class Clock
{
    /// <summary>Length of a fixed step in seconds.</summary>
    public const double StepLength = 1 / 60.0;

    /// <summary>The same for arithmetic in floats.</summary>
    public const float Step = (float)StepLength;

    /// <summary>Times nearer than this are the same: seconds told as floats never fall on a step exactly.</summary>
    public const double Rounding = 1e-5;

    /// <summary>No frame advances the game by more, however long it took or however fast time runs.</summary>
    public const double LongestFrame = 0.05;

    static readonly Stopwatch wall = new();
    static DateTime? dateAtStart;
    static double owed;
    static long steps;

    /// <summary>Number of the frame; rises without a window too.</summary>
    public static int Frame { get; private set; }

    /// <summary>0 is a pause, 1 normal speed.</summary>
    public static double Scale { get; set; } = 1;

    /// <summary>Scaled time stands still, whatever its scale is or becomes meanwhile.</summary>
    public static bool IsHalted { get; set; }

    public static double Fixed => steps * StepLength;
    public static double Scaled { get; private set; }
    public static double Unscaled { get; private set; }

    /// <summary>Seconds by which scaled time moved in this frame.</summary>
    public static float Delta { get; private set; }
    public static float UnscaledDelta { get; private set; }

    /// <summary>Real time since the start, which moves on inside a frame too. Without a window it is the unscaled time.</summary>
    public static double Real => IsLive ? wall.Elapsed.TotalSeconds : Unscaled;

    /// <summary>
    /// Time as the player's hand has it: a hurried game doesn't hasten it, and a frame that took long counts as a short one.
    /// </summary>
    public static double Hand { get; private set; }

    /// <summary>The date by this machine's clock, in universal time. The game's timers read one that others have confirmed.</summary>
    public static DateTime MachineDate => dateAtStart?.AddSeconds(Unscaled) ?? DateTime.UtcNow;

    /// <summary>True while a window plays the game, false while code drives the frames by hand.</summary>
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

    /// <summary>From now on the date follows from the frames alone, so that a trial can be played again.</summary>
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

    /// <summary>Whether another fixed step is due in this frame. A step that pauses the game is the last one.</summary>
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
        owed = Scaled = Unscaled = Hand = 0;
        steps = 0;
        Frame = 0;
        Delta = UnscaledDelta = 0;
        Scale = 1;
        IsHalted = false;
    }
}
