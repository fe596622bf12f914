namespace Skelmoor;

/// <summary>
/// Shows a unit's morale: a face over its head for fear or rage, a star for the elite, and a glow in the colour of the most important
/// sign.
/// </summary>
public sealed class FearAndRageAnimation : Component
{
    /// <summary>The signs. A zombie whose special action is ready has no picture, only a glow.</summary>
    public enum AnimationType { None, Fear, Rage, Elite, ZombieSpecial }

    const float FaceOffsetY = 12, AppearSeconds = 0.25f;

    /// <summary>How far the star moves aside for a face.</summary>
    const float StarOffsetX = 15;
    const float LightTurnSeconds = 6;

    static readonly int hashElite = ClipData.Hash("Elite");

    static readonly Color eliteColor = Color.FromHex("ffcc00");

    /// <summary>In order of priority: the first active one colours the glow.</summary>
    static readonly (AnimationType Type, Color Color)[] glows =
    [
        (AnimationType.ZombieSpecial, Color.FromHex("0078fc")),
        (AnimationType.Rage, Color.FromHex("ff2010")),
        (AnimationType.Fear, Color.FromHex("6a5cff")),
        (AnimationType.Elite, eliteColor),
    ];

    readonly HashSet<AnimationType> active = [];
    Animator face = null!, star = null!;
    SpriteRenderer glow = null!;
    Tween? glowTween;

    /// <summary>Height of the unit's health bar over its feet.</summary>
    public required float Height { get; init; }

    /// <summary>The face that shows: None, Fear or Rage.</summary>
    public AnimationType CurrentFearOrRageAnim { get; private set; }

    public bool HasFearOrRage => CurrentFearOrRageAnim != AnimationType.None;

    /// <summary>Height of the face and the star over the unit's feet.</summary>
    public float FaceHeight => Height + FaceOffsetY;

    /// <summary>Whether all signs are hidden for now.</summary>
    public bool IsHidden
    {
        get;
        set
        {
            field = value;
            // There is no object yet while an initializer sets this property.
            Object?.Active = active.Count > 0 && !value;
        }
    }

    /// <summary>Whether the face is hidden to reduce clutter.</summary>
    public bool IsFaceHidden
    {
        get => !face.Object.Require<FigureRenderer>().Visible;
        set => face.Object.Require<FigureRenderer>().Visible = !value;
    }

    /// <summary>The sign that gives the glow its colour; None if nothing glows.</summary>
    public AnimationType CurrentGlowColor { get; private set; }

    /// <summary>Whether the glow keeps pulsing; the elite's flashes only once.</summary>
    public bool IsLoopingGlow { get; private set; }

    protected override void OnCreate()
    {
        glow = new SceneObject("glow", Object) { Position = new Vector3(0, Height * 0.45f, 0.01f) }.Add(new SpriteRenderer
        {
            Sprite = Assets.GetSprite("ui/glow"),
            Size = new Vector2(1.15f, 1.45f) * Height,
            IsAdditive = true,
            Visible = false,
        });

        face = CreateSign("face");
        star = CreateSign("star");
        var light = new SceneObject("light", star.Object) { Position = new Vector3(0, 0, 0.001f), Scale = new Vector2(0.32f) };
        light.Add(new SpriteRenderer { Sprite = Assets.GetSprite("ui/light-rays"), Tint = eliteColor, IsAdditive = true });
        light.TweenAngle(-360, LightTurnSeconds).WithEase(Ease.Linear).WithLoops();
    }

    Animator CreateSign(string name)
    {
        var sign = new SceneObject(name, Object, active: false) { Position = new Vector3(0, FaceHeight, -0.01f) };
        sign.Add(new FigureRenderer { Order = BattleEffects.BarsOrder });
        return sign.Add(new Animator { Figure = Figures.Get("fxMood") });
    }

    public bool IsActive(AnimationType type) => active.Contains(type);

    public AnimationType GetPreferredFearOrRageAnimation()
    {
        if (IsActive(AnimationType.Rage))
            return AnimationType.Rage;

        return IsActive(AnimationType.Fear) ? AnimationType.Fear : AnimationType.None;
    }

    public void StartIndication(AnimationType type)
    {
        if (active.Add(type))
            UpdateIndication();
    }

    public void StopIndication(AnimationType type)
    {
        if (active.Remove(type))
            UpdateIndication();
    }

    public void StopAllIndications()
    {
        active.Clear();
        UpdateIndication();
    }

    void UpdateIndication()
    {
        // Morale can still change while the unit is being destroyed.
        if (!this.Exists())
            return;

        Object.Active = active.Count > 0 && !IsHidden;
        UpdateGlow();
        UpdateFace();
        UpdateStar();
    }

    void UpdateFace()
    {
        var wanted = GetPreferredFearOrRageAnimation();
        if (wanted == CurrentFearOrRageAnim)
            return;

        CurrentFearOrRageAnim = wanted;

        if (wanted == AnimationType.None)
            face.Object.Active = false;
        else
            ShowSign(face, wanted == AnimationType.Rage ? ClipData.HashRage : ClipData.HashFear);
    }

    void UpdateStar()
    {
        star.Object.Position = star.Object.Position with { X = face.Object.Active ? -StarOffsetX : 0 };

        if (!IsActive(AnimationType.Elite))
            star.Object.Active = false;
        else if (!star.Object.Active)
            ShowSign(star, hashElite);
    }

    static void ShowSign(Animator sign, int state)
    {
        sign.Object.Active = true;
        sign.Play(state);
        sign.Object.Scale = new Vector2(0.2f);
        sign.Object.TweenScale(1, AppearSeconds).WithEase(Ease.OutBack);
    }

    void UpdateGlow()
    {
        // If no sign is active, the type is None.
        var (wanted, color) = Array.Find(glows, it => IsActive(it.Type));
        if (wanted == CurrentGlowColor)
            return;

        CurrentGlowColor = wanted;
        glow.Visible = wanted != AnimationType.None;
        glow.Tint = color.WithAlpha(glow.Tint.A);

        bool loops = glow.Visible && wanted != AnimationType.Elite;
        // A change from fear to rage doesn't restart the pulse.
        if (loops && IsLoopingGlow)
            return;

        IsLoopingGlow = loops;
        glowTween?.Kill();

        if (!glow.Visible)
            return;

        glow.Tint = color.WithAlpha(loops ? 0.7f : 0);

        var tween = loops ? glow.TweenAlpha(0.3f, seconds: 1).WithYoyo() : glow.TweenAlpha(1, seconds: 0.5f).WithYoyo(2);
        glowTween = tween.WithEase(Ease.Linear).On(TweenClock.Fixed);
    }
}
