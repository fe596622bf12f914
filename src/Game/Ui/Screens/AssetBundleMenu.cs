namespace Skelmoor;

/// <summary>A large screen that lives only while it is needed: made when it is asked for, gone when it has closed.</summary>
/// <param name="parent">lies under all screens of its kind</param>
public sealed class AssetBundleMenu<TMenu>(SceneObject parent) : ICommonMenuGetter where TMenu : CommonMenu, new()
{
    SimpleMenuStorage? storage;

    public CommonMenu GetMenu(MenuManager.MenuPriority priority)
    {
        storage ??= new SimpleMenuStorage(new TMenu(), parent);
        return storage.GetMenu(priority);
    }

    public Type GetMenuType() => typeof(TMenu);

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
