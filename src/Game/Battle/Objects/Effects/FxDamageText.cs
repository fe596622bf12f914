namespace Skelmoor;

/// <summary>The number that rises from a hit, a healing or a find, and fades.</summary>
public sealed class FxDamageText : BaseBattleUI
{
    public const float MoveTime = 1, MoveDist = 25;
    public const float AlphaStartTime = 0.4f, AlphaHideDuration = 0.5f;
    const float DebugMoveTime = 25, DebugMoveDist = 400;
    const float Size = 12;

    /// <summary>From its first hit on. A unit that takes several hits at once shows their sum.</summary>
    const float AddsUpSeconds = 0.33f;
    const float SwellScale = 1.3f, SwellSeconds = 0.12f;

    readonly Letters letters = new();
    Color fill = Color.White, outline = Colors.DarkOutlineText;
    Tween? sequence, swelling;
    int sum;
    double sumUntil;

    public FxDamageText()
    {
        DestroyOnHide = true;
        Order = BattleEffects.NumbersOrder;
        Material = Material.Letters;
    }

    public string Text { get; private set; } = "";

    /// <summary>It is so young that the next hit of the same kind joins it.</summary>
    public bool AddsUp => Clock.Fixed < sumUntil && !IsHiding;

    public void Init(int damageValue)
    {
        sum = damageValue;
        sumUntil = Clock.Fixed + AddsUpSeconds;
        Init($"{damageValue}", isDebug: false);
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

    protected override void Draw(SpriteBatch batch) => letters.Draw(batch, Object.World);

    protected override void OnHiding() => sequence?.Kill();
}
