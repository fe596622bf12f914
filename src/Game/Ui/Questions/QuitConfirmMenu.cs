namespace Skelmoor;

/// <summary>Asks whether to quit the game. Only the yes button quits.</summary>
public sealed class QuitConfirmMenu : YesNoMenu
{
    protected override void OnCreate()
    {
        base.OnCreate();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    /// <summary>Selects the no button: a player who presses Enter too early goes on playing.</summary>
    public override void Focus() => EventSystem.Select(ButtonNo.Object);

    protected override void SetTexts()
    {
        Title.Text = Texts.GetUpper("quit.confirm.menu.title");
        Description.Text = Texts.Get("quit.confirm.menu.description");
    }

    // Usually the close button has already closed the window.
    protected override void OnClickClose() => RaiseMenuClosed(warnIfAlreadyClosed: false);

    protected override void OnClickNo() => RaiseMenuClosed();

    protected override void OnClickYes() => Game.Quit();
}
