namespace Skelmoor;

/// <summary>Marks a large screen, which lives only while it is needed: see <see cref="AssetBundleMenu"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BundleMenuAttribute : Attribute;

/// <summary>Makes a large screen when it is asked for, and destroys it when it has closed.</summary>
/// <param name="parent">holds all screens of the same priority</param>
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
        storage.GetMenu(MenuManager.MenuPriority.Normal).Object.Destroy();
        storage = null;
        if (Game.Instance.Exists())
            Game.Instance.RuntimeAssetUtils.UnloadUnusedAssetsInNextFrame(doGarbageCollect: true);
    }
}
