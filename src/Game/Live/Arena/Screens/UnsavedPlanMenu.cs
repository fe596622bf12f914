namespace Skelmoor;

/// <summary>Asks before the defence's editor turns from a plan that the player has changed but not saved.</summary>
public sealed class UnsavedPlanMenu : YesNoMenu
{
    Action leave = static () => { };

    /// <param name="plan">its number on the button</param>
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
