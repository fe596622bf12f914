namespace Skelmoor;

/// <summary>An icon that explains itself in a balloon while it is turned on.</summary>
public class InfoToggle : Toggle
{
    const float BalloonOverlap = 3;

    BalloonMessage? balloonInfoMessage;
    Sprite? sprite, spriteTap;

    /// <summary>Raised before the balloon opens, so that the owner can close all others.</summary>
    public event Action RequestCloseBalloons = delegate { };

    public Corners.CornerType Corner { get; init; } = Corners.CornerType.Bottom;
    public string Description { get; private set; } = "";

    /// <summary>The maximum width of the balloon; null for no limit.</summary>
    protected virtual int? MaxBalloonWidth => null;

    SceneObject BalloonParent { get; set; } = null!;

    /// <summary>Adds a small round button with an "i".</summary>
    public static InfoToggle AddRoundButton(SceneObject parent, TextAnchor anchor,
        float x, float y, Corners.CornerType corner = Corners.CornerType.Bottom)
    {
        var button = parent.AddImage("ui/button-round", anchor, x, y, 24, 25).Object;
        button.AddIcon("ui/glyph-info", TextAnchor.MiddleCenter, 0, 1.6f, scale: 0.75f);
        return button.Add(new InfoToggle { Corner = corner });
    }

    /// <summary>Shows the toggle as a round button with this description in its balloon.</summary>
    public void SetupRoundButton(string description, SceneObject balloonParent) =>
        Setup("ui/button-round", "ui/button-round-pressed", description, balloonParent);

    protected override void OnCreate()
    {
        ValueChanged = OnButtonInfoValueChanged;
        Object.GetOrAdd<OnClickSound>();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Other explanations are screens, too, and would otherwise open beside the balloon.
        CommonMenu.AnyMenuShowed += CloseBalloonInfoMessage;
    }

    protected override void OnDisable()
    {
        CommonMenu.AnyMenuShowed -= CloseBalloonInfoMessage;
        // The balloon has another parent, and would call back to a removed icon.
        CloseBalloonInfoMessage();
        base.OnDisable();
    }

    /// <param name="pressedSpriteName">shown while the balloon is open</param>
    public void Setup(string spriteName, string pressedSpriteName, string description, SceneObject balloonParent)
    {
        sprite = Assets.GetSprite(spriteName);
        spriteTap = Assets.GetSprite(pressedSpriteName);
        Description = description;
        BalloonParent = balloonParent;
        Object.Active = true;
        CloseBalloonInfoMessage();
        SetPressed(isOn: false);
    }

    void OnButtonInfoValueChanged(bool isOn)
    {
        CloseBalloonInfoMessage();
        RequestCloseBalloons();

        if (!isOn)
            return;

        SetPressed(isOn: true);
        balloonInfoMessage = BalloonMessageManager.SpawnBalloon(
            Description, Object, BalloonParent, Corner, closeOnClick: true, BalloonOverlap, closeOnScroll: true);
        if (MaxBalloonWidth is { } width)
            balloonInfoMessage.SetMaxWidth(width);

        balloonInfoMessage.Closed += () => SetPressed(isOn: false);
    }

    void SetPressed(bool isOn)
    {
        SetIsOnWithoutNotify(isOn);
        Object.Require<Image>().Sprite = isOn ? spriteTap : sprite;
    }

    public void CloseBalloonInfoMessage()
    {
        balloonInfoMessage?.Close();
        balloonInfoMessage = null;
    }
}
