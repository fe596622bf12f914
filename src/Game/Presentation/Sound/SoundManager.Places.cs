namespace Skelmoor;

/// <summary>Pans sounds on the road to the left or right, depending on their position in the view.</summary>
public sealed partial class SoundManager
{
    /// <summary>Units from the middle of the view to its left or right edge.</summary>
    const float HalfViewWidth = 390;

    /// <summary>Pan of a sound at the view's edge. At 1 it would be in one ear only.</summary>
    const float MaxPan = 0.6f;

    /// <summary>Sources on the road that are playing and may still be moving.</summary>
    readonly List<AudioSource> roadSources = [];

    SceneObject? listener;

    /// <summary>Position of the requested sound; null if the caller gave none.</summary>
    float? requestedX;

    /// <summary>Sets the camera used for panning. If null, all sounds are centred.</summary>
    public void SetListener(SceneObject? newListener) => listener = newListener;

    /// <summary>Like <see cref="TryPlayOn"/>, but the sounds are panned to this position on the road.</summary>
    public static void TryPlayAt<T>(Vector3 position, Action<T> playAction) where T : SoundSet
    {
        if (TryGetSoundManager<T>() is not { } set)
            return;

        Instance!.requestedX = position.X;

        try
        {
            playAction(set);
        }
        finally
        {
            Instance.requestedX = null;
        }
    }

    void ApplyPan(AudioSource source)
    {
        // A sound set's own sources are below the manager, not on the road.
        bool isShared = source.Object.GetInParents<SoundManager>() != null;
        if (requestedX is { } x)
        {
            source.Pan = GetPan(x);
        }
        else if (isShared)
        {
            source.Pan = 0;
        }
        else
        {
            source.Pan = GetPan(source.Object.WorldPosition.X);
            if (listener.Exists() && !roadSources.Contains(source))
                roadSources.Add(source);
        }
    }

    float GetPan(float x)
    {
        if (!listener.Exists())
            return 0;

        float positionInView = (x - listener.WorldPosition.X) / HalfViewWidth;
        return Math.Clamp(positionInView, -1, 1) * MaxPan;
    }

    void UpdatePans()
    {
        for (int i = roadSources.Count - 1; i >= 0; i--)
        {
            var source = roadSources[i];
            if (source.Exists() && source.IsPlaying)
                source.Pan = GetPan(source.Object.WorldPosition.X);
            else
                roadSources.RemoveAt(i);
        }
    }
}
