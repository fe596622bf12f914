using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Stores whether the player allows vibration. Desktops can't vibrate, so this has no effect.</summary>
public sealed class VibrationController : Component
{
    public enum HapticKind { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }

    const string EnabledKey = "VibrationsEnabled";

    public static bool SupportsVibrations => false;

    public static bool VibrationsEnabled { get; private set; } = true;

    protected override void OnCreate() => VibrationsEnabled = Preferences.GetInt(EnabledKey, SupportsVibrations ? 1 : 0) == 1;

    public static void ToggleVibrations()
    {
        VibrationsEnabled = !VibrationsEnabled;
        Preferences.Set(EnabledKey, VibrationsEnabled ? 1 : 0);
    }

    public static void PlayVibration(HapticKind kind) { }
}
