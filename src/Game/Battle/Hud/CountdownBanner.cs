namespace Skelmoor;

/// <summary>
/// A banner that looks like a bus's destination blind and counts down to an attack. In the last seconds it pulses like a heart.
/// </summary>
public sealed class CountdownBanner : Component
{
    public const int LastSeconds = 10;
    public const float Width = 98;

    const float Height = 30;
    const float TextX = 59, TitleY = -6.7f, TimerY = -17.6f;

    static readonly Color amber = Color.FromHex("ffc14d");
    static readonly Color alarmColor = Color.FromHex("ff6a4b");
    static readonly Color lampColor = Color.FromHex("ffe0a0");
    static readonly Color ink = Color.FromHex("1d1720");

    Image glow = null!;
    Image skull = null!;
    Image flash = null!;
    TextV2 title = null!;
    TextV2 timer = null!;
    Vector2 timerScale, skullScale;

    public required string TitleKey { get; init; }

    public CanvasGroup Group { get; private set; } = null!;
    public string Time => timer.Text;

    public static CountdownBanner Add(SceneObject parent, string titleKey, TextAnchor anchor, float x) =>
        parent.AddRect("countdown", anchor, x, -8, Width, Height).Object.Add(new CountdownBanner { TitleKey = titleKey });

    /// <summary>Returns the animation of one heartbeat: two beats, the second one weaker.</summary>
    /// <param name="showStrength">called in each frame with the beat's strength, from 0 to 1</param>
    public static Sequence AnimateHeartbeat(Action<float> showStrength)
    {
        float currentStrength = 0;
        return new Sequence().Append(To(1, 0.05f)).Append(To(0.3f, 0.16f)).Append(To(0.75f, 0.05f)).Append(To(0, 0.5f));

        Tweener To(float target, float seconds) => Tweener.To(() => currentStrength, SetStrength, target, seconds);

        void SetStrength(float strength)
        {
            currentStrength = strength;
            showStrength(strength);
        }
    }

    protected override void OnCreate()
    {
        Group = Object.Add(new CanvasGroup { BlocksRaycasts = false });
        glow = Object.AddImage("ui/glow", TextAnchor.MiddleCenter, 0, 0, 1.9f * Width, 3.6f * Height);
        glow.Color = Color.Clear;
        Object.AddImage("ui/title-blind", TextAnchor.MiddleCenter, 0, 0, Width, Height);
        flash = Object.AddRect("flash", TextAnchor.UpperLeft, 9, -2.6f, Width - 18, 23.6f).Object.Add(new Image { Color = Color.Clear });
        skull = Object.AddIcon("icons/menu_skull", TextAnchor.UpperLeft, 15, -13, scale: 0.82f);
        skullScale = skull.Object.Scale;

        string titleText = Texts.GetUpper(TitleKey);
        title = Object.AddCaption(titleText, TextAnchor.UpperLeft, TextX, TitleY, maxWidth: 60, size: 8, TextColorPalette.OwnColors);
        title.Alignment = TextAnchor.MiddleCenter;
        title.Color = Color.FromHex("ffb08a");
        title.OutlineColor = ink;

        timer = Object.AddBold("", TextAnchor.UpperLeft, TextX, TimerY, size: 15, TextColorPalette.OwnColors);
        timer.Alignment = TextAnchor.MiddleCenter;
        timer.OutlineColor = ink;
        timerScale = timer.Object.Scale;
    }

    /// <summary>Shows the remaining time. Called once per second.</summary>
    public void Show(string time, int secondsLeft)
    {
        bool isAlmostOver = secondsLeft <= LastSeconds;
        timer.Text = time;
        timer.Color = isAlmostOver ? alarmColor : amber;
        skull.Object.Angle = isAlmostOver ? 6 : 0;

        if (!isAlmostOver || secondsLeft == 0)
            return;

        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayHeartbeat());
        AnimateHeartbeat(ShowBeat).LinkedTo(Object);
    }

    void ShowBeat(float strength)
    {
        timer.Object.Scale = timerScale * (1 + 0.3f * strength);
        skull.Object.Scale = skullScale * (1 + 0.25f * strength);
        glow.Color = alarmColor.WithAlpha(0.6f * strength);
    }

    /// <summary>Lights the banner up permanently.</summary>
    public void LightUp()
    {
        flash.Color = lampColor;
        glow.Color = lampColor;
        skull.Object.Scale = new Vector2(1.4f);
        skull.Object.Angle = -10;
        title.Color = Color.FromHex("a3281c");
        timer.Color = ink;
        title.OutlineColor = Color.Clear;
        timer.OutlineColor = Color.Clear;
    }
}
