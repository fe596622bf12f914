using Skelmoor.Skedra;

namespace Skelmoor.Engine;

/// <summary>Counted references: a bundle stays loaded as long as one is held.</summary>
public partial class AssetBundleLoader<TKey, TValue>
{
    readonly Dictionary<TKey, List<BundleReference>> activeReferences = [];

    /// <summary>Returns a new reference, and loads the bundle if it isn't there yet.</summary>
    public BundleReference CreateReference(TKey key) => CreateReference(key, null);

    /// <summary>Returns a new reference whose bundle comes in a later frame if it isn't there yet.</summary>
    /// <param name="onLoaded">gets the main asset, at once if the bundle is loaded, and never after the release</param>
    public BundleReference CreateAsyncReference(TKey key, Action<TValue> onLoaded) => CreateReference(key, onLoaded);

    BundleReference CreateReference(TKey key, Action<TValue>? onLoaded)
    {
        if (!activeReferences.TryGetValue(key, out var references))
        {
            references = [];
            activeReferences.Add(key, references);
        }
        CheckReferences(key, references, isAsync: onLoaded != null);

        var asset = onLoaded == null ? LoadBundle(key) : null;
        var reference = new BundleReference(this, key, asset, onLoaded);
        references.Add(reference);
        if (reference.IsAsync)
            LoadBundleAsync(key, reference.OnBundleLoadedAsync);
        return reference;
    }

    /// <summary>Throws if the bundle was loaded or unloaded by hand, or if it is wanted at once while others still wait for it.</summary>
    void CheckReferences(TKey key, List<BundleReference> references, bool isAsync)
    {
        if (loadedBundles.ContainsKey(KeyToBundleName(key)))
        {
            if (references.Count == 0)
                throw new InvalidOperationException("CreateReference, first ref, but bundle is already loaded");
            return;
        }
        if (references.Find(it => it.IsBundleLoaded) is { } bereft)
        {
            throw new InvalidOperationException(
                $"CreateReference, there are refs with IsBundleLoaded==true (Id:{bereft.Id}) but bundle {key} is not loaded");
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
        // So a bundle that is taken again in the same frame isn't loaded twice.
        yield return Timing.WaitForFrame;
        DoReleaseReference(reference);
    }

    void DoReleaseReference(BundleReference reference)
    {
        var references = activeReferences[reference.Key];
        if (!references.Remove(reference))
            throw new InvalidOperationException($"Can't release bundle reference, key {reference.Key}");
        if (asyncCallbacks.TryGetValue(reference.Key, out var callbacks))
            callbacks.Remove(reference.OnBundleLoadedAsync);
        if (references.Count == 0)
            UnloadBundle(reference.Key, throwIfNotLoaded: false);
    }

    /// <summary>One claim on a bundle, held until it is released.</summary>
    public sealed class BundleReference
    {
        static int staticIdGenerator;

        readonly AssetBundleLoader<TKey, TValue> loader;
        readonly TValue? asset;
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

        /// <summary>Whether the holder gets the asset through the callback only.</summary>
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

        /// <param name="immediately">otherwise one frame later, and not during a pause</param>
        public void Release(bool immediately)
        {
            if (released)
                return;
            released = true;
            onLoaded = null;
            loader.OnReferenceReleased(this, immediately);
        }

        /// <summary>Waits until the bundle is loaded; for a routine to yield. A release before that leaves the routine waiting.</summary>
        public float WaitUntilLoaded() => Timing.WaitFor(CoWaitUntilLoaded());

        IEnumerator<float> CoWaitUntilLoaded()
        {
            while (!IsBundleLoaded)
                yield return Timing.WaitForFrame;
        }
    }
}
