namespace Skelmoor;

/// <summary>The row for sound and vibration in a <see cref="DropDownMenu"/>. Its icons stay as they were put up.</summary>
public sealed class DropDownMenuToggles : Component
{
    public Image? SoundIcon { get; init; }
    public Image? VibrationIcon { get; init; }

    public static void UpdateIconState() { }

    public static void ToggleSounds() { }

    public static void ToggleVibrations() { }
}
