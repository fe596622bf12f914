using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>Reference counting: a bundle stays loaded while any reference to it is held.</summary>
public partial class AssetBundleLoader<TKey, TValue>
{
    readonly Dictionary<TKey, List<BundleReference>> activeReferences = [];

    /// <summary>Returns a new reference, loading the bundle if needed.</summary>
    public BundleReference CreateReference(TKey key) => CreateReference(key, onLoaded: null);

    /// <summary>Returns a new reference without waiting for its bundle, which is loaded in a later frame if needed.</summary>
    /// <param name="onLoaded">receives the main asset, immediately if the bundle is loaded; not called after the release</param>
    public BundleReference CreateAsyncReference(TKey key, Action<TValue> onLoaded) => CreateReference(key, onLoaded);

    BundleReference CreateReference(TKey key, Action<TValue>? onLoaded)
    {
        if (!activeReferences.TryGetValue(key, out var references))
        {
            references = [];
            activeReferences.Add(key, references);
        }

        bool isAsync = onLoaded != null;
        CheckReferences(key, references, isAsync);

        var asset = isAsync ? null : LoadBundle(key);
        var reference = new BundleReference(this, key, asset, onLoaded);
        references.Add(reference);

        if (reference.IsAsync)
            LoadBundleAsync(key, reference.OnBundleLoadedAsync);

        return reference;
    }

    /// <summary>
    /// Throws if the bundle was loaded or unloaded manually, or if it is requested synchronously while an async load is pending.
    /// </summary>
    void CheckReferences(TKey key, List<BundleReference> references, bool isAsync)
    {
        if (loadedBundles.ContainsKey(KeyToBundleName(key)))
        {
            if (references.Count == 0)
                throw new InvalidOperationException("CreateReference, first ref, but bundle is already loaded");

            return;
        }

        if (references.Find(it => it.IsBundleLoaded) is { } orphan)
        {
            throw new InvalidOperationException(
                $"CreateReference, there are refs with IsBundleLoaded==true (Id:{orphan.Id}) but bundle {key} is not loaded");
        }

        if (references.Count > 0 && !isAsync)
        {
            throw new InvalidOperationException(
                $"CreateReference, bundle {key} is not loaded, there are waiting async refs, this ref must be async, maybe TODO");
        }
    }

    void OnReferenceReleased(BundleReference reference, bool releaseImmediately)
    {
        if (disposed)
            return;

        if (releaseImmediately)
            DoReleaseReference(reference);
        else
            Timing.RunRoutine(CoReleaseReferenceAfterFrame(reference));
    }

    IEnumerator<float> CoReleaseReferenceAfterFrame(BundleReference reference)
    {
        // Unloads one frame later, so that a bundle requested again in the same frame isn't reloaded.
        yield return Timing.WaitForFrame;
        DoReleaseReference(reference);
    }

    void DoReleaseReference(BundleReference reference)
    {
        var references = activeReferences[reference.Key];
        if (!references.Remove(reference))
            throw new InvalidOperationException($"Can't release bundle reference, key {reference.Key}");

        // The bundle may still be loading.
        if (asyncCallbacks.TryGetValue(reference.Key, out var callbacks))
            callbacks.Remove(reference.OnBundleLoadedAsync);

        if (references.Count == 0)
            UnloadBundle(reference.Key, throwIfNotLoaded: false);
    }

    /// <summary>A counted reference to a bundle, which keeps the bundle loaded until it is released.</summary>
    public sealed class BundleReference
    {
        static int staticIdGenerator;

        readonly AssetBundleLoader<TKey, TValue> loader;

        /// <summary>Null if the reference is async, because its asset isn't loaded yet when it is created.</summary>
        readonly TValue? asset;

        /// <summary>Null if the reference isn't async, and after its release.</summary>
        Action<TValue>? onLoaded;

        bool isLoadedAsynchronously;
        bool released;

        internal BundleReference(AssetBundleLoader<TKey, TValue> loader, TKey key, TValue? asset, Action<TValue>? onLoaded)
        {
            this.loader = loader;
            this.asset = asset;
            this.onLoaded = onLoaded;
            Key = key;
            IsAsync = onLoaded != null;
            Id = staticIdGenerator++;
        }

        public TKey Key { get; }
        public int Id { get; }

        /// <summary>Whether the asset is only available through the callback.</summary>
        public bool IsAsync { get; }

        public bool IsBundleLoaded => !IsAsync || isLoadedAsynchronously;

        /// <summary>The bundle's main asset. Throws if the reference is async or released.</summary>
        public TValue Asset
        {
            get
            {
                if (IsAsync)
                    throw new InvalidOperationException($"bundle ref '{Key}' is async");
                if (released)
                    throw new InvalidOperationException($"bundle ref '{Key}' is released");

                return asset!;
            }
        }

        internal void OnBundleLoadedAsync(TValue loaded)
        {
            if (onLoaded == null)
                return;

            isLoadedAsynchronously = true;
            onLoaded(loaded);
        }

        /// <param name="immediately">whether to release now; otherwise in the next frame, which a pause delays</param>
        public void Release(bool immediately)
        {
            if (released)
                return;

            released = true;
            onLoaded = null;
            loader.OnReferenceReleased(this, immediately);
        }

        /// <summary>
        /// Waits until the bundle is loaded; to be yielded by a routine. If the reference is released first, the routine waits forever.
        /// </summary>
        public float WaitUntilLoaded() => Timing.WaitFor(CoWaitUntilLoaded());

        IEnumerator<float> CoWaitUntilLoaded()
        {
            while (!IsBundleLoaded)
                yield return Timing.WaitForFrame;
        }
    }
}
