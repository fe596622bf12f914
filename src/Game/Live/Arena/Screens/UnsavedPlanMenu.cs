namespace Skelmoor;

/// <summary>Asks the player before the editor of his defence turns to another deck and drops unsaved changes.</summary>
public sealed class UnsavedPlanMenu : YesNoMenu
{
    Action leave = static () => { };

    /// <param name="plan">the number of the changed deck, as on its button</param>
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
