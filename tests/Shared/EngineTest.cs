// Tests run one after the other, because the engine's clocks and lists are static.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Skelmoor.Tests;

/// <summary>
/// A fresh engine for each test, advanced by the test. An exception or an error in the log fails the test unless it is expected.
/// A warning doesn't, so only the gallery's tests notice a missing picture.
/// </summary>
public abstract class EngineTest : IDisposable
{
    readonly List<string> errorLines = [];

    /// <summary>The logged exceptions.</summary>
    protected List<Exception> Errors { get; } = [];

    /// <summary>Everything that was logged.</summary>
    protected List<string> Lines { get; } = [];

    /// <summary>Raised before each test. Projects that test more than the engine reset the rest of the game here.</summary>
    internal static event Action Preparing = delegate { };

    protected EngineTest()
    {
        Frame.Reset();
        Preparing();
        Log.Received += OnLog;
    }

    void OnLog(LogType type, string text, Exception? error)
    {
        // worker threads log, too
        lock (Lines)
        {
            Lines.Add(text);
            if (type is LogType.Error or LogType.Assert)
                errorLines.Add(text);
        }

        if (error != null)
            Errors.Add(error);
    }

    /// <summary>Runs this many frames, each with this number of fixed steps.</summary>
    protected static void Frames(int count, int steps = 1)
    {
        for (int i = 0; i < count; i++)
            Frame.Run(steps * Clock.StepLength);
    }

    /// <summary>Holds a key for this many frames, then releases it.</summary>
    protected static void Press(Key key, int frames = 1)
    {
        Input.Press(key);
        Frames(frames);
        Input.Release(key);
        Frames(1);
    }

    /// <summary>Returns the one exception that was logged, and removes it, because the test expected it.</summary>
    protected Exception TakeError()
    {
        var error = Assert.Single(Errors);
        Errors.Clear();
        return error;
    }

    /// <summary>Removes expected errors with this text from the log. Fails if there is none.</summary>
    protected void TakeErrorLines(string part)
    {
        lock (Lines)
            Assert.True(errorLines.RemoveAll(line => line.Contains(part, StringComparison.Ordinal)) > 0, $"No error line says \"{part}\".");
    }

    /// <summary>Removes all logged errors, for a test that only checks whether the game continues after them.</summary>
    protected void ClearErrorLines()
    {
        lock (Lines)
            errorLines.Clear();
    }

    public virtual void Dispose()
    {
        Log.Received -= OnLog;
        Frame.Reset();
        Assert.Empty(Errors);
        Assert.True(errorLines.Count == 0, "Errors in the log:\n" + string.Join('\n', errorLines));
        GC.SuppressFinalize(this);
    }
}
