using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Holds what sends the calls of cloud functions.</summary>
public sealed class AWSManager
{
    KORV.MyMainThreadDispatcher? mainThreadDispatcher;

    public static AWSManager Instance { get; } = new();

    public KORV.MyMainThreadDispatcher MainThreadDispatcher =>
        mainThreadDispatcher.Exists() ? mainThreadDispatcher : throw new InvalidOperationException("AWSManager.Init comes first");

    /// <summary>Makes the dispatcher and starts the local services. Comes before the first call.</summary>
    public void Init()
    {
        mainThreadDispatcher = new SceneObject(nameof(AWSManager)) { Persistent = true }.Add<KORV.MyMainThreadDispatcher>();
        LocalServices.Start();
    }
}
