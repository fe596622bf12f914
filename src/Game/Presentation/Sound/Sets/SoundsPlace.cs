namespace Skelmoor;

/// <summary>
/// The background sounds of a part of the map: a quiet loop, and now and then a single call, such as a bird's. Only the clips of that part
/// are read, for the length of one battle.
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
        // before PlayBed there are none
        if (calls.Length > 0)
            PlayAny(calls, sourceCall);
    }
}
