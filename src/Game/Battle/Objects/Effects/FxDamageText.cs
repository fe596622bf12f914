namespace Skelmoor;

/// <summary>A rising and fading number for damage or healing.</summary>
public sealed class FxDamageText : BaseBattleUI
{
    public const float MoveTime = 1, MoveDist = 25;
    public const float AlphaStartTime = 0.4f, AlphaHideDuration = 0.5f;
    const float DebugMoveTime = 25, DebugMoveDist = 400;
    const float Size = 12;

    /// <summary>Size of a digit, without its outline.</summary>
    const float DigitWidth = 6, DigitHeight = 9;

    /// <summary>Seconds for which further hits are added to the number.</summary>
    const float MergeSeconds = 0.33f;
    const float SwellScale = 1.3f, SwellSeconds = 0.12f;

    readonly WorldText worldText = new();
    Color fill = Color.White, outline = Colors.DarkOutlineText;
    Tween? sequence, swellTween;
    int sum;
    double mergeEnd;

    /// <summary>Where the victim was in the last frame; null before the first.</summary>
    float? lastVictimX;

    /// <summary>The height that <see cref="NumberLayout"/> has chosen; null until it has moved the number.</summary>
    float? visualY;

    public FxDamageText()
    {
        DestroyOnHide = true;
        Order = BattleEffects.NumbersOrder;
        Material = Material.Text;
    }

    public string Text { get; private set; } = "";

    /// <summary>The victim of the hit; null for a number that follows nobody and can't be added to.</summary>
    public CommonBehaviour? Victim { get; init; }
    public Color FillColor => fill;

    /// <summary>The height at which the number is drawn. <see cref="NumberLayout"/> moves it past obstacles.</summary>
    public float VisualY
    {
        get => visualY ?? Object.Position.Y;
        set => visualY = value;
    }

    /// <summary>The area that the number covers on the screen.</summary>
    public Bounds ScreenArea => Bounds.FromCenter(
        new Vector2(Object.Position.X, VisualY), Object.Scale * new Vector2(DigitWidth * Text.Length, DigitHeight));

    /// <summary>Whether the next hit of the same kind can still be added.</summary>
    public bool CanMerge => Clock.Fixed < mergeEnd && !IsHiding;

    /// <param name="sign">in front of the number, if it isn't a loss</param>
    public void Init(int damageValue, string sign = "")
    {
        sum = damageValue;
        mergeEnd = Clock.Fixed + MergeSeconds;
        Init($"{sign}{damageValue}", isDebug: false);
    }

    /// <summary>Moves the number along with its victim.</summary>
    public void FollowVictim()
    {
        if (Victim is not CommonUnitBehaviour { IsDead: false } unit || !unit.Exists())
            return;

        float x = unit.VisualXYZ.X;
        if (lastVictimX != null)
            Object.Position += new Vector3(x - lastVictimX.Value, 0, 0);

        lastVictimX = x;
    }

    /// <summary>Adds the damage of another hit, and makes the number swell for a moment.</summary>
    public void Add(int damageValue)
    {
        sum += damageValue;
        Text = $"{sum}";
        Write();

        // The last swell has to end first, because it changes the scale.
        swellTween?.Kill(complete: true);
        var normalScale = Object.Scale;
        Object.Scale = normalScale * SwellScale;
        swellTween = Object.TweenScale(normalScale, SwellSeconds);
    }

    /// <param name="isDebug">whether it rises slowly and doesn't fade, so that a developer can read it</param>
    public void Init(string damageText, bool isDebug)
    {
        if (IsHiding)
            return;

        Text = damageText;
        Write();
        sequence = (isDebug ? GetHideTweenDebug(Object) : GetHideTween(this)).OnComplete(Object.Destroy);
    }

    public void ChangeColor(Color color, Color? outlineColor = null)
    {
        fill = color;
        outline = outlineColor ?? outline;
        Write();
    }

    void Write()
    {
        if (Text != "")
            worldText.Write(Text, Size, fill, outline);
    }

    /// <summary>Starts the animation of a text that rises, fast at first, and fades.</summary>
    public static Sequence GetHideTween(Renderer it) => new Sequence()
        .Append(it.Object.TweenY(it.Object.Position.Y + MoveDist, MoveTime).WithEase(Ease.OutCirc))
        .Insert(AlphaStartTime, it.TweenAlpha(0, AlphaHideDuration))
        .LinkedTo(it.Object);

    static Sequence GetHideTweenDebug(SceneObject it) => new Sequence()
        .Append(it.TweenY(it.Position.Y + DebugMoveDist, DebugMoveTime).WithEase(Ease.Linear))
        .LinkedTo(it);

    protected override void Draw(SpriteBatch batch)
    {
        var lift = Matrix3x2.CreateTranslation(0, VisualY - Object.Position.Y);
        worldText.Draw(batch, Object.World * lift);
    }

    protected override void OnHiding() => sequence?.Kill();
}
