using Skelmoor.Skedra;
using Skelmoor.WebConfig;

namespace Skelmoor;

/// <summary>
/// Brings the configuration to all its readers, once a run. It is the game's own table; another source would be asked before it.
/// </summary>
public sealed class WebConfigLoader
{
    /// <param name="error">only if it failed</param>
    public delegate void ConfigApplyingFinishedDelegate(bool success, string? error);

    /// <summary>The table that the baker joined.</summary>
    internal const string DefaultConfig = "config/primarydata.json";

    LoadOperation configApplyStatus;

    public static WebConfigLoader Instance { get; } = new();

    public static ConfigPipeline Readers { get; } = new(ConfigReaders.InOrder);

    public float GetProgress() => configApplyStatus == LoadOperation.Success ? 1 : 0;

    /// <summary>Does nothing, and never calls back, while it is at it or once it has succeeded.</summary>
    public void ApplyConfig(ConfigApplyingFinishedDelegate onConfigApplyingFinished)
    {
        if (configApplyStatus is LoadOperation.InProgress or LoadOperation.Success)
            return;
        configApplyStatus = LoadOperation.InProgress;
        Game.Instance.RunRoutineOnSceneObject(CoMain(onConfigApplyingFinished), Segment.Realtime);
    }

    IEnumerator<float> CoMain(ConfigApplyingFinishedDelegate onConfigApplyingFinished)
    {
        // whatever another source brings later, the game's own table must be good: it is the last resort
        if (!ReadAndApplyDefaultConfig())
            Log.Warning("Default config check failed. Bring the sources in content/config up to date.");
        bool didApply = ReadAndApplyDefaultConfig();
        if (didApply)
            Log.Line("Applied DEFAULT config");
        yield return Timing.WaitForFrame;
        configApplyStatus = didApply ? LoadOperation.Success : LoadOperation.Failed;
        onConfigApplyingFinished(didApply, null);
    }

    static bool ReadAndApplyDefaultConfig()
    {
        var retriever = new ConfigRetrieverAsset(DefaultConfig);
        retriever.Retrieve((_, _) => { });
        if (retriever.Dictionary == null)
        {
            Log.Warning("Failed to retrieve default config.");
            return false;
        }
        Log.Line("Applying DEFAULT config");
        bool isGood = Readers.Apply(retriever.Dictionary);
        if (!isGood)
            Log.Warning("Failed to apply default config.");
        return isGood;
    }
}
