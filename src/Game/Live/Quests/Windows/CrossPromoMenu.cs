/*
 * Fills the shared quest window with a fixed figure, title and text and one download button, and
 * tells CrossPromoQuestBV each time it is shown.
 */
namespace Skelmoor;

/// <summary>Invites the player to the publisher's other game, whose page opens after this window closes.</summary>
public sealed class CrossPromoMenu : QuestGiverMenu
{
    const string KeyPrefix = "gui.menu.crosspromo.BV.";

    protected override void Build(SceneObject content)
    {
        base.Build(content);
        SetContent("h_hero", KeyPrefix + "Title.Download", Texts.Get(KeyPrefix + "Descr.Download"));

        ButtonsArea.AddGreenButton(Texts.GetUpper(KeyPrefix + "Button.Download"),
            TextAnchor.MiddleCenter, 0, 0, ColumnWidth, ButtonHeight, size: 20).Clicked = () =>
        {
            // Registered before the close request, so that the action is already in place when the
            // window hides.
            WhenHidden(() => NativeSettings.OpenUrl(PlatformConstants.DownloadBV));
            RaiseMenuClosed();
        };
    }

    public override void Show()
    {
        base.Show();
        SpecialQuestManager.Instance.CrossPromoQuestBV.MenuShowed();
    }
}
