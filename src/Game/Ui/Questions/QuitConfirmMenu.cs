namespace Skelmoor;

/// <summary>Asks whether the game shall end. Everything but a yes means no.</summary>
public sealed class QuitConfirmMenu : YesNoMenu
{
    protected override void OnCreate()
    {
        base.OnCreate();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    protected override void SetTexts()
    {
        Title.Text = Localize("quit.confirm.menu.title").ToCapitals();
        Description.Text = Localize("quit.confirm.menu.description");
    }

    protected override void OnClickClose() => RaiseMenuClosed(warnIfAlreadyClosed: false);

    protected override void OnClickNo() => RaiseMenuClosed();

    protected override void OnClickYes() => Game.Quit();
}
