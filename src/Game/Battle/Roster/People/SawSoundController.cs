/*
 * Plays the saw's sounds on one audio source as a small state machine. SawStart runs a routine
 * that moves from Start to Loop, SawRelease cancels it, and both change sounds through
 * ChangeState.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The motor of a <see cref="SawBehaviour"/>: it starts, runs and stops, and lets each sound end before the next.</summary>
public sealed class SawSoundController(SawBehaviour behaviour)
{
    public enum State { None, Start, Loop, Release }

    readonly AudioSource source = behaviour.Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });

    State currentState;
    RoutineHandle? wait;

    public void SawStart()
    {
        if (currentState is State.Start or State.Loop)
            return;

        // While a start still waits for an earlier sound, the state isn't Start yet, so a second
        // call gets here and must replace the waiting routine.
        Timing.KillAndNull(ref wait);
        wait = behaviour.RunRoutineOnSceneObject(CoStart(), Segment.FixedStep);
    }

    /// <summary>
    /// If the start was still waiting, it is only cancelled: nothing was heard, so no release sound
    /// is due. Repeated calls change nothing.
    /// </summary>
    public void SawRelease()
    {
        Timing.KillAndNull(ref wait);
        if (currentState is State.Start or State.Loop)
            ChangeState(State.Release);
    }

    IEnumerator<float> CoStart()
    {
        // Lets the release sound of the previous attack finish, which the Stop in ChangeState
        // would otherwise cut off.
        while (source.IsPlaying)
            yield return Timing.WaitForFrame;

        ChangeState(State.Start);
        while (source.IsPlaying)
            yield return Timing.WaitForFrame;

        ChangeState(State.Loop);
    }

    void ChangeState(State state)
    {
        source.Stop();
        currentState = state;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlaySaw(state, source));
    }
}
