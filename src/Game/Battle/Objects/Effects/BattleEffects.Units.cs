namespace Skelmoor;

/// <summary>What is shown on a unit: its recoil from a hit, the health bar, the light of a buff, hearts and smoke.</summary>
public sealed partial class BattleEffects
{
    /// <summary>In degrees: how far a hit tilts a unit of the usual height.</summary>
    const float TiltOfHit = 11, TiltOfShot = 7, TiltOfBlast = 26, TiltOfSting = 2;
    const float TiltOfStriker = 6, UsualBarHeight = 54;

    /// <summary>How many times as far a critical hit tilts.</summary>
    const float CriticalTilt = 1.8f;

    /// <summary>Taller units count as bosses: they have a big bar, which also shows while they are unhurt.</summary>
    const float BossHeight = 90;

    /// <summary>Where the middle of a swing is shown, measured from the unit that is struck: below the faces of both.</summary>
    const float SwingBefore = 20, SwingHeight = 18;
    static readonly Vector2 sizeOfSwing = new(30, 8);

    static readonly Color swingOfEnemies = Color.FromHex("ff8f7a");

    static readonly Spread tempoOfFall = new(0.75f, 1.35f);

    const string CritName = "critical words";

    /// <summary>Tilts the unit's picture back from a hit, and makes it flash. Large ones hardly budge.</summary>
    public void ShowRecoil(BattleUnit unit, int directionX, DamageType dmgType, bool isCritical)
    {
        if (!IsShownOn(unit.Object))
            return;
        unit.ColorController.BlinkOnHit(1 / SizeOf(unit));
        float tilt = dmgType switch
        {
            DamageType.Explosion => TiltOfBlast,
            DamageType.Melee => TiltOfHit,
            DamageType.Range => TiltOfShot,
            _ => TiltOfSting,
        };
        Tilt(unit, directionX * tilt * (isCritical ? CriticalTilt : 1));
    }

    static void Tilt(BattleUnit unit, float degrees)
    {
        float size = SizeOf(unit);
        unit.Animator.Object.GetOrAdd<BodySway>().Push(degrees / (size * size));
    }

    /// <summary>Returns how many times as tall as people the unit is, at least 1.</summary>
    static float SizeOf(BattleUnit unit) => MathF.Max(1, unit.Animator.Figure.BarHeight / UsualBarHeight);

    /// <summary>Varies how a body falls and how fast, so that the victims of one blast don't all fall alike.</summary>
    public static void VaryFall(Animator body)
    {
        if (IsShown)
            body.PoseAs(Luck.Shared.Next(2) == 0 ? ClipData.HashDeath2 : 0, tempoOfFall.Any());
    }

    /// <summary>Shows a star where a blow or a bullet lands, on the side from which it came.</summary>
    public void ShowStarBurst(CommonUnitBehaviour unit, int directionX, DamageType dmgType)
    {
        if (dmgType is DamageType.Melee or DamageType.Range)
            Show("fxHit", unit.SeenXYZ, new Spread(-directionX * 4, -directionX * 9), new Spread(17, 27), -0.06f, directionX);
    }

    /// <summary>
    /// Shows in a crowd who strikes whom: the striker leans into the blow, and a streak flies with it, unless it would cross a face.
    /// </summary>
    public void ShowSwing(CommonUnitBehaviour striker, CommonUnitBehaviour struck)
    {
        if (!IsShownOn(striker.Object))
            return;
        var way = struck.SeenXYZ - striker.SeenXYZ;
        int directionX = way.X < 0 ? -1 : 1;
        Tilt(striker.BattleUnit, directionX * TiltOfStriker);
        var middle = OnScreen(struck.SeenXYZ, -directionX * SwingBefore, SwingHeight, 0);
        if (!Faces.IsFree(Area.Around(new Vector2(middle.X, middle.Y), sizeOfSwing)))
            return;
        var swing = Show("fxSwing", struck.SeenXYZ, -directionX * SwingBefore, SwingHeight, -0.08f, directionX)!;
        float rise = ApplySpriteOffsetY.Get(way.Z) * directionX;
        float length = MathF.Max(SwingBefore, MathF.Abs(way.X));
        swing.Angle = float.RadiansToDegrees(MathF.Atan2(rise, length));
        if (striker.Team != UnitTeam.Left)
            swing.Require<FigureRenderer>().Tint = swingOfEnemies;
    }

    /// <summary>Shows a big star and a crooked word over a unit that was hit hard, and shakes the picture.</summary>
    public void ShowCriticalWord(CommonUnitBehaviour unit)
    {
        var body = unit.BattleUnit.SpriteContainer;
        if (!IsShownOn(body))
            return;
        var place = body.FindChild(CritName) ?? new SceneObject(CritName, body) { Position = FxCritEffect.Offset };
        place.GetOrAdd<FxCritEffect>().Spawn();
        Show("fxCriticalHit", unit.SeenXYZ, new Spread(-4, 4), new Spread(22, 28), -0.07f);
        Shaker?.ShakeOnBulletShot();
    }

    /// <summary>Shows the unit dropping dead. The body stays to the end, even if the unit is removed.</summary>
    public void ShowCollapse(CommonUnitBehaviour unit)
    {
        if (!IsShown || unit.BattleUnit is not { Animator.FigureOrNull: { } figure, Sprite.Visible: true })
            return;
        var place = new SceneObject("collapsed", EffectsParent) { Position = OnScreen(unit.SeenXYZ, 0, 0, 0) };
        var picture = new SceneObject("figure", place) { Scale = unit.Scale };
        var body = picture.Add(new Animator { Figure = figure });
        var sprite = picture.Add(new FigureRenderer { Mix = unit.BattleUnit.ColorController.GetMainColor() });
        body.Play(ClipData.HashDeath);
        VaryFall(body);
        Skedra.Timing.CallDelayed(figure.SecondsOf(ClipData.HashDeath), () => CorpseLook.Pale(sprite), place);
    }

    /// <summary>Shows how the unit is torn apart, in place of its fall.</summary>
    public void ShowTornApart(CommonUnitBehaviour unit)
    {
        if (!IsShown || unit.BattleUnit.Animator.FigureOrNull is not { } figure)
            return;
        var place = new SceneObject("torn apart", EffectsParent) { Position = OnScreen(unit.SeenXYZ, 0, 0, 0), Scale = unit.Scale };
        place.Add(new FxZombieMegaDamage { Figure = figure });
    }

    /// <inheritdoc cref="FxBuff.Init"/>
    public FxBuff? ShowBuff(BattleUnit unit, BuffManager.Type type, bool autoDestroy, float fadeGlow)
    {
        if (!IsShownOn(unit.Object))
            return null;
        var buff = new SceneObject("buff", unit.SpriteContainer).Add<FxBuff>();
        buff.Init(type, autoDestroy, fadeGlow);
        return buff;
    }

    /// <summary>Makes the unit's health bar, and in the arena the ring under it; null if the battle isn't drawn.</summary>
    public FxHealthBar? MakeHealthBar(CommonUnitBehaviour unit)
    {
        if (!IsShown)
            return null;
        var place = new SceneObject("health", unit.BattleUnit.SpriteContainer) { Position = new Vector3(unit.BarPlace, -0.01f) };
        bool isBig = unit.SpawnBarOffset > BossHeight;
        bool isLeft = unit.Team == UnitTeam.Left;
        bool isArena = GameController.Instance.BattleMode.HasPvpRightTeam;
        if (isArena)
            MarkSide(unit.BattleUnit, isLeft);
        var bar = place.Add(new FxHealthBar { IsEnemy = !isLeft });
        int level = unit.SpawnInfo.Options.Level;
        bool isVeteran = !isLeft && level > 0;
        bool isDuellist = isArena && UnitsManager.IsAnyHumanPerson(unit.CreatureType);
        bar.ShowHealthWhenFull = isDuellist || isVeteran || isBig;
        bar.IsFaintWhenFull = !isDuellist;
        bar.Init(unit.Creature.HealthPoints, isBig, isArena && isLeft);
        if (isDuellist)
            bar.CreatePVPBadge(level, unit.Team);
        else if (isVeteran)
            bar.CreatePVPBadge(level, UnitTeam.Right);
        return bar;
    }

    public static FxHealthBar? BarOf(ICommonBehaviour who) => who switch
    {
        CommonUnitBehaviour unit => unit.HealthBar,
        CommonBaseBehaviour thing => thing.HealthBar,
        _ => null,
    };

    /// <summary>Puts a ring under the unit: a whole one for the player's, a broken one for the rival's.</summary>
    static void MarkSide(BattleUnit unit, bool isLeft) =>
        new SceneObject("side", unit.SpriteContainer) { Position = new Vector3(0, 0, 0.03f) }.Add(new SpriteRenderer
        {
            Sprite = Assets.GetSprite(isLeft ? "stage/side-ring" : "stage/side-ring-rival"),
            Tint = isLeft ? FxHealthBar.LeftOfArena : FxHealthBar.HealthOfEnemies,
        });

    /// <param name="isEnemy">whether the player has to destroy it</param>
    public FxHealthBar? MakeBaseBar(SceneObject parent, Vector3 at, bool isEnemy) =>
        IsShown ? new SceneObject("health", parent) { Position = at }.Add(new FxHealthBar { IsEnemy = isEnemy }) : null;

    public Particles? MakeHealParticles(SceneObject parent, Vector3 place) => !IsShown ? null
        : new SceneObject("heal", parent) { Position = place }.Add(new Particles
        {
            Sprite = Assets.GetSprite("fxHeal/heart"),
            StartColor = Color.White,
            Shape = new Vector2(24, 10),
            Size = 1,
            VelocityY = new Spread(14, 26),
            Life = new Spread(0.5f, 0.9f),
            FadesFrom = 0.4f,
            IsLight = true,
        });

    public FxBlackSmoke? MakeBlackSmoke(SceneObject parent) =>
        IsShown ? FxBlackSmoke.Template.Make(parent, new Vector3(0, 40, -0.01f)).Get<FxBlackSmoke>() : null;
}
