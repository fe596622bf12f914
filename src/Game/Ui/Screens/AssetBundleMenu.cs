namespace Skelmoor;

/// <summary>Marks a large screen that only exists while it is open; see <see cref="AssetBundleMenu"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BundleMenuAttribute : Attribute;

/// <summary>Creates a large screen on demand, and destroys it after it has closed.</summary>
/// <param name="parent">parent of all screens with the same priority</param>
public sealed class AssetBundleMenu(Type type, SceneObject parent) : ICommonMenuGetter
{
    SimpleMenuStorage? storage;

    public CommonMenu GetMenu(MenuManager.MenuPriority priority)
    {
        storage ??= new SimpleMenuStorage(type, parent);
        return storage.GetMenu(priority);
    }

    public Type GetMenuType() => type;

    public void UnloadMenu(bool disposeLoader)
    {
        if (storage == null)
            return;

        // Any priority returns the same screen, because the storage has only one.
        storage.GetMenu(MenuManager.MenuPriority.Normal).Object.Destroy();
        storage = null;

        if (Game.Instance.Exists())
            Game.Instance.RuntimeAssetUtils.UnloadUnusedAssetsInNextFrame(doGarbageCollect: true);
    }
}
