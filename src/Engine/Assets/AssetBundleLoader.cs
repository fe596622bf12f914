namespace Skelmoor.Engine;

/// <summary>
/// The bundles of one folder by key. Each is loaded once and gives its main asset, which is named like the bundle; it stays until it is
/// unloaded, its last counted reference is released, or the loader is disposed of.
/// </summary>
/// <typeparam name="TKey">its text in lower case is the name of the bundle</typeparam>
/// <typeparam name="TValue">type of the main asset; nullable where that may be missing</typeparam>
/// <param name="allowMissingMainAsset">whether a bundle may lack its main asset; otherwise loading it throws</param>
public partial class AssetBundleLoader<TKey, TValue>(string pathPrefix, bool allowMissingMainAsset = false) : IDisposable
    where TKey : notnull
    where TValue : class?
{
    sealed record Entry(Bundle Bundle, TValue MainAsset);

    readonly SortedDictionary<string, Entry> loadedBundles = new(StringComparer.Ordinal);

    /// <summary>The callbacks that wait for a bundle; a key stands here as long as its load is under way.</summary>
    readonly Dictionary<TKey, List<Action<TValue>>> asyncCallbacks = [];

    bool disposed;

    public string PathPrefix { get; } = pathPrefix;
    public string PathPrefixWithSlash => PathPrefix + "/";

    public static string KeyToBundleName(TKey key) => key.ToString()!.ToLowerInvariant();

    /// <summary>Returns the main asset of a bundle, which is loaded first if it isn't there yet.</summary>
    /// <param name="mainAssetName">for a main asset that isn't named like its bundle; only the first load heeds it</param>
    public virtual TValue LoadBundle(TKey key, string? mainAssetName = null)
    {
        string bundleName = KeyToBundleName(key);
        if (!loadedBundles.TryGetValue(bundleName, out var entry))
        {
            entry = MakeEntry(Bundles.Load(PathPrefixWithSlash + bundleName), bundleName, mainAssetName ?? bundleName);
            loadedBundles.Add(bundleName, entry);
        }
        return entry.MainAsset;
    }

    /// <param name="onLoaded">gets the main asset in a later frame, or at once if the bundle is loaded</param>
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
        Bundles.LoadAsync(PathPrefixWithSlash + bundleName, bundle => OnArrived(key, bundleName, bundle));
    }

    void OnArrived(TKey key, string bundleName, Bundle? bundle)
    {
        asyncCallbacks.Remove(key, out var callbacks);
        if (disposed || callbacks is not { Count: > 0 })
        {
            bundle?.Unload();
            return;
        }
        // LoadBundle may have been faster: the bundle whose asset it gave out stays.
        if (loadedBundles.ContainsKey(bundleName))
            bundle?.Unload();
        else
            loadedBundles.Add(bundleName, MakeEntry(bundle, bundleName, bundleName));
        foreach (var callback in callbacks)
        {
            // A callback may unload the bundle.
            if (!loadedBundles.TryGetValue(bundleName, out var entry))
                return;
            Log.Guard(callback, entry.MainAsset);
        }
    }

    Entry MakeEntry(Bundle? bundle, string bundleName, string assetName)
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
            entry.Bundle.Unload();
        else if (throwIfNotLoaded)
            throw new InvalidOperationException("UnloadBundle(). Bundle not loaded: " + bundleName);
    }

    public void UnloadAll()
    {
        foreach (var entry in loadedBundles.Values)
            entry.Bundle.Unload();
        loadedBundles.Clear();
    }

    /// <summary>Unloads everything. Loads that are under way and later releases do nothing.</summary>
    public virtual void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        UnloadAll();
    }
}
