using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>
/// Returns the assets of the bundle with that name (in lower case), or null if there is no such bundle. Disposable assets are disposed
/// with the bundle, so each call must create new ones.
/// </summary>
public delegate IEnumerable<(string Name, object Asset)>? BundleSource(string name);

/// <summary>Loads bundles. Each folder has its own source.</summary>
public static class AssetBundleUtils
{
    static readonly Dictionary<string, BundleSource> sources = [];

    /// <param name="folder">the path up to its last "/"</param>
    public static void Register(string folder, BundleSource source) => sources[folder] = source;

    /// <summary>Returns the bundle, which the caller has to unload, or null if there is none.</summary>
    public static Bundle? LoadBundle(string path)
    {
        int slash = path.LastIndexOf('/');
        if (slash < 0 || !sources.TryGetValue(path[..slash], out var source))
            return null;

        return source(path[(slash + 1)..]) is { } assets ? new Bundle(path, assets) : null;
    }

    /// <summary>Loads a bundle in the next frame, even during a pause. A routine can wait for the handle.</summary>
    public static RoutineHandle LoadBundleAsync(string path, Action<Bundle?> onLoaded) =>
        Timing.RunRoutine(CoLoadBundle(path, onLoaded), Segment.Realtime);

    static IEnumerator<float> CoLoadBundle(string path, Action<Bundle?> onLoaded)
    {
        yield return Timing.WaitForFrame;

        // The callback must be called even if loading fails.
        Bundle? bundle = null;
        Log.SafeInvoke(() => bundle = LoadBundle(path));
        onLoaded(bundle);
    }
}
