using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Starts and stops the emission of particles. Does nothing without particles, as in a battle that isn't drawn.</summary>
public sealed class FxEmitRateController
{
    public enum EmitReason { None, MedkitExplosion, UnitHeal }

    const int MaxEmmission = 10;
    const float SecondsEachRate = 0.1f;

    RoutineHandle? emitRoutine;
    Particles? flowing;

    public void EmitMax(Particles? particles)
    {
        Timing.KillAndNull(ref emitRoutine);
        if (particles == null)
            return;
        flowing = particles;
        particles.Rate = MaxEmmission;
        particles.Play();
    }

    public void EmitFromMaxToMin(Particles? particles, EmitReason reason)
    {
        EmitMax(particles);
        if (particles != null)
            emitRoutine = Timing.RunRoutine(CoRunDry(particles), particles.Object);
    }

    IEnumerator<float> CoRunDry(Particles particles)
    {
        for (int rate = MaxEmmission; rate >= 0; rate--)
        {
            particles.Rate = rate;
            yield return Timing.WaitForSeconds(SecondsEachRate);
        }
        particles.Stop();
    }

    public void StopMinToMaxEmit()
    {
        Timing.KillAndNull(ref emitRoutine);
        flowing?.Stop();
    }
}
