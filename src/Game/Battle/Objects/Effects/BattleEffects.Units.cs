namespace Skelmoor;

/// <summary>Effects on a unit: its reaction to a hit, the health bar, the glow of a buff, hearts and smoke.</summary>
public sealed partial class BattleEffects
{
    /// <summary>How far a hit tilts a unit of average height, in degrees.</summary>
    const float HitTilt = 11, ShotTilt = 7, BlastTilt = 26, StingTilt = 2;
    const float StrikerTilt = 6;

    /// <summary>Factor on the tilt for a critical hit.</summary>
    const float CriticalTiltFactor = 1.8f;

    /// <summary>Units taller than this count as bosses, whose big bar is visible even at full health.</summary>
    const float BossHeight = 90;

    /// <summary>Where the middle of a swing is shown, relative to the target: below the faces of both units.</summary>
    const float SwingOffsetX = 20, SwingHeight = 18;
    static readonly Vector2 swingSize = new(30, 8);

    static readonly Color enemySwingColor = Color.FromHex("ff8f7a");

    static readonly FloatRange fallSpeed = new(0.75f, 1.35f);

    const string CritName = "critical words";

    /// <summary>Tilts the unit's picture back from a hit, and makes it flash. Large units hardly move.</summary>
    public void ShowHitReaction(BattleUnit unit, int directionX, DamageType dmgType, bool isCritical)
    {
        if (!CanShowOn(unit.Object))
            return;

        unit.ColorController.BlinkOnHit(strength: 1 / GetRelativeHeight(unit));

        float tilt = dmgType switch
        {
            DamageType.Explosion => BlastTilt,
            DamageType.Melee => HitTilt,
            DamageType.Range => ShotTilt,
            _ => StingTilt,
        };
        Tilt(unit, directionX * tilt * (isCritical ? CriticalTiltFactor : 1));
    }

    static void Tilt(BattleUnit unit, float degrees)
    {
        float size = GetRelativeHeight(unit);
        // A unit that is twice as tall also looks much heavier.
        unit.Animator.Object.GetOrAdd<BodySway>().Push(degrees / (size * size));
    }

    /// <summary>Returns the unit's height relative to people, at least 1.</summary>
    static float GetRelativeHeight(BattleUnit unit) => MathF.Max(1, unit.Animator.Figure.BarHeight / CreaturesOffsets.NormalHeight);

    /// <summary>Varies how a body falls and how fast, so that the victims of an explosion don't all look alike.</summary>
    public static void VaryFall(Animator body)
    {
        if (!IsShown)
            return;

        // 0 is no state of any figure, and keeps the body's own poses.
        int poseState = GameRandom.Shared.Next(2) == 0 ? ClipData.HashDeath2 : 0;
        body.BorrowPoses(poseState, fallSpeed.GetRandom());
    }

    /// <summary>Shows a star where a blow or bullet lands, on the side that it came from.</summary>
    public void ShowStarBurst(CommonUnitBehaviour unit, int directionX, DamageType dmgType)
    {
        if (dmgType is DamageType.Melee or DamageType.Range)
            Show("fxHit", unit.VisualXYZ, new FloatRange(-directionX * 4, -directionX * 9), new FloatRange(17, 27), -0.06f, directionX);
    }

    /// <summary>
    /// Shows in a crowd who attacks whom: the attacker leans into the blow, with a streak unless that would cross a face.
    /// </summary>
    public void ShowSwing(CommonUnitBehaviour striker, CommonUnitBehaviour victim)
    {
        if (!CanShowOn(striker.Object))
            return;

        var offset = victim.VisualXYZ - striker.VisualXYZ;
        int directionX = offset.X < 0 ? -1 : 1;
        Tilt(striker.BattleUnit, directionX * StrikerTilt);

        var center = GetDrawPosition(victim.VisualXYZ, -directionX * SwingOffsetX, SwingHeight, z: 0);
        if (!Faces.IsFree(Bounds.FromCenter(new Vector2(center.X, center.Y), swingSize)))
            return;

        var swing = Show("fxSwing", victim.VisualXYZ, -directionX * SwingOffsetX, SwingHeight, -0.08f, directionX)!;
        // A mirrored picture also turns the other way.
        float rise = ApplySpriteOffsetY.Get(offset.Z) * directionX;
        float length = MathF.Max(SwingOffsetX, MathF.Abs(offset.X));
        swing.Angle = float.RadiansToDegrees(MathF.Atan2(rise, length));

        if (striker.Team != UnitTeam.Left)
            swing.Require<FigureRenderer>().Tint = enemySwingColor;
    }

    /// <summary>Shows a big star and a slanted word over a unit that was hit hard, and shakes the camera.</summary>
    public void ShowCriticalHit(CommonUnitBehaviour unit)
    {
        var body = unit.BattleUnit.SpriteContainer;
        if (!CanShowOn(body))
            return;

        var container = body.FindChild(CritName) ?? new SceneObject(CritName, body) { Position = FxCritEffect.Offset };
        container.GetOrAdd<FxCritEffect>().Spawn();
        Show("fxCriticalHit", unit.VisualXYZ, new FloatRange(-4, 4), new FloatRange(22, 28), -0.07f);
        Shaker?.ShakeOnBulletShot();
    }

    /// <summary>Shows the unit dropping dead. The body stays on the road, even if the unit is removed.</summary>
    public void ShowCollapse(CommonUnitBehaviour unit)
    {
        if (!IsShown || !unit.BattleUnit.AnimatorSprite.Visible || unit.BattleUnit.Animator.FigureOrNull is not { } figure)
            return;

        var container = new SceneObject("collapsed", EffectsParent) { Position = GetDrawPosition(unit.VisualXYZ, x: 0, y: 0, z: 0) };
        var picture = new SceneObject("figure", container) { Scale = unit.Scale };
        var body = picture.Add(new Animator { Figure = figure });
        var sprite = picture.Add(new FigureRenderer { Mix = unit.BattleUnit.ColorController.GetMainColor() });
        body.Play(ClipData.HashDeath);
        VaryFall(body);
        Skedra.Timing.CallDelayed(figure.GetSeconds(ClipData.HashDeath), () => CorpseVisuals.Apply(sprite), container);
    }

    /// <summary>Shows the unit being torn apart instead of falling.</summary>
    public void ShowTornApart(CommonUnitBehaviour unit)
    {
        if (!IsShown || unit.BattleUnit.Animator.FigureOrNull is not { } figure)
            return;

        var container = new SceneObject("torn apart", EffectsParent)
        {
            Position = GetDrawPosition(unit.VisualXYZ, x: 0, y: 0, z: 0),
            Scale = unit.Scale,
        };
        container.Add(new FxZombieMegaDamage { Figure = figure });
    }

    /// <inheritdoc cref="FxBuff.Init"/>
    public FxBuff? ShowBuff(BattleUnit unit, BuffManager.Type type, bool autoDestroy, float fadeGlow)
    {
        if (!CanShowOn(unit.Object))
            return null;

        var buff = new SceneObject("buff", unit.SpriteContainer).Add<FxBuff>();
        buff.Init(type, autoDestroy, fadeGlow);
        return buff;
    }

    /// <summary>Creates the unit's health bar, and in the arena the ring under it; null if the battle isn't drawn.</summary>
    public FxHealthBar? CreateHealthBar(CommonUnitBehaviour unit)
    {
        if (!IsShown)
            return null;

        var container = new SceneObject("health", unit.BattleUnit.SpriteContainer) { Position = new Vector3(unit.BarOffset, -0.01f) };
        bool isBig = unit.SpawnBarOffset > BossHeight;
        bool isLeft = unit.Team == UnitTeam.Left;
        bool isArena = GameController.Instance.BattleMode.HasPvpRightTeam;
        if (isArena)
            MarkSide(unit.BattleUnit, isLeft);

        var bar = container.Add(new FxHealthBar { IsEnemy = !isLeft });
        int level = unit.SpawnInfo.Options.Level;
        bool isEnemyWithLevel = !isLeft && level > 0;
        bool isArenaPerson = isArena && UnitsManager.IsAnyHumanPerson(unit.CreatureType);
        bar.ShowHealthWhenFull = isArenaPerson || isEnemyWithLevel || isBig;
        bar.ShowsOnlyBadgeWhenFull = !isArenaPerson;
        bar.Init(unit.Creature.HealthPoints, isBig, isArena && isLeft);

        if (isArenaPerson)
            bar.CreatePVPBadge(level, unit.Team);
        else if (isEnemyWithLevel)
            bar.CreatePVPBadge(level, UnitTeam.Right);

        return bar;
    }

    public static FxHealthBar? GetHealthBar(ICommonBehaviour target) => target switch
    {
        CommonUnitBehaviour unit => unit.HealthBar,
        CommonBaseBehaviour baseOrItem => baseOrItem.HealthBar,
        _ => null,
    };

    /// <summary>Puts a ring under the unit: a solid one for the player's, a broken one for the rival's.</summary>
    static void MarkSide(BattleUnit unit, bool isLeft) =>
        new SceneObject("side", unit.SpriteContainer) { Position = new Vector3(0, 0, 0.03f) }.Add(new SpriteRenderer
        {
            Sprite = Assets.GetSprite(isLeft ? "stage/side-ring" : "stage/side-ring-rival"),
            Tint = isLeft ? FxHealthBar.ArenaLeftColor : FxHealthBar.EnemyHealthColor,
        });

    /// <param name="isEnemy">whether the player has to destroy it</param>
    public FxHealthBar? CreateBaseBar(SceneObject parent, Vector3 position, bool isEnemy) =>
        IsShown ? new SceneObject("health", parent) { Position = position }.Add(new FxHealthBar { IsEnemy = isEnemy }) : null;

    public Particles? CreateHealParticles(SceneObject parent, Vector3 position)
    {
        if (!IsShown)
            return null;

        return new SceneObject("heal", parent) { Position = position }.Add(new Particles
        {
            Sprite = Assets.GetSprite("stage/heart"),
            StartColor = Color.White,
            EmitterSize = new Vector2(24, 10),
            Size = 1,
            VelocityY = new FloatRange(14, 26),
            Lifetime = new FloatRange(0.5f, 0.9f),
            FadeStart = 0.4f,
            IsAdditive = true,
        });
    }

    public FxBlackSmoke? CreateBlackSmoke(SceneObject parent) =>
        IsShown ? FxBlackSmoke.Template.Create(parent, new Vector3(0, 40, -0.01f)).Get<FxBlackSmoke>() : null;
}
