using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// What bars the road at its right end. The Sodden come from behind it; its fall wins the battle. It looks battered from half its health
/// on, and goes down in four blasts, after which a wreck is left.
/// </summary>
public sealed class BarricadeBehaviour : CommonBaseBehaviour
{
    public const float BarricadeWidth = 88, BarricadeDepth = 1000;

    /// <summary>It reaches across the whole road, and whoever fights there stands before it.</summary>
    const float PictureDepth = 91;

    const float FadeSeconds = 0.5f;
    const float BarY = 150;

    static readonly Vector3[] explosions = [new(-30, 0, 30), new(25, 25, 60), new(0, 45, 75), new(30, 10, 20)];

    SpriteRenderer picture = null!;
    bool makeImmortalAfterBattleEnd;
    float? delayedDestroyAfterExplosions;

    public override CreatureType CreatureType => CreatureType.z_base;
    public ZombieSpawner ZombieSpawner { get; private set; } = null!;

    /// <summary>Hits show, but take nothing.</summary>
    public bool IsImmortal { get; set; }

    protected override void OnCreate()
    {
        ZombieSpawner = new SceneObject("spawner", Object).Add<ZombieSpawner>();
        picture = AddPicture("barricade-whole");
        GameController.Instance.BattleEnded += OnBattleEnded;
    }

    SpriteRenderer AddPicture(string name)
    {
        var place = new SceneObject(name, Object) { Position = new Vector3(0, 0, PictureDepth) };
        return place.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/" + name) });
    }

    public void InitCampaignBarricade() => InitBarricade((int)GameController.Settings.Mission!.HP);

    /// <param name="delayedDestroy">seconds after its end when it goes altogether; none leaves the wreck</param>
    public void InitBarricade(int healthPoints, float? delayedDestroy = null, bool isImmortalAfterBattleEnd = false)
    {
        Init(new Spawner.SpawnInfo { Spawner = ZombieSpawner, Options = new Spawner.Options(CreatureType, XZ.X, XZ.Y, 0) });
        Width = BarricadeWidth;
        Depth = BarricadeDepth;
        HealthPoints = new HealthPoints(healthPoints, 0);
        HealthPoints.Changed += ShowState;
        HealthBar = GameController.Instance.BattleEffects.MakeBaseBar(Object, new Vector3(0, BarY, 0), isEnemy: true);
        HealthBar?.Init(HealthPoints, big: true);
        InitSounds();
        Masks.Add(picture);
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);
        delayedDestroyAfterExplosions = delayedDestroy;
        makeImmortalAfterBattleEnd = isImmortalAfterBattleEnd;
    }

    void ShowState() =>
        picture.Sprite = Assets.GetSprite(HealthPoints.CurrentInFraction > 0.5f ? "stage/barricade-whole" : "stage/barricade-damaged");

    void OnBattleEnded() => IsImmortal |= makeImmortalAfterBattleEnd;

    protected override void OnDisable()
    {
        base.OnDisable();
        if (GameController.Instance.Exists())
            GameController.Instance.BattleEnded -= OnBattleEnded;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        PlayBarricadeAttackedSound();
        if (IsDead || dealer == null)
            return false;
        if (options.TransformPosition is { } mark)
            SpawnSparkOnHit(mark.WorldPosition);
        base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        if (!IsImmortal && !Settings.Instance.LocalSave.IsImmortalBasesOn)
            HealthPoints.Subtract(damage, options.DamagePastShield);
        DoBlinkOnHit();
        SpawnDamageTextOnHit(WhereHitShows(dealer, options) + new Vector3(20, 0, 0), damage);
        if (!IsDead)
            return false;
        this.RunRoutineOnSceneObject(CoMainBaseExplosions(), Segment.FixedStep);
        GameController.Instance.UnitRegister.UnregisterUnit(this);
        RaiseBaseDestroyed();
        return true;
    }

    /// <summary>The boss stamps on everything at once, wherever he stands.</summary>
    Vector3 WhereHitShows(ICommonBehaviour dealer, AttackOptions options)
    {
        if (options.TransformPosition is { } mark)
            return mark.WorldPosition;
        return dealer.CreatureType == CreatureType.z_boss ? XYZ - new Vector3(20, 0, 0) : dealer.XYZ;
    }

    IEnumerator<float> CoMainBaseExplosions()
    {
        PlayBarricadeExplosionSound();
        var debris = new SceneObject("BarricadeDestroyingParticles");
        AddPicture("barricade-broken").Object.Position += new Vector3(0, 0, 0.01f);
        yield return Timing.WaitFor(BlastChain.CoExplode(this, explosions, (number, at) =>
        {
            if (number == 1)
                picture.TweenAlpha(0, FadeSeconds);
            if (BattleEffects.IsShown)
                BarricadeBreakParticle.Scatter(debris, at);
        }));
        RaiseExplosionsFinished();
        if (delayedDestroyAfterExplosions is not { } delay)
            yield break;
        yield return Timing.WaitForSeconds(delay);
        debris.Destroy();
        Destroy();
    }
}
