namespace Skelmoor;

/// <summary>Simulates an advert network: invented sponsors take turns. There are no adverts between scenes.</summary>
sealed class LocalAdNetwork : ITessikAdInterface
{
    /// <summary>Each sponsor's texts have keys that begin with "advert." and its type.</summary>
    public static readonly CreatureType[] Sponsors =
    [
        CreatureType.h_farmer, CreatureType.h_judi, CreatureType.h_builder, CreatureType.h_sonya,
        CreatureType.h_carlos, CreatureType.h_medic, CreatureType.h_naked, CreatureType.h_cop,
    ];

    /// <summary>Index of the last sponsor shown; null before the first.</summary>
    int? last;

    public bool IsReadyVideo() => !AdvertCard.IsOpen;

    public void ShowVideo(string eventPosition, Action<TessikVideoStatus> callback)
    {
        int next = last == null ? GameRandom.Shared.Next(Sponsors.Length) : (last.Value + 1) % Sponsors.Length;
        last = next;

        AdvertCard.Open(Sponsors[next], isCompleted =>
        {
            // An advert reports its end first, and then its outcome.
            callback(TessikVideoStatus.CLOSE);
            callback(isCompleted ? TessikVideoStatus.SUCCESS : TessikVideoStatus.CANCEL);
        });

        callback(TessikVideoStatus.SHOW);
    }

    public void ShowIntersitial(Action<TessikIntersitialStatus> callback, string interId) => callback(TessikIntersitialStatus.FAIL);
}
