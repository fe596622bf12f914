namespace Skelmoor;

/// <summary>
/// The weather of a campaign battle. <see cref="Init"/> enables its rules, even without a window; <see cref="BuildVisuals"/> adds graphics
/// and sounds. Code that depends on the weather checks <see cref="SandEffect.Active"/> or <see cref="RainEffect.Active"/>.
/// </summary>
public sealed class WeatherManager : Component
{
    /// <summary>The depth of particles in front of all fighters, but behind their bars.</summary>
    internal const float ForegroundDepth = -50;

    /// <summary>Half the width of weather effects: more than the widest window can show at any camera position.</summary>
    internal const float HalfWidth = 900;

    public SandEffect SandEffect { get; private set; } = null!;
    public RainEffect RainEffect { get; private set; } = null!;

    /// <summary>The weather of the current battle; null outside the campaign.</summary>
    internal static WeatherManager? Current => GameController.Instance.Exists() ? GameController.Instance.Weather : null;

    public void Init(MissionInfo mission)
    {
        SandEffect = new SandEffect(Object, mission.WeatherType == MissionInfo.WeatherTypes.Sandstorm);
        RainEffect = new RainEffect(Object, mission);
    }

    public void BuildVisuals(Camera camera)
    {
        SandEffect.BuildVisuals(camera);
        RainEffect.BuildVisuals(camera);
    }

    protected override void OnDestroy()
    {
        SandEffect.Dispose();
        RainEffect.Dispose();
    }
}
