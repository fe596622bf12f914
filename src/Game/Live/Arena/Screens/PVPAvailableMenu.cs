using Skelmoor.Leaderboards;

namespace Skelmoor;

/// <summary>Explains the arena, and opens it if it is unlocked.</summary>
[BundleMenu]
public sealed class PVPAvailableMenu : WindowMenu
{
    SceneObject buttonOk = null!, lockedNote = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -10, 380, 160);
        window.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleLeft, 78, 4, scale: 1.2f);
        window.AddIcon("league/league-" + PVPManager.TotalLeaguesCount, TextAnchor.MiddleLeft, 78, 4, scale: 1.25f);
        window.AddSentence(Texts.Get("menu.PVPAvailable.Description"), TextAnchor.MiddleLeft, 150, 8, width: 208);
        lockedNote = window.AddSentence(
            Texts.Get("menu.PVPAvailable.Locked"), TextAnchor.LowerCenter, 0, 24, paletteIndex: TextColorPalette.BadNote).Object;

        var button =
            window.AddGreenButton(Texts.GetUpper("gui.menu.pvp.battleGui.fight"), TextAnchor.LowerCenter, 0, -16, 140, 44, size: 20);
        button.Clicked = () => LeaderboardService.Instance.AuthenticateAndExecuteActionOrShowWarning(
            this, () => PVPMenu.Open(MenuManager.PresentMenuOptions.HideAllMenus));
        buttonOk = button.Object;
        window.AddTitle(Texts.GetUpper("menu.PVPAvailable.Caption"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public void Init()
    {
        buttonOk.Active = PVPManager.Instance.PVPAvailabilityState == PVPManager.PVPAvailability.FightAvailable;
        lockedNote.Active = !buttonOk.Active;
    }

    public override void Focus() => EventSystem.Select(buttonOk);

    public override void Hide()
    {
        PVPManager.Instance.OnPVPAvailableMenuShowed();
        base.Hide();
    }
}
