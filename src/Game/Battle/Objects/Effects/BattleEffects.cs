namespace Skelmoor;

/// <summary>
/// Shows everything in a battle besides its fighters: blood, sparks, numbers, bars. Without a window the calls do nothing, so nothing here
/// may affect the fight or use the battle's dice.
/// </summary>
public sealed partial class BattleEffects
{
    /// <param name="Figure">the figure whose clip is played</param>
    /// <param name="StainTime">how long its remains stay on the road, in seconds; 0 for none</param>
    sealed record EffectStyle(string Figure, float Scale = 1, float StainTime = 0)
    {
        public Template? Template { get; set; }
    }

    /// <summary>Draw order of everything that the player has to read, which is over all units regardless of depth.</summary>
    public const int BarsOrder = 1, PickUpsOrder = 2, NumbersOrder = 2, WordsOrder = 3, BalloonsOrder = 4;

    const float StainSeconds = 5, FadeSeconds = 2;

    /// <summary>The looks of the effects, by name. A figure that isn't listed is played once at its own size.</summary>
    static readonly Dictionary<string, EffectStyle> styles = new()
    {
        ["fxBigSpark"] = new("fxBigSpark"),
        ["fxSwatShot"] = new("fxSwatShot"),
        ["fxHit"] = new("fxHit", 0.6f),
        ["fxCriticalHit"] = new("fxHit"),
        ["fxBulletHit"] = new("fxBulletHit"),
        ["fxCommonBlood"] = new("fxCommonBlood", StainTime: StainSeconds),
        ["fxDeathBlood"] = new("fxDeathBlood", StainTime: StainSeconds),
        ["fxBloodShot"] = new("fxBloodShot"),
        ["fxPoisonBlood"] = new("fxPoisonBlood", StainTime: StainSeconds),
        ["fxBloodSplash"] = new("fxBloodSplash", StainTime: StainSeconds),
        ["fxBloodExplosion"] = new("fxBloodExplosion", StainTime: StainSeconds),
        ["fxBloodExplosionSmall"] = new("fxBloodExplosionSmall", StainTime: StainSeconds),
        ["fxAlienDeathExplosion"] = new("fxAlienDeathExplosion", StainTime: StainSeconds),
        ["fxBurning"] = new("fxBurning"),
        ["fxDustExplosion"] = new("fxDustExplosion"),
        ["fxSmallDust"] = new("fxDustExplosion", 0.6f),
        ["fxExplosion"] = new("fxExplosion"),
        ["bangExplosion"] = new("fxExplosion", 0.45f),
    };

    /// <summary>The outline of drawn words, and of critical damage numbers.</summary>
    internal static readonly Color LoudOutline = Color.FromHex("7a1d1d");

    static readonly Color criticalColor = Color.FromHex("fff0a0"), ownDamageColor = Color.FromHex("ffb09a");

    /// <summary>Where a unit's damage numbers start: above its bar, and slightly scattered.</summary>
    const float GapAboveBar = 10;
    static readonly FloatRange damageSpreadX = new(-5, 5);

    static bool isShownWithoutWindow;

    /// <summary>Whether the battle is drawn. Tests may switch it on without a window.</summary>
    public static bool IsShown
    {
        get => isShownWithoutWindow || Window.IsOpen;
        set => isShownWithoutWindow = value;
    }

    /// <summary>Whether the battle is drawn and this body is visible: neither hidden nor about to be destroyed.</summary>
    public static bool CanShowOn(SceneObject body) => IsShown && body.ActiveInTree;

    public SceneObject EffectsParent { get; } = new("effects");

    /// <summary>The battle's camera; null without a window.</summary>
    public Camera? Camera { get; set; }
    public CameraController? Shaker => Camera.Exists() ? Camera.Object.Get<CameraController>() : null;

    public FxLightingSpawner fxLightingSpawner { get; } = new();
    public Chatter Chatter { get; } = new();
    public BalloonLayout Balloons { get; } = new();
    public CrowdFaces Faces { get; } = new();
    public NumberLayout Numbers { get; } = new();

    /// <summary>When a unit last spoke, in fixed time; all speakers of a battle wait for each other.</summary>
    internal double LastBalloonSpawnTime { get; set; } = double.MinValue;

    /// <summary>The effects on the ground, in the order in which they appeared.</summary>
    public OffsetsStack StackedEffects => GameController.Instance.StackedEffects;

    /// <summary>Shows an effect at a random offset from a place on the road, raised by its depth.</summary>
    /// <param name="effectName">a key of <see cref="styles"/>, or the name of a figure</param>
    /// <param name="z">how much farther back than the place; negative is in front of it</param>
    /// <param name="directionX">mirrors the picture if negative</param>
    /// <returns>null if the battle isn't drawn</returns>
    public SceneObject? Show(string effectName, Vector3 position, FloatRange x, FloatRange y, float z = 0, int directionX = 1)
    {
        if (!IsShown)
            return null;

        if (!styles.TryGetValue(effectName, out var style))
        {
            style = new EffectStyle(effectName);
            styles[effectName] = style;
        }

        style.Template ??= new Template(effectName, it => Build(it, style));

        var effect = style.Template.Create(EffectsParent, GetDrawPosition(position, x, y, z));
        effect.Scale = new Vector2(directionX < 0 ? -style.Scale : style.Scale, style.Scale);
        return effect;
    }

    static void Build(SceneObject it, EffectStyle style)
    {
        it.Add(new Animator { Figure = Figures.Get(style.Figure) });
        it.Add<FigureRenderer>();

        if (style.StainTime > 0)
            it.Add(new FadingBattleFx { CrackLifeTime = style.StainTime, HidingLifeTime = MathF.Min(style.StainTime, FadeSeconds) });
        else
            it.Add<AnimatedBattleFx>();
    }

    static Vector3 GetDrawPosition(Vector3 position, FloatRange x, FloatRange y, float z) =>
        new(position.X + x.GetRandom(), position.Y + ApplySpriteOffsetY.Get(position.Z) + y.GetRandom(), position.Z + z);

    /// <summary>Shows a damage number rising from a hit.</summary>
    /// <param name="victim">further hits on it are added to the number; null to keep them separate</param>
    public void ShowDamage(Vector3 position, int damage, FloatRange x, FloatRange y, CommonBaseBehaviour? victim = null) =>
        ShowNumber(position, damage, x, y, Color.White, scale: 1, victim);

    /// <summary>Shows the damage to a unit. The colour depends on its side, and on whether it is poison.</summary>
    public void ShowDamage(CommonUnitBehaviour unit, int damage, DamageType dmgType, bool isCritical)
    {
        var fill = Color.White;
        if (dmgType == DamageType.Poison)
            fill = Colors.PoisonColor;
        else if (unit.Team == UnitTeam.Left)
            fill = ownDamageColor;
        else if (isCritical)
            fill = criticalColor;

        var number = ShowOverBar(unit, damage, fill, isCritical ? 1.5f : 1);
        // Without a light outline, poison's blue is unreadable against the hedges.
        if (dmgType == DamageType.Poison)
            number?.ChangeColor(fill, Color.White);
        else if (isCritical)
            number?.ChangeColor(fill, LoudOutline);
    }

    public void ShowHeal(CommonUnitBehaviour unit, int amount) =>
        ShowOverBar(unit, amount, Colors.HealColor, scale: 1, sign: "+");

    FxDamageText? ShowOverBar(CommonUnitBehaviour unit, int number, Color fill, float scale, string sign = "")
    {
        var bar = unit.BarOffset;
        return ShowNumber(unit.VisualXYZ, number, bar.X + damageSpreadX.GetRandom(), bar.Y + GapAboveBar, fill, scale, unit, sign);
    }

    /// <summary>Shows the rage that the player got for a unit's death.</summary>
    public void ShowEarnedRage(Vector3 position, int rage) => FxEarnedResourceText.Show(position, BattleLoot.InBattleItemType.Rage, rage);

    /// <summary>Raised when the player has received loot. Not raised if his tank was full.</summary>
    public event Action<Vector3, BattleLoot.InBattleItemType, int> LootEarned = delegate { };

    /// <summary>Raised with the position of a flash or explosion, which scares off birds.</summary>
    public event Action<Vector3> BirdsScared = delegate { };

    public void ScareBirds(Vector3 position) => BirdsScared(position);

    /// <summary>Raised at the end of the story, when the last sluice is closed and the landscape changes.</summary>
    public event Action CampaignEnded = delegate { };

    public void RaiseCampaignEnded() => CampaignEnded();

    /// <summary>Shows loot that the player has just received, and raises <see cref="LootEarned"/>.</summary>
    /// <param name="count">how much was added; 0 if the player's tank was full</param>
    public void ShowEarned(Vector3 position, BattleLoot.InBattleItemType type, int count)
    {
        FxEarnedResourceText.Show(position, type, count);
        if (count > 0)
            LootEarned(position, type, count);
    }

    /// <summary>Shows a number over the road, or adds it to a recent one of the same victim.</summary>
    /// <returns>the new number; null if it was added to another, if there is no room, or if the battle isn't drawn</returns>
    FxDamageText? ShowNumber(
        Vector3 position, int number, FloatRange x, FloatRange y, Color fill, float scale, CommonBehaviour? victim = null, string sign = "")
    {
        if (!IsShown)
            return null;

        bool isDamage = sign == "";
        if (isDamage && Numbers.TryMerge(victim, fill, number))
            return null;

        var container = new SceneObject("number", EffectsParent)
        {
            Position = GetDrawPosition(position, x, y, -0.02f),
            Scale = new Vector2(scale),
        };
        var text = container.Add(new FxDamageText { Victim = victim });
        text.ChangeColor(fill);
        text.Init(number, sign);

        if (Numbers.TryAdd(text))
            return text;

        container.Destroy();
        return null;
    }

    /// <summary>Removes numbers, speech and short effects, which would freeze in mid-air while time is stopped.</summary>
    public void ClearEffects()
    {
        Balloons.Clear();
        foreach (var it in EffectsParent.Children.ToArray())
        {
            if (it.Get<FxDamageText>() != null || it.Get<BaseBattleFx>() != null || it.Get<FxBurning>() != null)
                it.Destroy();
        }
    }

    /// <summary>Creates a source of words such as "CLANG!"; null if the battle isn't drawn.</summary>
    /// <param name="baseBehaviour">shows a word for each attack on it</param>
    public FxBusDamage? CreateDamageWords(SceneObject parent, Vector3 position, CommonBaseBehaviour? baseBehaviour = null) =>
        IsShown ? new SceneObject("words", parent) { Position = position }.Add(new FxBusDamage { BaseBehaviour = baseBehaviour }) : null;

    /// <param name="position">on the screen</param>
    public FxSynergyBlink? SpawnSynergyBlinkFx(UnitSet unitSet, Vector2 position) =>
        IsShown ? Blink(unitSet, new SceneObject("blink", EffectsParent) { Position = new Vector3(position, 0) }) : null;

    /// <summary>Flashes the badge of a unit set in the middle of an interface element.</summary>
    public void SpawnUISynergyBlinkFx(UnitSet unitSet, Rect parent)
    {
        if (IsShown)
            Blink(unitSet, parent.Object.AddRect("blink", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object);
    }

    static FxSynergyBlink Blink(UnitSet unitSet, SceneObject container)
    {
        var blink = container.Add<FxSynergyBlink>();
        blink.Init(unitSet);
        return blink;
    }

    /// <summary>Shows a shot hitting the road.</summary>
    public void ShowBulletHit(Vector3 position) => Show("fxBulletHit", position, 0, 0);

    public void SpawnBloodExplosion(Vector3 position) => Show("fxBloodExplosion", position, 0, -30, z: 0.01f);

    public void SpawnAlienDeathExplosion(Vector3 position) => Show("fxAlienDeathExplosion", position, 0, 25, z: 0.01f);

    /// <summary>Shows a small splash of blood.</summary>
    public void SpawnSmallDeathExploson(Vector3 position) => Show("fxBloodExplosionSmall", position, 0, -14, z: 0.01f);

    public void SpawnDust(Vector3 position, bool small = false) => Show(small ? "fxSmallDust" : "fxDustExplosion", position, 0, 0);

    /// <summary>Shows a small explosion, as when a part breaks off.</summary>
    /// <param name="position">on the screen</param>
    public void SpawnBang(Vector3 position) =>
        Show("bangExplosion", position with { Y = position.Y - ApplySpriteOffsetY.Get(position.Z) }, 0, 0);

    /// <summary>Shows an explosion, and shakes the camera.</summary>
    public void ShowBlast(Vector3 position)
    {
        Show("fxExplosion", position, 0, 0, z: -1);
        Shaker?.ShakeOnGroundHit(duration: 0.5f, multiplier: 1);
    }
}
