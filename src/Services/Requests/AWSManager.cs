using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Sends the calls of cloud functions. <see cref="Init"/> comes before the first of them.</summary>
public sealed class AWSManager
{
    KORV.MyMainThreadDispatcher? mainThreadDispatcher;

    public static AWSManager Instance { get; } = new();

    public KORV.MyMainThreadDispatcher MainThreadDispatcher =>
        mainThreadDispatcher.Exists() ? mainThreadDispatcher : throw new InvalidOperationException("AWSManager.Init comes first");

    /// <summary>Makes the dispatcher and starts the local services.</summary>
    public void Init()
    {
        mainThreadDispatcher = new SceneObject(nameof(AWSManager)) { Persistent = true }.Add<KORV.MyMainThreadDispatcher>();
        LocalServices.Start();
    }
}
