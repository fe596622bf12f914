namespace Skelmoor;

/// <summary>
/// The background sounds of a map area: a quiet loop and occasional calls, such as birds. Only that area's clips are loaded, for the
/// duration of one battle.
/// </summary>
public sealed class SoundsPlace(SceneObject owner) : SoundSet
{
    readonly AudioSource sourceAmbience = AddAmbientSource(owner);
    readonly AudioSource sourceCall = AddAmbientSource(owner);
    SoundClip[] calls = [];

    static AudioSource AddAmbientSource(SceneObject owner) => owner.Add(new AudioSource { Group = SoundManager.AmbientSoundGroup });

    protected override void OnCreate() => Manager.AddBattleAudioChecker(sourceAmbience, isGamePaused => !isGamePaused);

    public void PlayAmbience(int setId)
    {
        calls = SoundFiles.GetTakes($"soundsCall{setId}");
        Play(SoundFiles.Get($"soundBed{setId}"), sourceAmbience, loop: true, checkAlreadyPlaying: true);
    }

    public void PlayCall()
    {
        // There are none before PlayAmbience.
        if (calls.Length > 0)
            PlayRandom(calls, sourceCall);
    }
}
