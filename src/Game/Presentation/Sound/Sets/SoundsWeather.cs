/*
 * Plays the looping rain or wind of a battle, and single claps of thunder. Both sets register
 * their loop in OnCreate with a rule that is true only while the game isn't paused. Starting a
 * loop again while it plays has no effect.
 */
namespace Skelmoor;

/// <summary>Rain and thunder, loaded for one battle.</summary>
public sealed class SoundsRain(SceneObject owner) : SoundSet
{
    readonly AudioSource sourceRain = AddBattleSource(owner);
    /// <summary>
    /// Separate from the rain, so that thunder doesn't interrupt the loop. It has no pause rule
    /// here.
    /// </summary>
    readonly AudioSource sourceThunder = AddBattleSource(owner);
    readonly SoundClip soundRain = LoadByFieldName();
    readonly SoundClip[] soundsThunder = LoadTakesByFieldName();
    /// <summary>
    /// Passed by ref, so that the choice of a take is remembered between calls; -1 is no valid
    /// index and stands for none yet.
    /// </summary>
    int lastThunderSoundPlayed = -1;

    protected override void OnCreate() => Manager.AddBattleAudioChecker(sourceRain, isGamePaused => !isGamePaused);

    public void PlayRain() => Play(soundRain, sourceRain, loop: true, checkAlreadyPlaying: true);

    public void PlayThunder() => Play(Manager.GetRandomArrayElement(soundsThunder, ref lastThunderSoundPlayed), sourceThunder);
}

/// <summary>The wind of a sandstorm, loaded for one battle.</summary>
public sealed class SoundsSandstorm(SceneObject owner) : SoundSet
{
    readonly AudioSource sourceSandstorm = AddBattleSource(owner);
    readonly SoundClip soundSandstorm = LoadByFieldName();

    protected override void OnCreate() => Manager.AddBattleAudioChecker(sourceSandstorm, isGamePaused => !isGamePaused);

    public void PlayStorm() => Play(soundSandstorm, sourceSandstorm, loop: true, checkAlreadyPlaying: true);
}
