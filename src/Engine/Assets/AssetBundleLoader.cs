namespace Skelmoor.Engine;

/// <summary>
/// Loads the bundles of one folder by key, each only once. A bundle's main asset has the same name as the bundle. Bundles stay loaded
/// until they are unloaded, their last counted reference is released, or the loader is disposed.
/// </summary>
/// <typeparam name="TKey">its lower-case text is the bundle's name</typeparam>
/// <typeparam name="TValue">type of the main asset; nullable if that may be missing</typeparam>
/// <param name="allowMissingMainAsset">whether a bundle may lack its main asset; otherwise loading it throws</param>
public partial class AssetBundleLoader<TKey, TValue>(string pathPrefix, bool allowMissingMainAsset = false) : IDisposable
    where TKey : notnull
    where TValue : class?
{
    sealed record Entry(Bundle Bundle, TValue MainAsset);

    /// <summary>By name, and sorted, so that they are always unloaded in the same order.</summary>
    readonly SortedDictionary<string, Entry> loadedBundles = new(StringComparer.Ordinal);

    /// <summary>Callbacks waiting for each bundle that is being loaded.</summary>
    readonly Dictionary<TKey, List<Action<TValue>>> asyncCallbacks = [];

    bool disposed;

    public string PathPrefix { get; } = pathPrefix;
    public string PathPrefixWithSlash => PathPrefix + "/";

    public static string KeyToBundleName(TKey key) => key.ToString()!.ToLowerInvariant();

    /// <summary>Returns the main asset of a bundle, loading the bundle if needed.</summary>
    /// <param name="mainAssetName">the main asset's name if it differs from the bundle's; only used by the first load</param>
    public virtual TValue LoadBundle(TKey key, string? mainAssetName = null)
    {
        string bundleName = KeyToBundleName(key);
        if (!loadedBundles.TryGetValue(bundleName, out var entry))
        {
            entry = CreateEntry(AssetBundleUtils.LoadBundle(PathPrefixWithSlash + bundleName), bundleName, mainAssetName ?? bundleName);
            loadedBundles.Add(bundleName, entry);
        }

        return entry.MainAsset;
    }

    /// <param name="onLoaded">receives the main asset in a later frame, or immediately if the bundle is loaded</param>
    public void LoadBundleAsync(TKey key, Action<TValue> onLoaded)
    {
        string bundleName = KeyToBundleName(key);
        if (loadedBundles.TryGetValue(bundleName, out var entry))
        {
            onLoaded(entry.MainAsset);
            return;
        }

        if (asyncCallbacks.TryGetValue(key, out var callbacks))
        {
            callbacks.Add(onLoaded);
            return;
        }

        asyncCallbacks.Add(key, [onLoaded]);
        AssetBundleUtils.LoadBundleAsync(PathPrefixWithSlash + bundleName, bundle => OnBundleLoaded(key, bundleName, bundle));
    }

    void OnBundleLoaded(TKey key, string bundleName, Bundle? bundle)
    {
        var callbacks = asyncCallbacks[key];
        asyncCallbacks.Remove(key);

        // All references may have been released while the bundle was loading. DoReleaseReference has removed their callbacks.
        if (disposed || callbacks.Count == 0)
        {
            bundle?.Unload();
            return;
        }

        // If LoadBundle has loaded the bundle meanwhile, that one is kept, because its asset is in use.
        if (loadedBundles.ContainsKey(bundleName))
            bundle?.Unload();
        else
            loadedBundles.Add(bundleName, CreateEntry(bundle, bundleName, bundleName));

        foreach (var callback in callbacks)
        {
            // A callback may unload the bundle.
            if (!loadedBundles.TryGetValue(bundleName, out var entry))
                return;

            Log.SafeInvoke(callback, entry.MainAsset);
        }
    }

    Entry CreateEntry(Bundle? bundle, string bundleName, string assetName)
    {
        if (bundle == null)
            throw new InvalidOperationException($"AssetBundle not found at path '{PathPrefixWithSlash}{bundleName}'");

        var mainAsset = bundle.Get<TValue>(assetName);
        if (mainAsset != null || allowMissingMainAsset)
            return new(bundle, mainAsset!);

        bundle.Unload();
        throw new InvalidOperationException($"Failed to load asset {assetName} from bundle {bundleName}");
    }

    public void UnloadBundle(TKey key, bool throwIfNotLoaded)
    {
        string bundleName = KeyToBundleName(key);
        if (loadedBundles.Remove(bundleName, out var entry))
        {
            Log.Info($"Unloading bundle {PathPrefixWithSlash}{bundleName} at {Clock.Frame} ticks");
            entry.Bundle.Unload();
        }
        else if (throwIfNotLoaded)
            throw new InvalidOperationException("UnloadBundle(). Bundle not loaded: " + bundleName);
    }

    public void UnloadAll()
    {
        foreach (var entry in loadedBundles.Values)
            entry.Bundle.Unload();

        loadedBundles.Clear();
    }

    /// <summary>Unloads everything. Pending loads and later releases do nothing.</summary>
    public virtual void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        UnloadAll();
    }
}
