namespace Skelmoor;

/// <summary>On the road a sound comes from where it happens: from the left or the right of whoever looks there.</summary>
public sealed partial class SoundManager
{
    /// <summary>Units from the middle of the picture to its side.</summary>
    const float HalfPicture = 390;

    /// <summary>For what happens at the side of the picture. With more it would only sound in one ear.</summary>
    const float MostPan = 0.6f;

    /// <summary>Sources that stand on the road, and may move there while they sound.</summary>
    readonly List<AudioSource> onRoad = [];

    SceneObject? eye;

    /// <summary>Of the sound that is asked for now.</summary>
    float? happensAt;

    /// <param name="newEye">the camera over the road; with none all sounds come from the middle</param>
    public void ListenFrom(SceneObject? newEye) => eye = newEye;

    /// <summary>The same as <see cref="TryPlayOn"/>, for sources that everybody shares: they sound from that place on the road.</summary>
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
        source.Pan = happensAt is { } x ? PanOf(x) : isShared ? 0 : PanOf(source.Object.WorldPosition.X);
        if (!isShared && happensAt == null && eye.Exists() && !onRoad.Contains(source))
            onRoad.Add(source);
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
