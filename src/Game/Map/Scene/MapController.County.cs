namespace Skelmoor;

/// <summary>The county under the HUD: its tiles, and how near they are.</summary>
public sealed partial class MapController
{
    /// <summary>Screen pixels for a unit of the county.</summary>
    public float MapScaleFactor
    {
        get => MainCamera.Zoom;
        set => MainCamera.Zoom = value;
    }

    /// <summary>False while the effect runs with which a county is entered.</summary>
    public bool MapScaleAnimationCompleted { get; private set; } = true;

    void AddCounty() => MainCamera.Background = Color.FromHex("2a2238");

    static IEnumerator<float> CoDrawActiveSet()
    {
        TilesStorage.Instance.CellCollection.ReplayTappedTiles();
        yield break;
    }

    public void StartMapLoadingEffect() => MenuManager.CanBlur = true;
}
