namespace Skelmoor;

/// <summary>The number that rises from a hit, a healing or a find, and fades.</summary>
public sealed class FxDamageText : BaseBattleUI
{
    public const float MoveTime = 1, MoveDist = 25;
    public const float AlphaStartTime = 0.4f, AlphaHideDuration = 0.5f;
    const float DebugMoveTime = 25, DebugMoveDist = 400;
    const float Size = 12;

    /// <summary>Of the letters, without their outline.</summary>
    const float DigitWidth = 6, DigitHeight = 9;

    /// <summary>From its first hit on. A unit that takes several hits at once shows their sum.</summary>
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

    /// <summary>Whose loss it tells; none for a number that stays where it is and alone.</summary>
    public CommonBehaviour? Victim { get; init; }
    public Color Fill => fill;

    /// <summary>How high it is drawn. It rises by itself, but <see cref="NumberRoom"/> leads it past whatever is in the way.</summary>
    public float SeenY
    {
        get => seenY ?? Object.Position.Y;
        set => seenY = value;
    }

    /// <summary>What its letters cover on the screen.</summary>
    public Area Room => Area.Around(new Vector2(Object.Position.X, SeenY), Object.Scale * new Vector2(DigitWidth * Text.Length, DigitHeight));

    /// <summary>It is so young that the next hit of the same kind joins it.</summary>
    public bool AddsUp => Clock.Fixed < sumUntil && !IsHiding;

    /// <param name="sign">before the number, for what isn't a loss</param>
    public void Init(int damageValue, string sign = "")
    {
        sum = damageValue;
        sumUntil = Clock.Fixed + AddsUpSeconds;
        Init($"{sign}{damageValue}", isDebug: false);
    }

    /// <summary>Runners would leave their numbers behind, over somebody else.</summary>
    public void FollowVictim()
    {
        if (Victim is not CommonUnitBehaviour { IsDead: false } unit || !unit.Exists())
            return;
        float at = unit.SeenXYZ.X;
        Object.Position += new Vector3(at - victimX ?? 0, 0, 0);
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

    /// <param name="isDebug">it climbs slowly and doesn't fade, so that a developer can read it</param>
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
        (fill, outline) = (color, outlineColor ?? outline);
        Write();
    }

    void Write()
    {
        if (Text != "")
            letters.Write(Text, Size, fill, outline);
    }

    /// <summary>Up, quickly at first, and away.</summary>
    public static Sequence GetHideTween(Renderer it) => new Sequence()
        .Append(it.Object.TweenY(it.Object.Position.Y + MoveDist, MoveTime).Eased(Ease.OutCirc))
        .Insert(AlphaStartTime, it.TweenAlpha(0, AlphaHideDuration))
        .TiedTo(it.Object);

    static Sequence GetHideTweenDebug(SceneObject it) => new Sequence()
        .Append(it.TweenY(it.Position.Y + DebugMoveDist, DebugMoveTime).Eased(Ease.Linear))
        .TiedTo(it);

    protected override void Draw(SpriteBatch batch) => letters.Draw(batch, Object.World * Matrix3x2.CreateTranslation(0, SeenY - Object.Position.Y));

    protected override void OnHiding() => sequence?.Kill();
}
