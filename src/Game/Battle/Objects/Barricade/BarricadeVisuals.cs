namespace Skelmoor;

/// <summary>
/// The picture of a <see cref="BarricadeBehaviour"/>: whole at first, damaged and burning from half its health on, and finally a
/// smouldering wreck.
/// </summary>
public sealed class BarricadeVisuals : Component
{
    /// <summary>The kinds of barricades: the zombies' and the bandits'.</summary>
    public const string ZombieKind = "barricade", BanditKind = "tollgate";

    /// <summary>The barricade is drawn in front of all units, even at the near edge of the road; its wreck beneath them all.</summary>
    const float Depth = -1, WreckDepth = 91;

    /// <summary>The stakes are drawn behind all units, because they reach far into the road and would cover faces.</summary>
    const float StakesDepth = 90.5f;

    /// <summary>How far the picture is moved to the right, so that attackers stay visible.</summary>
    const float OffsetX = 18;

    const float BlastSeconds = 0.3f;

    /// <summary>The index of the explosion that leaves only a wreck.</summary>
    const int WreckingBlast = 2;

    static readonly Template upperFire = CarDamageEffects.Flames((0, 0, 0.9f), (-13, -9, 0.55f));
    static readonly Template wreckFire = CarDamageEffects.Flames((0, 0, 1.15f), (30, -7, 0.7f), (-30, -14, 0.5f));

    SetBattleResourcesAsset resources = SetBattleResourcesAsset.First;
    string kind = ZombieKind;
    SceneObject? fire;
    Sequence? shudder;

    public SpriteRenderer Body { get; private set; } = null!;
    public SpriteRenderer Stakes { get; private set; } = null!;

    protected override void OnCreate()
    {
        Object.Position = new Vector3(OffsetX, 0, Depth);
        Body = new SceneObject("standing", Object).Add<SpriteRenderer>();
        Stakes = new SceneObject("stakes", Body.Object) { Position = new Vector3(0, 0, StakesDepth - Depth) }.Add<SpriteRenderer>();
    }

    /// <summary>Shows the barricade whole, and damaged once half its health is gone.</summary>
    public void Show(SetBattleResourcesAsset resources, string kind, HealthPoints health)
    {
        this.resources = resources;
        this.kind = kind;

        if (!BattleEffects.IsShown)
            return;

        ApplySprites("whole");

        health.Changed += () =>
        {
            if (fire == null && health.CurrentInFraction <= 0.5f)
                ShowDamaged();
        };
    }

    void ApplySprites(string state)
    {
        var body = FindSprite(state);
        Body.Sprite = body;
        Stakes.Sprite = body != null && Assets.TryGetSprite(body.Name + "-stakes", out var stakes) ? stakes : null;
    }

    Sprite? FindSprite(string state) => resources.Find($"{kind}-{state}");

    /// <summary>Switches to the damaged picture and sets it on fire. A fireball and splinters hide the change.</summary>
    void ShowDamaged()
    {
        ApplySprites("damaged");
        fire = Ignite(upperFire, Body.Object, new Vector3(27, 67, -0.01f));

        var top = Object.WorldPosition + new Vector3(0, 85, 0);
        BlastChain.Show(top with { Z = Depth - 1 }, size: 0.7f);
        // Not children of the barricade, because they mustn't move when it is hit.
        var battle = Object.Parent.Parent;
        BarricadeBreakParticle.SpawnSplinters(battle, new Vector2(top.X, top.Y), 8);
    }

    static SceneObject Ignite(Template flames, SceneObject parent, Vector3 position)
    {
        var fireObject = flames.Create(parent, position);
        FxBlackSmoke.Thick.Create(fireObject, new Vector3(0, 16, -0.005f));
        return fireObject;
    }

    /// <summary>Tilts the barricade a little, as after a hit.</summary>
    public void Shudder()
    {
        if (!BattleEffects.IsShown)
            return;

        shudder ??= new Sequence()
            .Append(Object.TweenAngle(-1.4f, 0.05f))
            .Append(Object.TweenAngle(0, 0.25f).WithEase(Ease.OutBack))
            .KeepAlive().LinkedTo(Object);
        shudder.Restart();
    }

    /// <summary>
    /// Shows the effect of an explosion: the first two tilt the barricade, one to each side, and the third leaves a wreck.
    /// </summary>
    /// <param name="number">from 0</param>
    public void ShowBlastDamage(int number)
    {
        var bodyObject = Body.Object;
        if (number < WreckingBlast)
        {
            bodyObject.TweenAngle(number == 0 ? -6 : 4, BlastSeconds).WithEase(Ease.OutBack);
            bodyObject.TweenScale(new Vector2(1, bodyObject.Scale.Y - 0.07f), BlastSeconds).WithEase(Ease.OutBounce);
            return;
        }

        // A later explosion changes nothing in the wreck.
        if (number > WreckingBlast)
            return;

        var wreck = new SceneObject("wreck", Object) { Position = new Vector3(0, 0, WreckDepth - Depth) };
        wreck.Add(new SpriteRenderer { Sprite = FindSprite("broken") });
        Ignite(wreckFire, wreck, new Vector3(-8, 30, -0.01f));
        fire?.Destroy();
        bodyObject.TweenScale(new Vector2(1.1f, 0.4f), BlastSeconds).WithEase(Ease.InQuad);
        Body.TweenAlpha(0, BlastSeconds);
        Stakes.TweenAlpha(0, BlastSeconds);
    }
}
