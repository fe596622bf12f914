using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Provides the dispatcher for calls of cloud functions.</summary>
public sealed class AWSManager
{
    KORV.MyMainThreadDispatcher? mainThreadDispatcher;

    public static AWSManager Instance { get; } = new();

    public KORV.MyMainThreadDispatcher MainThreadDispatcher =>
        mainThreadDispatcher.Exists() ? mainThreadDispatcher : throw new InvalidOperationException("AWSManager.Init comes first");

    /// <summary>Creates the dispatcher and starts the local services. Call this before any request.</summary>
    public void Init()
    {
        mainThreadDispatcher = new SceneObject(nameof(AWSManager)) { Persistent = true }.Add<KORV.MyMainThreadDispatcher>();
        LocalServices.Start();
    }
}
