namespace Skelmoor;

/// <summary>Shows slanted words such as "KRAK!", which rise and fade.</summary>
public abstract class FxDamageWordEffect : Component
{
    const float PopSeconds = 0.14f, PopStartScale = 0.4f;

    /// <summary>Slant of the word, in degrees.</summary>
    static readonly FloatRange slant = new(-14, 14);

    readonly Stack<Word> pool = [];

    /// <summary>One of these words is picked at random.</summary>
    protected abstract IReadOnlyList<string> Words { get; }

    /// <summary>Size of the letters, in units.</summary>
    protected abstract float Size { get; }
    protected abstract Color FillColor { get; }

    /// <summary>Shows one of the words, if there is room for it.</summary>
    public void Spawn()
    {
        string text = Words.GetRandomElement();
        var start = new Vector3(GameRandom.Shared.Next(-10, 10), GameRandom.Shared.Next(6), 0);
        var area = Word.GetArea(text, Size, Object.WorldPosition + start);
        var numbers = GameController.Instance.BattleEffects.Numbers;
        if (numbers.ReserveWordOffsetY(area) is not { } offsetY)
            return;

        if (!pool.TryPop(out var word))
            word = new SceneObject("word", Object).Add(new Word { Order = BattleEffects.WordsOrder, Material = Material.Text });

        word.Write(text, Size, FillColor);
        word.Tint = Color.White;

        var container = word.Object;
        container.Active = true;
        container.Position = start + new Vector3(0, offsetY, 0);
        container.Angle = slant.GetRandom();
        container.Scale = new Vector2(PopStartScale);
        FxDamageText.GetHideTween(word)
            .Insert(0, container.TweenScale(1, PopSeconds).WithEase(Ease.OutBack))
            .OnComplete(() => Recycle(word));
        numbers.Avoid(word);
    }

    void Recycle(Word word)
    {
        word.Object.Active = false;
        pool.Push(word);
    }

    internal sealed class Word : Renderer
    {
        /// <summary>Width and height of a letter, relative to its size.</summary>
        const float LetterWidth = 0.45f, LetterHeight = 0.9f;

        readonly WorldText worldText = new();
        string text = "";
        float letterSize;

        /// <summary>The area that the word covers on the screen at its full size.</summary>
        public Bounds ScreenArea => GetArea(text, letterSize, Object.WorldPosition);

        public static Bounds GetArea(string text, float letterSize, Vector3 center) =>
            Bounds.FromCenter(new Vector2(center.X, center.Y), letterSize * new Vector2(LetterWidth * text.Length, LetterHeight));

        public void Write(string text, float letterSize, Color fill)
        {
            this.text = text;
            this.letterSize = letterSize;
            worldText.Write(text, letterSize, fill, BattleEffects.LoudOutline);
        }

        protected override void Draw(SpriteBatch batch) => worldText.Draw(batch, Object.World);
    }
}

public sealed class FxCritEffect : FxDamageWordEffect
{
    /// <summary>The offset of the words, above the number of the same hit.</summary>
    public static Vector3 Offset => new(0, 82, -0.03f);

    protected override IReadOnlyList<string> Words { get; } = ["KRAK!", "WHUMP!", "THWACK!", "SPLAT!", "BONK!", "CRUNCH!"];
    protected override float Size => 20;
    protected override Color FillColor { get; } = Color.FromHex("ffc14d");
}

/// <summary>The words for attacks on a base and for the roof gun, which are small because there are many.</summary>
public sealed class FxBusDamage : FxDamageWordEffect
{
    /// <summary>Time for a word to rise before the next one. Otherwise the words of a crowd at the door would overlap.</summary>
    const float SecondsBetweenClangs = 0.6f;

    static readonly string[] baseWords = ["CLANG!", "BONG!", "DONK!", "THUD!"], gunWords = ["RATATAT!", "TAKKA!", "BRRRT!"];

    double nextClang;

    /// <summary>The base whose hits show a word; null for the gun, which calls <see cref="FxDamageWordEffect.Spawn"/> itself.</summary>
    public CommonBaseBehaviour? BaseBehaviour { get; init; }

    protected override IReadOnlyList<string> Words => BaseBehaviour != null ? baseWords : gunWords;
    protected override float Size => 13;
    protected override Color FillColor { get; } = Color.FromHex("ffe0a0");

    protected override void OnCreate() => BaseBehaviour?.WasAttacked += OnWasAttacked;

    protected override void OnDestroy() => BaseBehaviour?.WasAttacked -= OnWasAttacked;

    void OnWasAttacked(
        ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (Clock.Fixed < nextClang)
            return;

        nextClang = Clock.Fixed + SecondsBetweenClangs;
        Spawn();
    }
}
