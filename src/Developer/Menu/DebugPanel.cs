namespace Skelmoor.Debugging;

/// <summary>One page of the developer menu: a list of entries.</summary>
public abstract class DebugPanel
{
    protected DebugMenu Menu { get; private set; } = null!;
    protected DebugRows Rows => Menu.Rows;

    protected static Settings.LocalSaveData Switches => Settings.Instance.LocalSave;

    public void Open(DebugMenu menu)
    {
        Menu = menu;
        Refresh();
    }

    /// <summary>Adds the entries. Their texts are updated automatically.</summary>
    protected abstract void AddEntries();

    /// <summary>Removes all entries and adds the current ones.</summary>
    protected void Refresh()
    {
        Rows.Clear();
        AddEntries();
    }

    /// <summary>Called when another page is opened or the menu closes.</summary>
    public virtual void Close() { }

    protected static void Toast(string text) => WarningMessageManager.ShowMessage(text);

    /// <summary>Shows a screen instead of the menu.</summary>
    protected static void Present<T>(Action<T>? init = null) where T : CommonMenu =>
        MenuManager.Instance.Present(init, MenuManager.PresentMenuOptions.HideAllMenus);

    /// <param name="betweenScenes">called while there is no map</param>
    protected static void ReloadMap(Action? betweenScenes = null) =>
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map, betweenScenes);
}
