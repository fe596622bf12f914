using static Skelmoor.BusSkin;

namespace Skelmoor;

/// <summary>The bus under two flickering lamps. A tap opens its door or hatch, and three quick taps start its engine.</summary>
public sealed class GarageBay : Component
{
    const float NormalDarkness = 0.6f, NormalLight = 1, DarkTime = 0.01f;
    const float MaxSecondsBetweenTaps = 0.7f;
    const int TapsToStartEngine = 3;

    /// <summary>The position of the bus, relative to the centre of the picture.</summary>
    static readonly Vector2 busPosition = new(-59, 10);

    CanvasGroup darknessGroup = null!;
    CanvasGroup lightGroup = null!;

    /// <summary>The time of the last tap on the body of the bus, which is called a corpse here.</summary>
    double lastCorpseClickTime;

    /// <summary>How many quick taps on the body of the bus came in a row.</summary>
    int corpseClicks;

    public BusPresenter Bus { get; private set; } = null!;

    protected override void OnCreate()
    {
        Object.AddIcon("stage/garage", TextAnchor.MiddleCenter, 0, 0);

        var darkness = Object.AddStretched("darkness", new Padding(-80, -20, -80, -20)).Object;
        darkness.Add(new ImageWithoutTexture { Color = Color.FromHex("120c1c30"), IsRaycastTarget = false });
        darknessGroup = darkness.Add(new CanvasGroup { Opacity = NormalDarkness });

        var light = Object.AddIcon("stage/garage-light", TextAnchor.MiddleCenter, 0, 0);
        light.Color = Color.White.WithAlpha(0.5f);
        lightGroup = light.Object.Add<CanvasGroup>();

        var container = Object.AddRect("bus", TextAnchor.MiddleCenter, busPosition.X, busPosition.Y, 0, 0).Object;
        Bus = BusPresenter.Template.Create(container).Require<BusPresenter>();
        // The door closes by itself when it is fully open.
        Bus.DoorAnimationEvent += _ => PlayDoorSound(areOpen: false);
        Bus.DoorTopLastFrameReached += OnTopDoorLastFrame;

        // Includes the wheels and the load on the roof, because a tap beside the bus leaves the garage.
        AddTapArea(container, "body", 4, 1, 312, 146, OnBusCorpseButtonClicked);
        AddTapArea(container, "door", 103, -18, 26, 74, OnDoorButtonClicked);
        AddTapArea(container, "hatch", HatchPosition.X, HatchPosition.Y + 4, 44, 22, OnTopDoorButtonClicked);

        StartFlickering();
    }

    static void AddTapArea(SceneObject bus, string name, float x, float y, float width, float height, Action onTapped)
    {
        var area = bus.AddRect(name, TextAnchor.MiddleCenter, x, y, width, height).Object;
        area.Add<RaycastableGraphic>();
        area.Add(new Button { Clicked = onTapped });
    }

    void StartFlickering()
    {
        var blinks = new Sequence().AppendInterval(3);
        AppendBlink(fadeInTime: 0.01f, fadeOutTime: 0.1f, darkness: 1, light: 0.1f).AppendInterval(1.5);
        AppendBlink(fadeInTime: 0.07f, fadeOutTime: 0.07f, darkness: 0.7f, light: 0.7f).AppendInterval(0.1);
        AppendBlink(fadeInTime: 0.07f, fadeOutTime: 0.07f, darkness: 0.7f, light: 0.3f).WithLoops().LinkedTo(Object);

        Sequence AppendBlink(float fadeInTime, float fadeOutTime, float darkness, float light) => blinks
            .Append(darknessGroup.TweenOpacity(darkness, fadeInTime))
            .Join(lightGroup.TweenOpacity(light, fadeInTime))
            .AppendInterval(DarkTime)
            .Append(darknessGroup.TweenOpacity(NormalDarkness, fadeOutTime))
            .Join(lightGroup.TweenOpacity(NormalLight, fadeOutTime));
    }

    /// <summary>Rebuilds the bus with the player's paint and fitted parts.</summary>
    public void ShowBus() => Bus.SpawnBus();

    public void Jump() => Bus.Skin.LayerEffects?.Jump();

    public void Bounce()
    {
        Bus.StopSmokeRolling();
        Bus.Skin.LayerEffects?.StartRollingTouch();
    }

    static void PlayDoorSound(bool areOpen) => SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayBusDoors(it.SourceGuiAddit, areOpen));

    void OnDoorButtonClicked()
    {
        PlayDoorSound(areOpen: true);
        Bus.Skin.DoorAnimation.Restart();
    }

    void OnTopDoorButtonClicked()
    {
        // The hatch only makes this sound, and none when it closes.
        PlayDoorSound(areOpen: false);
        AnimateHatch(DoorTopAnimation.open);
    }

    void OnTopDoorLastFrame()
    {
        if (Bus.Skin.CurrentDoorTopAnimation == DoorTopAnimation.open)
            AnimateHatch(DoorTopAnimation.close);
        else
            Bus.Skin.DoorTop.Object.Active = false;
    }

    void AnimateHatch(DoorTopAnimation animation)
    {
        Bus.Skin.SetDoorTopAnimation(animation);
        Bus.Skin.DoorTop.Object.Active = true;
        Bus.Skin.DoorTop.Restart();
    }

    void OnBusCorpseButtonClicked()
    {
        if (Bus.SmokeRolling != null)
            return;

        bool isQuick = Clock.Fixed - lastCorpseClickTime <= MaxSecondsBetweenTaps;
        corpseClicks = isQuick ? corpseClicks + 1 : 1;
        lastCorpseClickTime = Clock.Fixed;

        if (corpseClicks < TapsToStartEngine)
        {
            Bus.Skin.LayerEffects?.StartRollingTouch();
            return;
        }

        corpseClicks = 0;
        Bus.StartSmokeRolling();
        SoundManager.TryPlayOn<SoundsMap>(it => it.StartMission());
    }
}
