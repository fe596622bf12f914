namespace Skelmoor;

/// <summary>A round icon for a mission's weather or cutscene. A tap explains it in a balloon.</summary>
public sealed class MissionFeatureToggle : Component
{
    const float Overlap = 3, IconScale = 0.78f;

    Image icon = null!;
    SceneObject balloonParent = null!;
    BalloonMessage? balloonMessage;
    string description = "";

    /// <summary>Raised when the balloon opens (true) or closes.</summary>
    public event Action<MissionFeatureToggle, bool> ValueChanged = delegate { };

    public Toggle Toggle { get; private set; } = null!;

    /// <param name="balloonParent">must be in front of everything that the balloon may cover</param>
    public static MissionFeatureToggle Add(SceneObject parent, TextAnchor anchor, float x, float y, SceneObject balloonParent)
    {
        var plate = parent.AddIcon("ui/button-round", anchor, x, y, scale: 0.9f);
        plate.IsRaycastTarget = true;

        var toggle = plate.Object.Add<MissionFeatureToggle>();
        toggle.balloonParent = balloonParent;
        // a placeholder, which Setup replaces
        toggle.icon = plate.Object.AddIcon("icons/feature_Rain", TextAnchor.MiddleCenter, 0, 2.2f, IconScale);
        toggle.Toggle = plate.Object.Add(new Toggle { ValueChanged = toggle.OnValueChanged });
        plate.Object.Add<OnClickSound>();

        return toggle;
    }

    public void SetupAsWeather(MissionInfo.WeatherTypes type) => Setup(type.ToString(), "gui.btn.weather." + type);

    public void SetupAsCutscene() => Setup("missionCutscene", "gui.btn.missionCutscene");

    void Setup(string feature, string textKey)
    {
        icon.Sprite = Assets.GetSprite("icons/feature_" + feature);
        description = Texts.Get(textKey);
    }

    public void CloseBalloonMessage()
    {
        // closing turns the toggle off, which calls this method again
        var openBalloon = balloonMessage;
        balloonMessage = null;
        openBalloon?.Close();
    }

    void OnValueChanged(bool isOn)
    {
        if (!isOn)
            CloseBalloonMessage();
        else
            balloonMessage ??= SpawnBalloon();

        ValueChanged(this, isOn);
    }

    BalloonMessage SpawnBalloon()
    {
        var balloon = BalloonMessageManager.SpawnBalloon(
            description, Object, balloonParent, Corners.CornerType.Bottom, closeOnClick: true, Overlap, closeOnScroll: false);
        balloon.SetTextAlignment(TextAnchor.MiddleCenter);
        balloon.Closed += () => Toggle.IsOn = false;
        return balloon;
    }
}
