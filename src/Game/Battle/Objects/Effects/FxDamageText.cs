namespace Skelmoor;

/// <summary>A rising and fading number for damage, healing or finds.</summary>
public sealed class FxDamageText : BaseBattleUI
{
    public const float MoveTime = 1, MoveDist = 25;
    public const float AlphaStartTime = 0.4f, AlphaHideDuration = 0.5f;
    const float DebugMoveTime = 25, DebugMoveDist = 400;
    const float Size = 12;

    /// <summary>Size of a letter, without its outline.</summary>
    const float DigitWidth = 6, DigitHeight = 9;

    /// <summary>Seconds for which further hits are added to the number.</summary>
    const float AddsUpSeconds = 0.33f;
    const float SwellScale = 1.3f, SwellSeconds = 0.12f;

    readonly Letters letters = new();
    Color fill = Color.White, outline = Colors.DarkOutlineText;
    Tween? sequence, swelling;
    int sum;
    double sumUntil;
    float? victimX, seenY;

    public FxDamageText()
    {
        DestroyOnHide = true;
        Order = BattleEffects.NumbersOrder;
        Material = Material.Letters;
    }

    public string Text { get; private set; } = "";

    /// <summary>The victim of the hit; null for a number that follows nobody and can't be added to.</summary>
    public CommonBehaviour? Victim { get; init; }
    public Color Fill => fill;

    /// <summary>The height at which the number is drawn. <see cref="NumberRoom"/> moves it past obstacles.</summary>
    public float SeenY
    {
        get => seenY ?? Object.Position.Y;
        set => seenY = value;
    }

    /// <summary>The area that the number covers on the screen.</summary>
    public Area Room => Area.Around(
        new Vector2(Object.Position.X, SeenY), Object.Scale * new Vector2(DigitWidth * Text.Length, DigitHeight));

    /// <summary>Whether the next hit of the same kind can still be added.</summary>
    public bool AddsUp => Clock.Fixed < sumUntil && !IsHiding;

    /// <param name="sign">in front of the number, if it isn't a loss</param>
    public void Init(int damageValue, string sign = "")
    {
        sum = damageValue;
        sumUntil = Clock.Fixed + AddsUpSeconds;
        Init($"{sign}{damageValue}", isDebug: false);
    }

    /// <summary>Moves the number along with its victim.</summary>
    public void FollowVictim()
    {
        if (Victim is not CommonUnitBehaviour { IsDead: false } unit || !unit.Exists())
            return;
        float at = unit.SeenXYZ.X;
        float moved = at - (victimX ?? at);
        Object.Position += new Vector3(moved, 0, 0);
        victimX = at;
    }

    public void Add(int damageValue)
    {
        sum += damageValue;
        Text = $"{sum}";
        Write();
        swelling?.Kill(complete: true);
        var usual = Object.Scale;
        Object.Scale = usual * SwellScale;
        swelling = Object.TweenScale(usual, SwellSeconds);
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
            letters.Write(Text, Size, fill, outline);
    }

    /// <summary>Starts the animation of a text that rises, fast at first, and fades.</summary>
    public static Sequence GetHideTween(Renderer it) => new Sequence()
        .Append(it.Object.TweenY(it.Object.Position.Y + MoveDist, MoveTime).Eased(Ease.OutCirc))
        .Insert(AlphaStartTime, it.TweenAlpha(0, AlphaHideDuration))
        .TiedTo(it.Object);

    static Sequence GetHideTweenDebug(SceneObject it) => new Sequence()
        .Append(it.TweenY(it.Position.Y + DebugMoveDist, DebugMoveTime).Eased(Ease.Linear))
        .TiedTo(it);

    protected override void Draw(SpriteBatch batch)
    {
        var lift = Matrix3x2.CreateTranslation(0, SeenY - Object.Position.Y);
        letters.Draw(batch, Object.World * lift);
    }

    protected override void OnHiding() => sequence?.Kill();
}
