namespace Skelmoor;

/// <summary>Stores or creates one screen, identified by its class.</summary>
public interface ICommonMenuGetter
{
    /// <summary>Returns the screen, creating it if needed.</summary>
    CommonMenu GetMenu(MenuManager.MenuPriority priority);

    Type GetMenuType();

    /// <summary>Frees whatever the screen doesn't need while closed.</summary>
    /// <param name="disposeLoader">whether the screen won't be shown again; makes no difference to the existing classes</param>
    void UnloadMenu(bool disposeLoader);
}

/// <summary>Keeps a screen for the scene's lifetime. The screen is built when first shown.</summary>
public sealed class SimpleMenuStorage : ICommonMenuGetter
{
    readonly CommonMenu menuObject;

    public SimpleMenuStorage(Type type, SceneObject parent) : this(GameTypes.Create<CommonMenu>(type), parent) { }

    /// <param name="parent">parent of all screens with the same priority</param>
    public SimpleMenuStorage(CommonMenu menu, SceneObject parent)
    {
        menuObject = menu;
        var root = new SceneObject(menu.MenuName, parent, active: false);
        root.Add<Rect>().Stretch();
        root.Add(menu);
    }

    public CommonMenu GetMenu(MenuManager.MenuPriority priority) => menuObject;

    public Type GetMenuType() => menuObject.GetType();

    public void UnloadMenu(bool disposeLoader) { }
}
