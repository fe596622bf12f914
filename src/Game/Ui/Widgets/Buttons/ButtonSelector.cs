namespace Skelmoor;

/// <summary>Shows one of several buttons, depending on how the player currently pays.</summary>
public sealed class ButtonSelector : Component
{
    /// <summary>The buttons in order. The last one signs in with an account.</summary>
    public enum ButtonType { Normal, Video, Fuel, Facebook }

    public required SectionSelector Selector { get; init; }

    public required IReadOnlyList<GreenButton> Buttons { get; init; }

    public void SetActiveButton(ButtonType index) => Selector.ActiveSectionIndex = (int)index;

    public void SetActiveButton(ButtonType index, out GreenButton button, out TextV2 text)
    {
        SetActiveButton(index);
        button = Buttons[(int)index];
        text = button.Text;
    }
}
