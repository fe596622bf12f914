namespace Skelmoor;

/// <summary>Knows one screen by its class, and where it comes from.</summary>
public interface ICommonMenuGetter
{
    /// <summary>The screen, made if need be.</summary>
    CommonMenu GetMenu(MenuManager.MenuPriority priority);

    Type GetMenuType();

    /// <summary>Lets go of what isn't needed between two showings.</summary>
    /// <param name="disposeLoader">for good</param>
    void UnloadMenu(bool disposeLoader);
}

/// <summary>A screen that stays for as long as its scene. It is put together when it is first shown.</summary>
public sealed class SimpleMenuStorage : ICommonMenuGetter
{
    readonly CommonMenu menuObject;

    public SimpleMenuStorage(Type type, SceneObject parent) : this(GameTypes.Make<CommonMenu>(type), parent) { }

    /// <param name="parent">lies under all screens of its kind</param>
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
