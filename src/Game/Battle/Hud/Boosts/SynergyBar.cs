namespace Skelmoor;

/// <summary>The badges of a side's synergies, including those that aren't active at the moment.</summary>
public sealed class SynergyBar : Component
{
    const float Step = GlowingSynergyIcon.Size + 4;

    readonly List<GlowingSynergyIcon> synergyIcons = [];
    BattleSynergyManager? synergyManager;

    public event Action SynergyBarUpdated = delegate { };

    public bool HasItems { get; private set; }

    public IReadOnlyList<GlowingSynergyIcon> Icons => synergyIcons;

    /// <summary>
    /// Adds a bar with the centre of its first badge at this position. The others follow, away from that side of the screen.
    /// </summary>
    public static SynergyBar Add(SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddRect("synergies", anchor, x, y, 0, 0).Object.Add<SynergyBar>();

    public void Init(BattleSynergyManager manager)
    {
        synergyManager?.ActiveSynergiesChanged -= Refresh;
        synergyManager = manager;
        manager.ActiveSynergiesChanged += Refresh;
        Refresh();
    }

    protected override void OnDestroy() => synergyManager?.ActiveSynergiesChanged -= Refresh;

    public void Clear()
    {
        synergyIcons.ForEach(icon => icon.Object.Destroy());
        synergyIcons.Clear();
    }

    void Refresh()
    {
        Clear();
        HasItems = synergyManager!.Synergies.Count > 0;
        Object.Active = HasItems;

        bool isOnRightSide = Object.Rect.AnchorMin.X > 0.5f;
        float step = isOnRightSide ? -Step : Step;
        foreach (var synergy in synergyManager.Synergies)
        {
            var icon = Object.AddRect("synergy", TextAnchor.MiddleCenter, synergyIcons.Count * step, 0, 0, 0).Object
                .Add<GlowingSynergyIcon>();
            synergyIcons.Add(icon);
            icon.TryToSetup(synergy.UnitSet, synergy);
        }

        SynergyBarUpdated();
    }
}

/// <summary>The badge of a synergy. It glows while the synergy is active, and blinks whenever the synergy does something.</summary>
public sealed class GlowingSynergyIcon : Component, IFrameHandler
{
    public const float Size = 20;

    const float GlowPerSecond = 4, BlinkSeconds = 0.5f, BlinkScale = 1.45f;

    Image glow = null!;
    Image setIcon = null!;
    Synergy? synergy;

    /// <summary>Brightness of a blink, which starts at 1 and fades.</summary>
    float blinkStrength;

    /// <summary>Brightness of an active synergy's glow, from 0 to 1.</summary>
    float steadyGlow;

    /// <summary>Brightness of the badge, from 0 to 1.</summary>
    public float Brightness => Math.Max(blinkStrength, steadyGlow);

    protected override void OnCreate()
    {
        glow = Object.AddFittedImage(Assets.GetSprite("ui/glow"), TextAnchor.MiddleCenter, 0, 0, Size * 2.6f);
        setIcon = Object.AddFittedImage(sprite: null, TextAnchor.MiddleCenter, 0, 0, Size);
    }

    protected override void OnDestroy() => synergy?.TriggerBarBlink -= Blink;

    /// <returns>whether the set has a picture; if not, the badge is hidden</returns>
    public bool TryToSetup(UnitSet set, Synergy synergy)
    {
        this.synergy = synergy;
        synergy.TriggerBarBlink += Blink;
        setIcon.Sprite = SynergyIcon.GetSprite(set);
        OnFrame();

        bool hasPicture = setIcon.Sprite != null;
        Object.Active = hasPicture;
        return hasPicture;
    }

    void Blink() => blinkStrength = 1;

    public void OnFrame()
    {
        blinkStrength = Math.Max(0, blinkStrength - Clock.DeltaTime / BlinkSeconds);
        float change = synergy is { GlowActive: true } ? GlowPerSecond : -GlowPerSecond;
        steadyGlow = Math.Clamp(steadyGlow + change * Clock.DeltaTime, 0, 1);
        glow.Color = Color.FromHex("ffe9a8").WithAlpha(Brightness);
        setIcon.Object.Scale = new Vector2(float.Lerp(1, BlinkScale, blinkStrength * blinkStrength));
    }
}
