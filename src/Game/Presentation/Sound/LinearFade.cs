namespace Skelmoor;

/// <summary>
/// A volume that moves evenly from its making on. It runs on the real clock, which no pause and no speed of the game touch.
/// </summary>
sealed class LinearFade(AudioPlayer.FadeSettings settings)
{
    readonly double start = Clock.Real;

    double Passed => Clock.Real - start;

    public bool IsOver => Passed >= settings.Duration;

    public float Volume => IsOver
        ? settings.VolumeEnd
        : float.Lerp(settings.VolumeStart, settings.VolumeEnd, (float)(Passed / settings.Duration));
}
