namespace Skelmoor;

/// <summary>What is shown on somebody: how a hit takes him, his bar, the light of a flask, hearts and smoke.</summary>
public sealed partial class BattleEffects
{
    const float RecoilWay = 2, RecoilSeconds = 0.05f;
    const float LungeWay = 5, LungeSeconds = 0.06f;

    /// <summary>Of the middle of a swing, from whoever is struck.</summary>
    const float SwingBefore = 20, SwingHeight = 28;

    static readonly Color swingOfEnemies = Color.FromHex("ff8f7a");

    const string CritName = "critical words";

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
            Show("fxHit", unit.SeenXYZ, new Spread(-directionX * 4, -directionX * 9), new Spread(17, 27), -0.06f, directionX);
    }

    /// <summary>Tells in a crowd who strikes whom: he leans into the blow, and its way is seen until it has landed.</summary>
    public void ShowSwing(CommonUnitBehaviour striker, CommonUnitBehaviour struck)
    {
        if (!IsShown)
            return;
        var way = struck.SeenXYZ - striker.SeenXYZ;
        int directionX = way.X < 0 ? -1 : 1;
        var picture = striker.BattleUnit.Animator.Object;
        _ = new Sequence()
            .Append(picture.TweenX(directionX * LungeWay, LungeSeconds))
            .Append(picture.TweenX(0, 3 * LungeSeconds))
            .TiedTo(picture);
        var swing = Show("fxSwing", struck.SeenXYZ, -directionX * SwingBefore, SwingHeight, -0.08f, directionX)!;
        swing.Angle = float.RadiansToDegrees(MathF.Atan2(ApplySpriteOffsetY.Get(way.Z) * directionX, MathF.Max(SwingBefore, MathF.Abs(way.X))));
        if (striker.Team != UnitTeam.Left)
            swing.Get<FigureRenderer>()!.Tint = swingOfEnemies;
    }

    /// <summary>A big star and a crooked word for somebody who was hit hard, and the road feels it.</summary>
    public void ShowCriticalWord(CommonUnitBehaviour unit)
    {
        if (!IsShown)
            return;
        var body = unit.BattleUnit.SpriteContainer;
        var place = body.FindChild(CritName) ?? new SceneObject(CritName, body) { Position = FxCritEffect.Offset };
        place.GetOrAdd<FxCritEffect>().Spawn();
        Show("fxCriticalHit", unit.SeenXYZ, new Spread(-4, 4), new Spread(22, 28), -0.07f);
        Shaker?.ShakeOnBulletShot();
    }

    /// <summary>In place of his fall.</summary>
    public void ShowTornApart(CommonUnitBehaviour unit)
    {
        if (!IsShown || unit.BattleUnit.Animator.Figure is not { } figure)
            return;
        var place = new SceneObject("torn apart", EffectsParent) { Position = OnScreen(unit.SeenXYZ, 0, 0, 0), Scale = unit.Scale };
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
        bool isBig = unit.Creature!.Template.Nature.StandsForBase;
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
