namespace Skelmoor;

/// <summary>A volume that changes linearly, starting when this object is created. It continues during a pause.</summary>
sealed class LinearFade(AudioPlayer.FadeSettings settings)
{
    readonly double start = Clock.Real;

    double ElapsedSeconds => Clock.Real - start;

    public bool IsFinished => ElapsedSeconds >= settings.Duration;

    public float Value => IsFinished
        ? settings.VolumeEnd
        : float.Lerp(settings.VolumeStart, settings.VolumeEnd, (float)(ElapsedSeconds / settings.Duration));
}
