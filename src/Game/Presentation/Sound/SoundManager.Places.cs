namespace Skelmoor;

/// <summary>Pans sounds on the road to the left or right, depending on their position in the view.</summary>
public sealed partial class SoundManager
{
    /// <summary>Units from the middle of the view to its left or right edge.</summary>
    const float HalfPicture = 390;

    /// <summary>Pan of a sound at the view's edge. At 1 it would be in one ear only.</summary>
    const float MostPan = 0.6f;

    /// <summary>Sources on the road that are playing and may still be moving.</summary>
    readonly List<AudioSource> onRoad = [];

    SceneObject? eye;

    /// <summary>Position of the requested sound; null if the caller gave none.</summary>
    float? happensAt;

    /// <summary>Sets the camera used for panning. If null, all sounds are centred.</summary>
    public void ListenFrom(SceneObject? newEye) => eye = newEye;

    /// <summary>Like <see cref="TryPlayOn"/>, but the sounds are panned to this position on the road.</summary>
    public static void TryPlayAt<T>(Vector3 place, Action<T> playAction) where T : SoundSet
    {
        if (TryGetSoundManager<T>() is not { } set)
            return;
        Instance!.happensAt = place.X;
        try
        {
            playAction(set);
        }
        finally
        {
            Instance.happensAt = null;
        }
    }

    void Place(AudioSource source)
    {
        bool isShared = source.Object.GetInParents<SoundManager>() != null;
        if (happensAt is { } x)
        {
            source.Pan = PanOf(x);
        }
        else if (isShared)
        {
            source.Pan = 0;
        }
        else
        {
            source.Pan = PanOf(source.Object.WorldPosition.X);
            if (eye.Exists() && !onRoad.Contains(source))
                onRoad.Add(source);
        }
    }

    float PanOf(float x) => eye.Exists() ? Math.Clamp((x - eye.WorldPosition.X) / HalfPicture, -1, 1) * MostPan : 0;

    void FollowSources()
    {
        for (int i = onRoad.Count - 1; i >= 0; i--)
        {
            if (onRoad[i] is { IsPlaying: true } source && source.Exists())
                source.Pan = PanOf(source.Object.WorldPosition.X);
            else
                onRoad.RemoveAt(i);
        }
    }
}
