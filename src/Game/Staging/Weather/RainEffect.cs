namespace Skelmoor;

/// <summary>Rain: units can't catch fire, burning ground goes out, and there is lightning. Puddles reflect the fighters.</summary>
public sealed class RainEffect : IDisposable
{
    /// <summary>Seconds until burning ground goes out in the rain.</summary>
    public const float TimeToStopBurning = 0.5f;

    readonly MissionInfo mission;

    /// <summary>The rain; null in dry weather.</summary>
    public FxRain? FxRain { get; }

    /// <summary>Whether it rains in the current battle.</summary>
    public static bool Active => WeatherManager.Current is { RainEffect.FxRain: not null };

    public RainEffect(SceneObject container, MissionInfo mission)
    {
        this.mission = mission;
        if (mission.WeatherType == MissionInfo.WeatherTypes.Rain)
            FxRain = new SceneObject("rain", container).Add<FxRain>();
    }

    public void Dispose() => SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsRain);

    internal void BuildVisuals(Camera camera)
    {
        if (FxRain == null)
            return;

        // The weather is "Rain", which may be followed by the name of the puddles' picture.
        string[] words = mission.Weather.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        string? puddlesName = words.ElementAtOrDefault(1);
        var puddleMask = puddlesName == null ? null : new SetBattleResourcesAsset(mission.SetId).Find(puddlesName);
        FxRain.BuildVisuals(camera, puddleMask);
        SoundManager.PlayAmbient<SoundsRain>(it => it.PlayRain());
    }
}
