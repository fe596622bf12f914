namespace Skelmoor.Workbench;

/// <summary>Opens the timed boxes.</summary>
sealed class TimeBoxGoal : Goal
{
    static TimeBoxes Boxes => TimeBoxes.Instance;

    public override int Order => 15;

    public override bool Begin() =>
        Boxes.IsFeatureAvailable && (Boxes.CanClaim || Boxes.IsUnseen) && Player.PressImage("icons/menu_luggage");
}
