namespace Skelmoor;

/// <summary>What hangs on somebody for a while: his bar, sparkles, smoke, and signs of how he feels.</summary>
public sealed partial class BattleEffects
{
    /// <param name="Sprite">over his head</param>
    sealed record Sign(string Sprite, float Scale, Color Tint);

    const float RecoilWay = 2, RecoilSeconds = 0.05f;
    const string ShieldName = "shield", RageName = "rage", GlowName = "glow", SignName = "sign ";
    const string CritName = "critical words", RageGlowName = "rage glow";

    /// <summary>A temper lasts, so it mustn't dazzle.</summary>
    const float RageGlow = 0.47f;

    static readonly Dictionary<FearAndRageAnimation.AnimationType, Sign> signs = new()
    {
        [FearAndRageAnimation.AnimationType.Fear] = new("ui/mark-new", 0.45f, Color.FromHex("b9a7ff")),
        [FearAndRageAnimation.AnimationType.Rage] = new("icons/award_rage", 0.45f, Color.White),
        [FearAndRageAnimation.AnimationType.Elite] = new("icons/award_star", 0.45f, Color.White),
        [FearAndRageAnimation.AnimationType.ZombieSpecial] = new("icons/icon_explosive", 0.45f, Color.White),
    };

    /// <summary>A hit throws him back a little and makes him flash.</summary>
    public void ShowRecoil(BattleUnit unit, int directionX)
    {
        if (!IsShown)
            return;
        unit.ColorController.BlinkOnHit();
        var picture = unit.Animator.Object;
        _ = new Sequence()
            .Append(picture.TweenX(directionX * RecoilWay, RecoilSeconds))
            .Append(picture.TweenX(0, 2 * RecoilSeconds));
    }

    /// <summary>A star where a blow or a bullet lands, on the side from which it came.</summary>
    public void ShowStarBurst(CommonUnitBehaviour unit, int directionX, DamageType dmgType)
    {
        if (dmgType is DamageType.Melee or DamageType.Range)
            Show("fxHit", unit.XYZ, new Spread(-directionX * 4, -directionX * 9), new Spread(17, 27), -0.06f, directionX);
    }

    /// <summary>A big star and a crooked word for somebody who was hit hard, and the road feels it.</summary>
    public void ShowCriticalWord(CommonUnitBehaviour unit)
    {
        if (!IsShown)
            return;
        var body = unit.BattleUnit.SpriteContainer;
        var place = body.FindChild(CritName) ?? new SceneObject(CritName, body) { Position = FxCritEffect.Offset };
        place.GetOrAdd<FxCritEffect>().Spawn();
        Show("fxCriticalHit", unit.XYZ, new Spread(-4, 4), new Spread(22, 28), -0.07f);
        Shaker?.ShakeOnBulletShot();
    }

    /// <summary>In place of his fall.</summary>
    public void ShowTornApart(CommonUnitBehaviour unit)
    {
        if (!IsShown || unit.BattleUnit.Animator.Figure is not { } figure)
            return;
        var place = new SceneObject("torn apart", EffectsParent) { Position = OnScreen(unit.XYZ, 0, 0, 0), Scale = unit.Scale };
        place.Add(new FxZombieMegaDamage { Figure = figure });
    }

    /// <inheritdoc cref="FxBuff.Init"/>
    public FxBuff? ShowBuff(BattleUnit unit, BuffManager.Type type, bool autoDestroy, float fadeGlow)
    {
        if (!IsShown)
            return null;
        var buff = new SceneObject("buff", unit.SpriteContainer).Add<FxBuff>();
        buff.Init(type, autoDestroy, fadeGlow);
        return buff;
    }

    /// <summary>None if nobody looks.</summary>
    public FxHealthBar? MakeHealthBar(CommonUnitBehaviour unit)
    {
        if (!IsShown)
            return null;
        var place = new SceneObject("health", unit.BattleUnit.SpriteContainer) { Position = new Vector3(0, unit.SpawnBarOffset, -0.01f) };
        bool isBig = unit.CreatureType == CreatureType.z_cephalopoda;
        bool isLeft = unit.Team == UnitTeam.Left;
        bool isArena = GameController.Settings.HasPvpRightTeam;
        var bar = place.Add(new FxHealthBar { IsEnemy = !isLeft });
        int level = unit.SpawnInfo.Options.Level;
        bool isVeteran = !isLeft && level > 0;
        bar.ShowHealthWhenFull = isArena || isVeteran;
        bar.Init(unit.Creature!.HealthPoints, isBig, isArena && isLeft);
        if (isArena && UnitsManager.IsAnyHumanPerson(unit.CreatureType))
            bar.CreatePVPBadge(level, unit.Team);
        else if (isVeteran)
            bar.CreatePVPBadge(level, UnitTeam.Right);
        return bar;
    }

    /// <param name="isEnemy">the player wants it down</param>
    public FxHealthBar? MakeBaseBar(SceneObject parent, Vector3 at, bool isEnemy) =>
        IsShown ? new SceneObject("health", parent) { Position = at }.Add(new FxHealthBar { IsEnemy = isEnemy }) : null;

    public Particles? MakeHealParticles(SceneObject parent, Vector3 place) => IsShown
        ? MakeSparkles(parent, "heal", place, "fxHeal/heart", Color.White, new Vector2(24, 10))
        : null;

    public FxBlackSmoke? MakeBlackSmoke(SceneObject parent) =>
        IsShown ? FxBlackSmoke.Template.Make(parent, new Vector3(0, 40, -0.01f)).Get<FxBlackSmoke>() : null;

    /// <summary>He is protected, or poisoned.</summary>
    public void SetShield(BattleUnit unit, bool isActive) => SetSparkles(unit, ShieldName, isActive, Color.FromHex("8fd8f5"));

    public void SetRage(BattleUnit unit, bool isActive)
    {
        SetSparkles(unit, RageName, isActive, Color.FromHex("ff5a3c"));
        var glow = unit.SpriteContainer.FindChild(RageGlowName);
        if (!isActive)
            glow?.Destroy();
        else if (!glow.Exists())
            ShowBuff(unit, BuffManager.Type.EnhancedTeam, autoDestroy: false, RageGlow)?.Object.Name = RageGlowName;
    }

    void SetSparkles(BattleUnit unit, string name, bool isActive, Color color)
    {
        if (!IsShown)
            return;
        var there = unit.SpriteContainer.FindChild(name);
        if (!isActive)
            there?.Destroy();
        else if (!there.Exists())
            MakeSparkles(unit.SpriteContainer, name, new Vector3(0, 24, -0.01f), "ui/glow", color, new Vector2(22, 30), 0.05f).Play();
    }

    static Particles MakeSparkles(SceneObject parent, string name, Vector3 at, string sprite, Color color, Vector2 shape, float size = 1)
    {
        var place = new SceneObject(name, parent) { Position = at };
        return place.Add(new Particles
        {
            Sprite = Assets.TryGetSprite(sprite, out var picture) ? picture : Assets.GetSprite("ui/glow"),
            StartColor = color,
            Shape = shape,
            Size = size,
            VelocityY = new Spread(14, 26),
            Life = new Spread(0.5f, 0.9f),
            FadesFrom = 0.4f,
            IsLight = true,
        });
    }

    public void SetGlow(BattleUnit unit, bool isActive, BattleUnit.GlowType glowType)
    {
        if (!IsShown)
            return;
        var there = unit.SpriteContainer.FindChild(GlowName);
        if (!isActive)
        {
            there?.Destroy();
            return;
        }
        if (there.Exists())
            return;
        var glow = new SceneObject(GlowName, unit.SpriteContainer) { Position = new Vector3(0, 24, 0.01f), Scale = new Vector2(0.5f) }
            .Add(new SpriteRenderer { Sprite = Assets.GetSprite("ui/glow"), IsLight = true });
        glow.Tint = (glowType == BattleUnit.GlowType.Red ? Color.FromHex("ff4a30") : Color.FromHex("4aa8ff")).WithAlpha(0.7f);
        glow.TweenAlpha(0.3f, 1).BackAndForth();
    }

    public void StartIndication(BattleUnit unit, FearAndRageAnimation.AnimationType type)
    {
        if (!IsShown || !signs.TryGetValue(type, out var sign) || unit.SpriteContainer.FindChild(SignName + type).Exists())
            return;
        float height = (unit.Animator.Figure?.BarHeight ?? 0) + 8;
        var place = new SceneObject(SignName + type, unit.SpriteContainer) { Position = new Vector3(0, height, -0.01f), Scale = new Vector2(sign.Scale) };
        place.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sign.Sprite), Order = BarsOrder, Tint = sign.Tint });
        place.TweenY(height + 3, 0.35f).Eased(Ease.InOutSine).BackAndForth();
    }

    public void StopIndication(BattleUnit unit, FearAndRageAnimation.AnimationType type)
    {
        if (IsShown)
            unit.SpriteContainer.FindChild(SignName + type)?.Destroy();
    }

    public void StopIndications(BattleUnit unit)
    {
        foreach (var type in signs.Keys)
            StopIndication(unit, type);
    }
}
