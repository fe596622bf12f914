using Skelmoor.Leaderboards;

namespace Skelmoor.Debugging;

/// <summary>All ways that lead from the game into its developer tools. The store build never opens them.</summary>
static class DeveloperTools
{
    public static void Install()
    {
        ProfileMenu.OpenDeveloperMenu = static () => MenuManager.Instance.Present<DebugMenu>(null, MenuManager.PresentMenuOptions.HideAllMenus);
        BattleScene.AddDeveloperPanel = DebugManager.Add;
        GameCenterStub.Picker = static (players, choose) => MenuManager.Instance.Present<DebugMenuPlayers>(menu => menu.Init(players, choose));
        SoundList.Played += DebugManager.ShowSound;
    }
}
