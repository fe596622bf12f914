namespace Skelmoor;

/// <summary>
/// A volume that changes evenly, beginning when this object is made. It follows the real clock, whatever the game's pause or speed.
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
