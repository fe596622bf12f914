using Skelmoor.Debugging;

namespace Skelmoor.Tests;

static partial class FreshGame
{
    static partial void InstallTools() => DeveloperTools.Install();
}

/// <summary>A test that presses buttons of the developer menu on the map, and of the developer panel in a battle.</summary>
public abstract class DeveloperTest : OnMapTest
{
    protected static GameController Battle => GameController.Instance;
    protected static DebugManager BattlePanel => Battle.Hud.Canvas.GetInChildren<DebugManager>().Single();

    /// <summary>Opens the developer menu at this panel.</summary>
    protected static DebugMenu Open(string panel)
    {
        // the previous entry may have opened another screen
        for (int i = 0; i < 10 && Menus.CurrentMenu is not (null or DebugMenu); i++)
        {
            Menus.CurrentMenu.RaiseMenuClosed(warnIfAlreadyClosed: false);
            Seconds(1);
        }

        var menu = Menus.CurrentMenu as DebugMenu ?? Menus.Present<DebugMenu>(options: MenuManager.PresentMenuOptions.HideAllMenus)!;
        menu.Open(panel);
        return menu;
    }

    protected static void Press(DebugRows rows, string name) =>
        rows.AddedButtons.First(entry => entry.Name.StartsWith(name, StringComparison.Ordinal)).Press();

    protected static void Press(string panel, string name) => Press(Open(panel).Rows, name);

    /// <summary>Presses every entry of the panel over this battle, including those that only appear while others are on.</summary>
    protected static void PressAll()
    {
        HashSet<string> pressed = [];
        while (TakeNewEntry() is { } press)
        {
            press();
            Frames(3);
            // an entry may have restarted the battle, or ended it
            if (Battle.Exists() && !Battle.IsInProgress)
                Battle.RestartBattle();

            WaitForBattle();
        }

        // this entry only appears after another
        Assert.Contains("Click", pressed);

        Action? TakeNewEntry()
        {
            foreach (var (name, press) in BattlePanel.Rows.AddedButtons)
            {
                // the rest of a caption is a value
                string caption = name.Split(':')[0];
                if (pressed.Add(caption))
                    return press;
            }

            return null;
        }
    }

    /// <summary>Answers all alerts with the key for "no".</summary>
    protected static void AnswerAlerts()
    {
        while (Scene.Roots.Any(it => it is { Name: "alert", Active: true }))
        {
            Press(Key.Escape);
            Frames(20);
        }
    }

    protected static void LoadBattle(int mission)
    {
        MapController.Instance.LoadBattle(MissionsStorage.Instance.Missions[mission]);
        WaitForBattle();
    }

    protected static void WaitForBattle() =>
        WholeGame.RunUntil(() => Battle.Exists() && Battle.Tick > 0 && !SceneSwitcher.Instance.IsLoading);

    /// <summary>Runs frames until the condition is true, for up to several whole battles of a minute each.</summary>
    protected static void Await(Func<bool> isDone)
    {
        const int maxFrames = 40_000;
        for (int frame = 0; frame < maxFrames && !isDone(); frame++)
            Frames(1);

        Assert.True(isDone());
    }

    protected static void WaitForMap() => WholeGame.RunUntil(() => !Battle.Exists() && WholeGame.IsMapIdle);
}
