namespace Skelmoor;

/// <summary>
/// What a county sounds like when nobody fights there: a quiet bed that goes on and on, and now and then a call out of it. Only the
/// clips of that county are read, for the length of one battle.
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
        // nobody has said yet which county it is
        if (calls.Length > 0)
            PlayAny(calls, sourceCall);
    }
}
