namespace Skelmoor;

/// <summary>Marks a screen that is kept by an <see cref="AssetBundleMenu"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BundleMenuAttribute : Attribute;

/// <summary>A large screen that lives only while it is needed: made when it is asked for, gone when it has closed.</summary>
/// <param name="parent">lies under all screens of its kind</param>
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
