namespace Skelmoor;

/// <summary>The back button, labelled in the player's language.</summary>
public sealed class BackButton : GreenButton
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Text.Text = Texts.GetUpper("gui.btn.back");
    }
}
