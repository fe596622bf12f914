namespace Skelmoor;

/// <summary>
/// The weather of a campaign battle. Its rules hold from <see cref="Init"/> on, with a window or without; <see cref="Dress"/> adds what
/// is seen and heard. Code that depends on it asks <see cref="SandEffect.Active"/> or <see cref="RainEffect.Active"/>.
/// </summary>
public sealed class WeatherManager : Component
{
    /// <summary>Depth of what flies in front of all fighters, but behind their bars.</summary>
    internal const float ForegroundDepth = -50;

    /// <summary>Half the width of weather effects: more than the widest window shows, wherever the camera stands.</summary>
    internal const float HalfWidth = 900;

    public SandEffect SandEffect { get; private set; } = null!;
    public RainEffect RainEffect { get; private set; } = null!;

    /// <summary>The weather of the present battle; null outside the campaign.</summary>
    internal static WeatherManager? Current => GameController.Instance.Exists() ? GameController.Instance.Weather : null;

    public void Init(MissionInfo mission)
    {
        SandEffect = new SandEffect(Object, mission.WeatherType == MissionInfo.WeatherTypes.Sandstorm);
        RainEffect = new RainEffect(Object, mission);
    }

    public void Dress(Camera camera)
    {
        SandEffect.Dress(camera);
        RainEffect.Dress(camera);
    }

    protected override void OnDestroy()
    {
        SandEffect.Dispose();
        RainEffect.Dispose();
    }
}
