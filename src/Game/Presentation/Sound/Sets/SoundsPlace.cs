namespace Skelmoor;

/// <summary>
/// The background sounds of a map area: a quiet loop and occasional calls, such as birds. Only that area's clips are loaded, for the
/// duration of one battle.
/// </summary>
public sealed class SoundsPlace(SceneObject home) : SoundSet
{
    readonly AudioSource sourceBed = PlaceSource(home);
    readonly AudioSource sourceCall = PlaceSource(home);
    SoundClip[] calls = [];

    static AudioSource PlaceSource(SceneObject home) => home.Add(new AudioSource { Group = SoundManager.PlaceSoundGroup });

    protected override void OnCreate() => Manager.AddBattleAudioChecker(sourceBed, static isGamePaused => !isGamePaused);

    public void PlayBed(int setId)
    {
        calls = SoundFiles.GetTakes($"soundsCall{setId}");
        Play(SoundFiles.Get($"soundBed{setId}"), sourceBed, loop: true, checkAlreadyPlaying: true);
    }

    public void PlayCall()
    {
        // empty before PlayBed
        if (calls.Length > 0)
            PlayAny(calls, sourceCall);
    }
}
