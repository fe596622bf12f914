using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Starts and stops the emission of particles. Does nothing without particles, as in a battle that isn't drawn.</summary>
public sealed class FxEmitRateController
{
    public enum EmitReason { None, MedkitExplosion, UnitHeal }

    const int MaxEmmission = 10;
    const float SecondsPerStep = 0.1f;

    RoutineHandle? emitRoutine;
    Particles? lastParticles;

    public void EmitMax(Particles? particles)
    {
        Timing.KillAndNull(ref emitRoutine);
        if (particles == null)
            return;

        lastParticles = particles;
        particles.Rate = MaxEmmission;
        particles.Play();
    }

    /// <summary>Starts to emit, and stops gradually within a second.</summary>
    /// <param name="reason">makes no difference</param>
    public void EmitFromMaxToMin(Particles? particles, EmitReason reason)
    {
        EmitMax(particles);
        if (particles != null)
            emitRoutine = Timing.RunRoutine(CoReduceRate(particles), particles.Object);
    }

    IEnumerator<float> CoReduceRate(Particles particles)
    {
        for (int rate = MaxEmmission; rate >= 0; rate--)
        {
            particles.Rate = rate;
            yield return Timing.WaitForSeconds(SecondsPerStep);
        }

        particles.Stop();
    }

    /// <summary>Stops emitting at once. Existing particles stay until their time is over.</summary>
    public void StopMinToMaxEmit()
    {
        Timing.KillAndNull(ref emitRoutine);
        lastParticles?.Stop();
    }
}
