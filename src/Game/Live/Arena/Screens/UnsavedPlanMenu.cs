namespace Skelmoor;

/// <summary>Asks for confirmation before the defence editor switches decks and drops unsaved changes.</summary>
public sealed class UnsavedPlanMenu : YesNoMenu
{
    Action leave = static () => { };

    /// <param name="plan">the changed deck's number, as on its button</param>
    public void Init(int plan, Action leave)
    {
        this.leave = leave;
        Description.Text = Texts.Fill("gui.menu.pvp.editDeck.unsaved", plan);
    }

    protected override void SetTexts() => Title.Text = Texts.Capitals("gui.menu.pvp.editDeck.unsavedTitle");

    protected override void OnClickClose() { }

    protected override void OnClickNo() => RaiseMenuClosed();

    protected override void OnClickYes()
    {
        leave();
        RaiseMenuClosed();
    }
}
