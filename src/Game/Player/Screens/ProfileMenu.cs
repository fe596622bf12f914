/*
 * Copies the stored settings into the controls at each Show, and writes a typed name or the tips
 * choice back to the settings. Editing a name runs from EditName through the field's callback to
 * OnNameTyped.
 */
namespace Skelmoor;

/// <summary>The player's name and rank, and the settings of this device.</summary>
public sealed partial class ProfileMenu : WindowMenu, IFrameHandler
{
    public const int MaxNameLength = 15;

    static Settings.LocalSaveData LocalSave => Settings.Instance.LocalSave;

    public override void Show()
    {
        base.Show();
        playerName.Label.Text = Settings.Instance.PlayerName;
        soundToggle.IsOn = LocalSave.IsSoundOn;
        musicToggle.IsOn = LocalSave.IsMusicOn;
        tipsToggle.IsOn = LocalSave.IsTipsEnabled;
    }

    public override void Focus() => EventSystem.Select(buttonOk.Object);

    /// <summary>Updates the fullscreen switch, because a key can also change the mode.</summary>
    public void OnFrame()
    {
        // Assigns only on a difference, so the switch isn't set again on every frame.
        if (fullScreenToggle.IsOn != Window.IsFullScreen)
            fullScreenToggle.IsOn = Window.IsFullScreen;
    }

    void EditName()
    {
        ShowEditing(true);
        playerName.Open(Settings.Instance.PlayerName, OnNameTyped);
    }

    void OnNameTyped(string? name)
    {
        // A null or empty name leaves the stored one unchanged, and the label below is then reset
        // to it.
        if (!string.IsNullOrEmpty(name))
        {
            Settings.Instance.PlayerName = name;
            NeedSyncOnHide = true;
        }

        playerName.Label.Text = Settings.Instance.PlayerName;
        ShowEditing(false);
    }

    static void SetTipsOn(bool isOn)
    {
        LocalSave.IsTipsEnabled = isOn;
        DeviceSettings.Save();
    }
}
