namespace Skelmoor;

/// <summary>An icon that explains itself in a balloon for as long as it is turned on.</summary>
public class InfoToggle : Toggle
{
    const float BalloonOverlap = 3;

    BalloonMessage? balloonInfoMessage;
    Sprite? sprite, spriteTap;

    /// <summary>It is about to open its balloon: the owner closes all others.</summary>
    public event Action RequestCloseBalloons = delegate { };

    public Corners.CornerType Corner { get; init; } = Corners.CornerType.Bottom;
    public string Description { get; private set; } = "";

    SceneObject BalloonParent { get; set; } = null!;

    protected override void OnCreate()
    {
        ValueChanged = OnButtonInfoValueChanged;
        Object.GetOrAdd<OnClickSound>();
    }

    /// <param name="pressedPicture">shows while the balloon is open</param>
    public void Setup(string picture, string pressedPicture, string description, SceneObject balloonParent)
    {
        (sprite, spriteTap) = (Assets.GetSprite(picture), Assets.GetSprite(pressedPicture));
        (Description, BalloonParent) = (description, balloonParent);
        Object.Active = true;
        CloseBalloonInfoMessage();
        Turn(isOn: false);
    }

    void OnButtonInfoValueChanged(bool isOn)
    {
        CloseBalloonInfoMessage();
        RequestCloseBalloons();
        if (!isOn)
            return;
        Turn(isOn: true);
        balloonInfoMessage = BalloonMessageManager.SpawnBalloon(
            Description, Object, BalloonParent, Corner, closeOnClick: true, BalloonOverlap, closeOnScroll: false, fitToScreen: true);
        balloonInfoMessage.Closed += () => Turn(isOn: false);
    }

    void Turn(bool isOn)
    {
        SetIsOnWithoutNotify(isOn);
        Object.Get<Image>()!.Sprite = isOn ? spriteTap : sprite;
    }

    public void CloseBalloonInfoMessage()
    {
        balloonInfoMessage?.Close();
        balloonInfoMessage = null;
    }
}
