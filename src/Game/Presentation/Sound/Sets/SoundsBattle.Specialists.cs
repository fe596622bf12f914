/*
 * Plays the special actions of people on the source that the caller passes, except for the flare,
 * which uses the shared sourceBattleEffects. The saw is the only sound in stages: the caller
 * reports each state to PlaySaw, which stores nothing itself.
 */
namespace Skelmoor;

/// <summary>Sounds of people's special actions.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip soundLeap = LoadByFieldName();
    readonly SoundClip soundKnifeThrow = LoadByFieldName();
    readonly SoundClip soundGulp = LoadByFieldName();
    readonly SoundClip soundDrillWhistle = LoadByFieldName();
    readonly SoundClip soundShieldDrop = LoadByFieldName();
    readonly SoundClip soundFlare = LoadByFieldName();
    readonly SoundClip soundDemoWelding = LoadByFieldName();
    /// <summary>
    /// Played by SpecialMeleeHit, for dealers with the Librarian trait.
    /// </summary>
    readonly SoundClip soundMeleeCritLibrarian = LoadByFieldName();

    public void PlayLeap(AudioSource source) => Play(soundLeap, source);

    public void PlayKnifeThrow(AudioSource source) => Play(soundKnifeThrow, source);

    public void PlayGulp(AudioSource source) => Play(soundGulp, source);

    public void PlayDrillWhistle(AudioSource source) => Play(soundDrillWhistle, source);

    public void PlayShieldDrop(AudioSource source) => Play(soundShieldDrop, source);

    public void PlayFlare() => Play(soundFlare, sourceBattleEffects);

    /// <summary>Plays the sound of welding, unless it is already playing.</summary>
    public void PlayWelding(AudioSource source) => Play(soundDemoWelding, source, checkAlreadyPlaying: true);

    public void PlaySaw(SawSoundController.State state, AudioSource source)
    {
        // Call this with the same source at each change of state, for example Start, Loop,
        // Release. The loop has no end of its own, so it lasts until a later state follows on that
        // source. No branch checks for a playing source, so repeating a state asks for its clip
        // again.
        switch (state)
        {
            case SawSoundController.State.Start:
                Play(soundSawStart, source);
                break;
            case SawSoundController.State.Loop:
                Play(soundSawLoop, source, loop: true);
                break;
            case SawSoundController.State.Release:
                Play(soundSawRelease, source);
                break;
            default:
                source.Stop();
                break;
        }
    }
}
