namespace Skelmoor;

/// <summary>Gives a set's bundle back when the set is destroyed.</summary>
sealed class SoundStorageDestroy(
    SoundManager.SoundBundle bundle,
    Dictionary<SoundManager.SoundBundle, SoundSet> bundleToInstance,
    AssetBundleLoader<SoundManager.SoundBundle, Template> loader) : Component
{
    protected override void OnDestroy()
    {
        bundleToInstance.Remove(bundle);
        loader.UnloadBundle(bundle, throwIfNotLoaded: true);
    }
}
