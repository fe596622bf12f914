using Skelmoor.Leaderboards;

namespace Skelmoor.Debugging;

/// <summary>Turns the game into the developers' version, and connects these tools to it.</summary>
static class DeveloperTools
{
    /// <summary>Must be called before any code of the game, much of which depends on <see cref="Game.IsProduction"/>.</summary>
    public static void Install()
    {
        Game.IsProduction = false;
        ProfileMenu.OpenDeveloperMenu = () =>
            MenuManager.Instance.Present<DebugMenu>(options: MenuManager.PresentMenuOptions.HideAllMenus);
        BattleScene.AddDeveloperPanel = DebugManager.Add;
        GameCenterStub.Picker = (players, choose) =>
            MenuManager.Instance.Present<DebugMenuPlayers>(menu => menu.Init(players, choose));
        WeeklyEventManager.CreateFakeCommunication = events => new WECommunicationFake(events);
        SoundList.Played += DebugManager.ShowSound;
    }
}
