namespace Skelmoor;

/// <summary>Unloads a set's bundle when the set is destroyed, unless a newer set has replaced it.</summary>
sealed class SoundStorageDestroy(
    SoundManager.SoundBundle bundle,
    SoundSet set,
    Dictionary<SoundManager.SoundBundle, SoundSet> bundleToInstance,
    AssetBundleLoader<SoundManager.SoundBundle, Template> loader) : Component
{
    protected override void OnDestroy()
    {
        if (bundleToInstance.GetValueOrDefault(bundle) != set)
            return;

        bundleToInstance.Remove(bundle);
        loader.UnloadBundle(bundle, throwIfNotLoaded: true);
    }
}
