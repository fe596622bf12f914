namespace Skelmoor;

/// <summary>Stands in for a network of adverts: invented traders take turns, and none of them comes unasked.</summary>
sealed class LocalAdNetwork : ITessikAdInterface
{
    /// <summary>Each sponsor's words stand under "advert." and its type.</summary>
    public static readonly CreatureType[] Sponsors =
    [
        CreatureType.h_farmer, CreatureType.h_judi, CreatureType.h_builder, CreatureType.h_sonya,
        CreatureType.h_carlos, CreatureType.h_medic, CreatureType.h_naked, CreatureType.h_cop,
    ];

    int? turn;

    public bool IsReadyVideo() => !AdvertCard.IsOpen;

    public void ShowVideo(string eventPosition, Action<TessikVideoStatus> callback)
    {
        turn = (turn + 1 ?? Luck.Shared.Next(Sponsors.Length)) % Sponsors.Length;
        AdvertCard.Open(Sponsors[turn.Value], wasHeardOut =>
        {
            callback(TessikVideoStatus.CLOSE);
            callback(wasHeardOut ? TessikVideoStatus.SUCCESS : TessikVideoStatus.CANCEL);
        });
        callback(TessikVideoStatus.SHOW);
    }

    public void ShowIntersitial(Action<TessikIntersitialStatus> callback, string interId) => callback(TessikIntersitialStatus.FAIL);
}
