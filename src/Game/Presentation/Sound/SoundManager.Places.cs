namespace Skelmoor;

/// <summary>Lets a sound on the road come from the left or the right, as its place lies in the picture.</summary>
public sealed partial class SoundManager
{
    /// <summary>Units from the middle of the picture to its left or right side.</summary>
    const float HalfPicture = 390;

    /// <summary>How far to one side a sound at the picture's edge is heard. At 1 it would be in one ear only.</summary>
    const float MostPan = 0.6f;

    /// <summary>Sources on the road that play now, and may move meanwhile.</summary>
    readonly List<AudioSource> onRoad = [];

    SceneObject? eye;

    /// <summary>The place of the sound that is being asked for; null if the caller gave none.</summary>
    float? happensAt;

    /// <summary>Sets the camera by which left and right are told. With null all sounds come from the middle.</summary>
    public void ListenFrom(SceneObject? newEye) => eye = newEye;

    /// <summary>Does the same as <see cref="TryPlayOn"/>, but lets shared sources sound from this place on the road.</summary>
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
