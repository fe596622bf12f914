using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Switches sound and music on and off for all screens, and saves the change immediately.</summary>
static class DeviceSettings
{
    public static void SetSoundOn(bool isOn)
    {
        Settings.Instance.LocalSave.IsSoundOn = isOn;

        if (isOn)
            SoundManager.Instance?.Init();
        else
            SoundManager.Instance?.UnloadAll();

        Save();
    }

    /// <param name="track">played when the music is switched on</param>
    public static void SetMusicOn(bool isOn, AudioPlayer.MusicTrack track)
    {
        Settings.Instance.LocalSave.IsMusicOn = isOn;
        AudioPlayer.Instance.ApplyMusicSettings(track);
        Save();
    }

    public static void Save() => SaveGameService.Instance.SaveUserData("settings", SaveGameService.SaveMode.OnlyLocal);
}
