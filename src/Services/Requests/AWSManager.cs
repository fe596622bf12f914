using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Makes what calls of cloud functions need, before the first of them.</summary>
public sealed class AWSManager
{
    KORV.MyMainThreadDispatcher? mainThreadDispatcher;

    public static AWSManager Instance { get; } = new();

    public KORV.MyMainThreadDispatcher MainThreadDispatcher =>
        mainThreadDispatcher.Exists() ? mainThreadDispatcher : throw new InvalidOperationException("AWSManager.Init comes first");

    public void Init()
    {
        mainThreadDispatcher = new SceneObject(nameof(AWSManager)) { Persistent = true }.Add<KORV.MyMainThreadDispatcher>();
        LocalServices.Start();
    }
}
