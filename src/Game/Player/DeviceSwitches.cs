using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Turns sound and music on and off, for every screen that offers it. A change is on the disk at once.</summary>
static class DeviceSwitches
{
    public static void SwitchSound(bool isOn)
    {
        Settings.Instance.LocalSave.IsSoundOn = isOn;
        if (isOn)
            SoundManager.Instance?.Init();
        else
            SoundManager.Instance?.UnloadAll();
        Save();
    }

    /// <param name="track">plays if the music comes on</param>
    public static void SwitchMusic(bool isOn, AudioPlayer.MusicTrack track)
    {
        Settings.Instance.LocalSave.IsMusicOn = isOn;
        AudioPlayer.Instance.ApplyMusicSettings(track);
        Save();
    }

    public static void Save() => SaveGameService.Instance.SaveUserData("settings", SaveGameService.SaveMode.OnlyLocal);
}
