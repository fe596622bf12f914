namespace Skelmoor;

/// <summary>Asks for confirmation before the deck editor drops unsaved changes.</summary>
public sealed class UnsavedDeckMenu : YesNoMenu
{
    Action onConfirmed = () => { };

    /// <param name="deckNumber">the changed deck's number, as on its button</param>
    public void Init(int deckNumber, Action onConfirmed)
    {
        this.onConfirmed = onConfirmed;
        Description.Text = Texts.Format("gui.menu.pvp.editDeck.unsaved", deckNumber);
    }

    protected override void SetTexts() => Title.Text = Texts.GetUpper("gui.menu.pvp.editDeck.unsavedTitle");

    // The close button has already closed the window, which keeps the changes.
    protected override void OnClickClose() { }

    protected override void OnClickNo() => RaiseMenuClosed();

    protected override void OnClickYes()
    {
        onConfirmed();
        RaiseMenuClosed();
    }
}
