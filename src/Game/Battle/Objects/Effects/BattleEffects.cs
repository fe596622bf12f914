namespace Skelmoor;

/// <summary>
/// All that a battle shows besides its fighters: blood, sparks, numbers, bars. The fight tells it what happened and goes on; without a
/// window nothing comes of it. So nothing here may decide anything, nor draw from the battle's dice. The other part of this class is what
/// hangs on somebody.
/// </summary>
public sealed partial class BattleEffects
{
    /// <param name="Figure">whose clip is played</param>
    /// <param name="Leaves">seconds for which something lies on the road; 0 leaves nothing</param>
    /// <param name="Up">its drops fall from higher than the game puts it</param>
    sealed record Look(string Figure, float Scale = 1, float Leaves = 0, float Up = 0)
    {
        public Template? Template { get; set; }
    }

    const float StainSeconds = 5, FadeSeconds = 2;

    /// <summary>What isn't drawn yet borrows the nearest picture.</summary>
    static readonly Dictionary<string, Look> looks = new()
    {
        ["fxBigSpark"] = new("fxBigSpark"),
        ["fxSwatShot"] = new("fxBigSpark", 0.7f),
        ["fxBulletHit"] = new("fxBulletHit"),
        ["fxCommonBlood"] = new("fxCommonBlood", Leaves: StainSeconds),
        ["fxDeathBlood"] = new("fxCommonBlood", 1.2f, StainSeconds, 38),
        ["fxBloodShot"] = new("fxCommonBlood", 0.6f, 0.4f),
        ["fxPoisonBlood"] = new("fxPoisonBlood", Leaves: StainSeconds),
        ["fxBloodSplash"] = new("fxBloodSplash", Leaves: StainSeconds),
        ["fxBloodExplosion"] = new("fxBloodSplash", 1.6f, StainSeconds, 100),
        ["fxBloodExplosionSmall"] = new("fxBloodSplash", 1.2f, StainSeconds, 67),
        ["fxZombieMegaDamage"] = new("fxBloodSplash", 1.8f, StainSeconds, 79),
        ["fxAlienDeathExplosion"] = new("fxPoisonBlood", 1.8f, StainSeconds),
        ["fxBurning"] = new("fxBurning"),
        ["fxDustExplosion"] = new("fxDustExplosion"),
        ["fxSmallDust"] = new("fxDustExplosion", 0.6f),
        ["fxExplosion"] = new("fxExplosion"),
        ["bangExplosion"] = new("fxExplosion", 0.45f),
    };

    static readonly Color wordFill = Color.FromHex("ffb43c"), wordOutline = Color.FromHex("7c1d18");
    static readonly string[] words = ["KRAK!", "WHUMP!", "THWACK!", "SPLAT!", "BONK!", "CRUNCH!"];
    static readonly string[] baseWords = ["CLANG!", "BONG!", "DONK!"], gunWords = ["RATATAT!", "TAKKA!", "BRRRT!"];

    static bool isShown;

    /// <summary>Somebody looks. Tests may look without a window.</summary>
    public static bool IsShown
    {
        get => isShown || Window.IsOpen;
        set => isShown = value;
    }

    public SceneObject EffectsParent { get; } = new("effects");

    /// <summary>Through which the battle is seen, if it is.</summary>
    public Camera? Camera { get; set; }
    public CameraController? Shaker => Camera.Exists() ? Camera.Object.Get<CameraController>() : null;

    /// <summary>What lies on the road, in the order in which it fell.</summary>
    public OffsetsStack StackedEffects => GameController.Instance.StackedEffects;

    /// <summary>Somewhere around a place on the road, drawn as high as its depth asks.</summary>
    /// <param name="figure">such as "fxBigSpark"</param>
    /// <param name="z">how much nearer than the place; negative is nearer</param>
    /// <param name="directionX">mirrors the picture if it is negative</param>
    public void Show(string figure, Vector3 at, Spread x, Spread y, float z = 0, int directionX = 1)
    {
        if (!IsShown)
            return;
        if (!looks.TryGetValue(figure, out var look))
            looks[figure] = look = new Look(figure);
        look.Template ??= new Template(figure, it => Build(it, look));
        var made = look.Template.Make(EffectsParent, OnScreen(at, x, y, z) + new Vector3(0, look.Up, 0));
        made.Scale = new Vector2(directionX < 0 ? -look.Scale : look.Scale, look.Scale);
    }

    static void Build(SceneObject it, Look look)
    {
        it.Add(new Animator { Figure = Figures.Get(look.Figure) });
        it.Add<FigureRenderer>();
        if (look.Leaves > 0)
            it.Add(new FadingBattleFx { CrackLifeTime = look.Leaves, HidingLifeTime = MathF.Min(look.Leaves, FadeSeconds) });
        else
            it.Add<AnimatedBattleFx>();
    }

    static Vector3 OnScreen(Vector3 at, Spread x, Spread y, float z) =>
        new(at.X + Draw(x), at.Y + ApplySpriteOffsetY.Get(at.Z) + Draw(y), at.Z + z);

    static float Draw(Spread spread) => spread.Low + (spread.High - spread.Low) * Random.Shared.NextSingle();

    /// <summary>The number that flies up from a hit.</summary>
    public void ShowDamage(Vector3 at, int damage, Spread x, Spread y, bool isPoison = false, float scale = 1) =>
        ShowNumber(at, $"{damage}", x, y, isPoison ? Colors.PoisonColor : Color.White, scale);

    public void ShowHeal(Vector3 at, int healed, Spread x, Spread y) => ShowNumber(at, $"{healed}", x, y, Colors.HealColor, 1);

    /// <summary>What somebody's death gave to the player.</summary>
    public void ShowEarnedRage(Vector3 at, int rage) => FxEarnedResourceText.Show(at, BattleLoot.InBattleItemType.Rage, rage);

    /// <summary>The player has picked something up, and it is his already.</summary>
    public event Action<Vector3, BattleLoot.InBattleItemType, int> Earned = delegate { };

    public void ShowEarned(Vector3 at, BattleLoot.InBattleItemType type, int count)
    {
        FxEarnedResourceText.Show(at, type, count);
        Earned(at, type, count);
    }

    void ShowNumber(Vector3 at, string number, Spread x, Spread y, Color fill, float scale)
    {
        if (IsShown)
            FxDamageText.Make(EffectsParent, OnScreen(at, x, y, -0.02f), new FxDamageText { Text = number, Size = 11 * scale, Fill = fill, DestroyOnHide = true });
    }

    /// <summary>A crooked word over somebody who was hit hard, and the road feels it.</summary>
    public void ShowCriticalWord(CommonUnitBehaviour unit)
    {
        ShowWord(unit.XYZ, words, 70);
        Shaker?.ShakeOnBulletShot();
    }

    /// <summary>Over a base that is struck.</summary>
    public void ShowBaseWord(Vector3 at) => ShowWord(at, baseWords, 60);

    /// <summary>Beside the gun in the roof, which is high enough.</summary>
    public void ShowGunWord(Vector3 at) => ShowWord(at, gunWords, 10);

    void ShowWord(Vector3 at, string[] choice, float height)
    {
        if (!IsShown)
            return;
        string word = choice[Random.Shared.Next(choice.Length)];
        var text = new FxDamageText { Text = word, Size = 19, Fill = wordFill, Outline = wordOutline, DestroyOnHide = true };
        var made = FxDamageText.Make(EffectsParent, OnScreen(at, new Spread(-10, 10), new Spread(height, height + 20), -0.03f), text);
        made.Object.Angle = Draw(new Spread(-14, 14));
    }

    /// <summary>A shot that struck the road.</summary>
    public void ShowBulletHit(Vector3 at) => Show("fxBulletHit", at, 0, 0);

    public void SpawnBloodExplosion(Vector3 at) => Show("fxBloodExplosion", at, 0, -30, 0.01f);

    public void SpawnAlienDeathExplosion(Vector3 at) => Show("fxAlienDeathExplosion", at, 0, 25, 0.01f);

    public void SpawnSmallDeathExploson(Vector3 at) => Show("fxBloodExplosionSmall", at, 0, -14, 0.01f);

    public void SpawnDust(Vector3 at, bool small = false) => Show(small ? "fxSmallDust" : "fxDustExplosion", at, 0, 0);

    /// <summary>A part breaks off. The place is that on the screen.</summary>
    public void SpawnBang(Vector3 at) => Show("bangExplosion", at with { Y = at.Y - ApplySpriteOffsetY.Get(at.Z) }, 0, 0);

    /// <summary>A blast that is felt all over the road.</summary>
    public void ShowBlast(Vector3 at, float z = 0)
    {
        Show("fxExplosion", at, 0, 0, z);
        Shaker?.ShakeOnGroundHit(0.5f, 1);
    }
}
