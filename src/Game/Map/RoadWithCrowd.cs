using Skelmoor.Debugging;

namespace Skelmoor;

/// <summary>Stands in for the battle: the crowd of the gallery fights on the road, and Escape leads back to the map.</summary>
sealed class RoadWithCrowd : SceneController, IFrame
{
    public static void Build()
    {
        Gallery.Start(isBare: Game.IsProduction);
        new SceneObject(nameof(RoadWithCrowd)).Add<RoadWithCrowd>();
    }

    protected override void OnStart() => AudioPlayer.Instance.PlayMusic(AudioPlayer.MusicTrack.Battle);

    public void OnFrame()
    {
        if (Input.IsPressed(Key.Escape))
            SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
    }
}
