namespace Skelmoor;

/// <summary>The badge of a unit set. It gleams while a deck has enough members, and can explain itself when tapped.</summary>
public sealed class SynergyIcon : Component
{
    const float PauseSeconds = 2, FlashInSeconds = 0.1f, FlashOutSeconds = 0.25f, GlideSeconds = 0.75f;

    static readonly Color lightColor = Color.FromHex("ffe9a8");

    SceneObject rotatingLight = null!;
    Image shadow = null!;
    Image setIcon = null!;
    // the flash and the twinkle that make the badge gleam
    Image whiteFade = null!;
    Image glow = null!;
    Toggle toggle = null!;
    Tween? sequence;
    string? message;
    Corners.CornerType cornerType;

    public Sprite? IconSprite => setIcon.Sprite;

    /// <summary>Returns the set's badge; null for <see cref="UnitSet.None"/>.</summary>
    public static Sprite? GetSprite(UnitSet set) => Assets.TryGetSprite("icons/set_" + set, out var sprite) ? sprite : null;

    /// <summary>Adds a badge centred on (x, y).</summary>
    public static SynergyIcon Add(SceneObject parent, TextAnchor anchor, float x, float y, float size)
    {
        var rect = parent.AddRect("set badge", anchor, x, y, size, size);
        rect.Pivot = new Vector2(0.5f);
        return rect.Object.Add<SynergyIcon>();
    }

    protected override void OnCreate()
    {
        float size = Object.Rect.Size.X;
        rotatingLight = Object.AddStretched("light").Object;
        rotatingLight.AddLight(lightColor, TextAnchor.MiddleCenter, 0, 0, size / 48);

        shadow = Object.AddFittedImage(sprite: null, TextAnchor.MiddleCenter, 0, -1, size + 3);
        shadow.Color = Color.Black.WithAlpha(0.6f);
        shadow.Object.Active = false;

        setIcon = Object.AddFittedImage(sprite: null, TextAnchor.MiddleCenter, 0, 0, size);
        whiteFade = Object.AddFittedImage(sprite: null, TextAnchor.MiddleCenter, 0, 0, size);
        whiteFade.Mix = Color.White;
        glow = Object.AddFittedImage(Assets.GetSprite(StarParticles.SpriteName), TextAnchor.MiddleCenter, -size / 4, 0, size / 2);
        toggle = setIcon.Object.Add(new Toggle { ValueChanged = OnToggled });
        setIcon.Object.Add<OnClickSound>();
    }

    protected override void OnDisable() => Reset();

    /// <param name="isActive">whether it gleams</param>
    /// <param name="message">the explanation shown by a tap; null ignores pointers</param>
    /// <returns>false if the set has no badge</returns>
    public bool TryToSetup(
        UnitSet set, bool isActive = false, string? message = null, Corners.CornerType cornerType = Corners.CornerType.Bottom,
        bool useRotatingLight = false)
    {
        Reset();

        var sprite = GetSprite(set);
        Object.Active = sprite != null;
        if (sprite == null)
            return false;

        this.message = message;
        this.cornerType = cornerType;

        bool hasMessage = !string.IsNullOrEmpty(message);
        setIcon.IsRaycastTarget = hasMessage;
        toggle.Enabled = hasMessage;
        whiteFade.Sprite = sprite;
        shadow.Sprite = sprite;
        setIcon.Sprite = sprite;
        rotatingLight.Active = useRotatingLight;

        if (isActive)
            Gleam();

        return true;
    }

    void Gleam()
    {
        float top = Object.Rect.Size.Y / 3;
        glow.Object.Active = true;
        whiteFade.Object.Active = true;
        whiteFade.Color = Color.White.WithAlpha(0);
        glow.Object.Scale = Vector2.Zero;

        sequence = new Sequence()
            .Append(whiteFade.TweenAlpha(0.5f, FlashInSeconds).WithEase(Ease.Linear))
            .Append(whiteFade.TweenAlpha(0, FlashOutSeconds).WithEase(Ease.Linear))
            .Join(Tweener.FromTo(0, 1, Glide, GlideSeconds).WithEase(Ease.Linear))
            .AppendInterval(PauseSeconds)
            .WithLoops()
            .On(TweenClock.Unscaled)
            .LinkedTo(Object);

        void Glide(float progress)
        {
            glow.Rect.AnchoredPosition = glow.Rect.AnchoredPosition with { Y = float.Lerp(top, -top, progress) };
            glow.Object.Scale = new Vector2(MathF.Sin(progress * MathF.PI));
        }
    }

    void Reset()
    {
        toggle.IsOn = false;
        TweenUtils.KillAndNull(ref sequence);
        glow.Object.Active = false;
        whiteFade.Object.Active = false;
        rotatingLight.Active = false;
    }

    void OnToggled(bool isOn)
    {
        shadow.Object.Active = isOn;
        if (!isOn)
            return;

        MenuManager.Instance.Present<FullscreenBalloonMenu>(menu =>
        {
            menu.Init(message!, setIcon.Object, cornerType, overlap: 0, closeOnScroll: true, isIndependentUpdate: true);
            menu.WhenHidden(OnBalloonClosed);
        });
    }

    void OnBalloonClosed()
    {
        if (!Destroyed)
            toggle.IsOn = false;
    }
}

/// <summary>The badge of a set as a plain icon, for cards and names.</summary>
public sealed class SimpleSynergyIcon : Component
{
    const float Small = 17, Tiny = 11;

    /// <summary>Adds a badge centred on (x, y).</summary>
    public static SimpleSynergyIcon Add(SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddFittedImage(sprite: null, anchor, x, y, Small).Object.Add<SimpleSynergyIcon>();

    public void Init(UnitSet unitSet, bool isTinyIcon)
    {
        var icon = Object.Require<Image>();
        icon.Sprite = SynergyIcon.GetSprite(unitSet);
        icon.Rect.SizeDelta = new Vector2(isTinyIcon ? Tiny : Small);
        icon.Enabled = icon.Sprite != null;
    }
}
