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
        Refill();
    }

    /// <summary>Writes the entries; what they say follows the game by itself.</summary>
    protected abstract void Fill();

    /// <summary>Writes the entries anew, after a change of which there are.</summary>
    protected void Refill()
    {
        Rows.Clear();
        Fill();
    }

    /// <summary>Another page takes its place, or the menu closes.</summary>
    public virtual void Close() { }

    protected static void Toast(string text) => WarningMessageManager.ShowMessage(text);

    /// <summary>A screen that takes the menu's place.</summary>
    protected static void Present<T>(Action<T>? init = null) where T : CommonMenu =>
        MenuManager.Instance.Present(init, MenuManager.PresentMenuOptions.HideAllMenus);

    protected static void ReloadMap(Action? between = null) => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map, between);
}
