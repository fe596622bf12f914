namespace Skelmoor;

/// <summary>Keeps or makes one screen, which is known by its class.</summary>
public interface ICommonMenuGetter
{
    /// <summary>Returns the screen, and makes it if need be.</summary>
    CommonMenu GetMenu(MenuManager.MenuPriority priority);

    Type GetMenuType();

    /// <summary>Frees what the screen doesn't need while it is closed.</summary>
    /// <param name="disposeLoader">the screen won't be shown again</param>
    void UnloadMenu(bool disposeLoader);
}

/// <summary>Keeps a screen for as long as its scene lasts. The screen is put together when it is first shown.</summary>
public sealed class SimpleMenuStorage : ICommonMenuGetter
{
    readonly CommonMenu menuObject;

    public SimpleMenuStorage(Type type, SceneObject parent) : this(GameTypes.Make<CommonMenu>(type), parent) { }

    /// <param name="parent">holds all screens of the same priority</param>
    public SimpleMenuStorage(CommonMenu menu, SceneObject parent)
    {
        menuObject = menu;
        var place = new SceneObject(menu.MenuName, parent, active: false);
        place.Add<Rect>().Stretch();
        place.Add(menu);
    }

    public CommonMenu GetMenu(MenuManager.MenuPriority priority) => menuObject;

    public Type GetMenuType() => menuObject.GetType();

    public void UnloadMenu(bool disposeLoader) { }
}
