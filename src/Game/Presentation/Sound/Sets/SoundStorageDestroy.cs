namespace Skelmoor;

/// <summary>Gives a set's bundle back when the set goes, whoever destroyed it.</summary>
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
