namespace Skelmoor;

/// <summary>The button that leads back, and says so in the player's language.</summary>
public sealed class BackButton : GreenButton
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Text.Text = Texts.Capitals("gui.btn.back");
    }
}
