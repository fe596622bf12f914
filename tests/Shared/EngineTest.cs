using Skelmoor.Engine;
using Xunit;

// The engine's clocks and lists are one for a process, as they are for the game.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Skelmoor.Tests;

/// <summary>A fresh engine for each test, driven by hand. An exception that the engine logged fails the test unless it is expected.</summary>
public abstract class EngineTest : IDisposable
{
    protected List<Exception> Errors { get; } = [];
    protected List<string> Lines { get; } = [];

    /// <summary>Whoever has more than the engine puts it in order here before each test.</summary>
    internal static event Action Preparing = delegate { };

    protected EngineTest()
    {
        Frame.Reset();
        Preparing();
        Log.Received += Note;
    }

    void Note(LogType type, string text, Exception? error)
    {
        // Workers log too.
        lock (Lines)
            Lines.Add(text);
        if (error != null)
            Errors.Add(error);
    }

    /// <summary>Lets frames of that many fixed steps pass.</summary>
    protected static void Frames(int count, int steps = 1)
    {
        for (int i = 0; i < count; i++)
            Frame.Run(steps * Clock.StepLength);
    }

    /// <summary>Takes the errors that the test expected.</summary>
    protected Exception TakeError()
    {
        var error = Assert.Single(Errors);
        Errors.Clear();
        return error;
    }

    public virtual void Dispose()
    {
        Log.Received -= Note;
        Frame.Reset();
        Assert.Empty(Errors);
        GC.SuppressFinalize(this);
    }
}
