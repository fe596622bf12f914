using Skelmoor.Skedra;
using Skelmoor.WebConfig;

namespace Skelmoor;

/// <summary>
/// Gives the configuration to all its readers, once a run. It is the game's own table, unless the other part finds a newer one.
/// </summary>
public sealed partial class WebConfigLoader
{
    /// <param name="error">the error of the last download, even if another table was taken in its place</param>
    public delegate void ConfigApplyingFinishedDelegate(bool success, string? error);

    /// <summary>The file of the game's own table, which the baker makes.</summary>
    internal const string DefaultConfig = "config/primarydata.json";

    LoadOperation configApplyStatus;

    public static WebConfigLoader Instance { get; } = new();

    public static ConfigPipeline Readers { get; } = new(ConfigReaders.InOrder);

    public float GetProgress() => configApplyStatus == LoadOperation.Success ? 1 : 0;

    /// <summary>
    /// Applies the configuration and calls back. Does neither while an earlier call is running or after one has succeeded.
    /// </summary>
    public void ApplyConfig(ConfigApplyingFinishedDelegate onConfigApplyingFinished)
    {
        if (configApplyStatus is LoadOperation.InProgress or LoadOperation.Success)
            return;
        configApplyStatus = LoadOperation.InProgress;
        Game.Instance.RunRoutineOnSceneObject(CoMain(onConfigApplyingFinished), Segment.Realtime);
    }

    IEnumerator<float> CoMain(ConfigApplyingFinishedDelegate onConfigApplyingFinished)
    {
        // The game's own table must be good, whatever another source brings later: it is the last resort.
        if (!ReadAndApplyDefaultConfig())
            Log.Warning("Default config check failed. Bring the sources in content/config up to date.");
        didApply = false;
        onlineError = null;
        if (!SkipWebConfigDownload)
            yield return Timing.WaitFor(CoApplyNewerConfig());
        if (!didApply && !SkipWebConfigDownload && Trial.IsABTestingActive)
            Log.Line("Not using default config when AB testing.");
        else if (!didApply && ReadAndApplyDefaultConfig())
        {
            didApply = true;
            Log.Line("Applied DEFAULT config");
        }
        yield return Timing.WaitForFrame;
        configApplyStatus = didApply ? LoadOperation.Success : LoadOperation.Failed;
        onConfigApplyingFinished(didApply, onlineError);
    }

    static bool ReadAndApplyDefaultConfig()
    {
        var retriever = new ConfigRetrieverAsset(DefaultConfig);
        retriever.Retrieve((_, _) => { });
        return Apply(retriever, "default");
    }

    static bool Apply(ConfigRetriever retriever, string kind)
    {
        if (retriever.Dictionary == null)
        {
            Log.Warning($"Failed to retrieve {kind} config.");
            return false;
        }
        Log.Line($"Applying {kind.ToUpperInvariant()} config");
        bool isGood = Readers.Apply(retriever.Dictionary);
        if (!isGood)
            Log.Warning($"Failed to apply {kind} config.");
        return isGood;
    }
}
