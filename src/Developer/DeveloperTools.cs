using Skelmoor.Leaderboards;

namespace Skelmoor.Debugging;

/// <summary>Makes the game a developer's, with all the ways that lead from it into these tools.</summary>
static class DeveloperTools
{
    /// <summary>Call it before anything of the game has run, for much of it asks for which kind of program it runs.</summary>
    public static void Install()
    {
        Game.IsProduction = false;
        ProfileMenu.OpenDeveloperMenu = static () =>
            MenuManager.Instance.Present<DebugMenu>(null, MenuManager.PresentMenuOptions.HideAllMenus);
        BattleScene.AddDeveloperPanel = DebugManager.Add;
        GameCenterStub.Picker = static (players, choose) =>
            MenuManager.Instance.Present<DebugMenuPlayers>(menu => menu.Init(players, choose));
        WeeklyEventManager.MakeFakeCommunication = static events => new WECommunicationFake(events);
        SoundList.Played += DebugManager.ShowSound;
    }
}
