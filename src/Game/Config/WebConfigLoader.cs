using Skelmoor.Skedra;
using Skelmoor.WebConfig;

namespace Skelmoor;

/// <summary>
/// Loads the configuration into all its readers, once per run. Uses the game's own table unless the other part finds a newer one.
/// </summary>
public sealed partial class WebConfigLoader
{
    /// <param name="error">the error of the last download, even if another table was used instead</param>
    public delegate void ConfigApplyingFinishedDelegate(bool success, string? error);

    /// <summary>The file with the game's own table, written by the baker.</summary>
    internal const string DefaultConfigFile = "config/primarydata.json";

    LoadOperation configApplyStatus;

    public static WebConfigLoader Instance { get; } = new();

    public static ConfigPipeline Readers { get; } = new(ConfigReaders.InOrder);

    public float GetProgress() => configApplyStatus == LoadOperation.Success ? 1 : 0;

    /// <summary>
    /// Applies the configuration and calls back. Does nothing while an earlier call is running or after one has succeeded.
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
        // Check the game's own table even if a newer one follows, because it is the fallback.
        if (!ReadAndApplyDefaultConfig())
            Log.Warning("Default config check failed. Bring the sources in content/config up to date.");

        didApply = false;
        onlineError = null;

        if (!SkipWebConfigDownload)
            yield return Timing.WaitFor(CoApplyNewerConfig());

        // Without a newer table, apply the game's own again, because one that failed may have left some of its values.
        bool needsVariant = !SkipWebConfigDownload && ABTest.IsABTestingActive;
        if (!didApply && needsVariant)
            Log.Info("Not using default config when AB testing.");
        else if (!didApply && ReadAndApplyDefaultConfig())
        {
            didApply = true;
            Log.Info("Applied DEFAULT config");
        }

        // The build has checked this table, so the program belongs to another version. On Windows, that happens when the player unpacks a
        // newer one over a running game, whose file can't be replaced. Trying again wouldn't help.
        if (!didApply && SkipWebConfigDownload)
            Log.Exception(new DamagedFileException(DefaultConfigFile));

        // The callback never comes before ApplyConfig has returned.
        yield return Timing.WaitForFrame;
        configApplyStatus = didApply ? LoadOperation.Success : LoadOperation.Failed;
        onConfigApplyingFinished(didApply, onlineError);
    }

    static bool ReadAndApplyDefaultConfig()
    {
        var retriever = new ConfigRetrieverAsset(DefaultConfigFile);
        // This table is read immediately, and Apply checks the result.
        retriever.Retrieve((_, _) => { });
        return ApplyRetrievedConfig(retriever, "default");
    }

    static bool ApplyRetrievedConfig(ConfigRetriever retriever, string kind)
    {
        if (retriever.Dictionary == null)
        {
            Log.Warning($"Failed to retrieve {kind} config.");
            return false;
        }

        Log.Info($"Applying {kind.ToUpperInvariant()} config");

        bool isApplied = Readers.Apply(retriever.Dictionary);
        if (!isApplied)
            Log.Warning($"Failed to apply {kind} config.");

        return isApplied;
    }
}
