namespace Skelmoor;

/// <summary>
/// What is seen of a <see cref="BarricadeBehaviour"/>: whole, battered and alight from half its health on, and at last a wreck that
/// smoulders.
/// </summary>
public sealed class BarricadePicture : Component
{
    /// <summary>What zombies have dragged together, and what bandits have built.</summary>
    public const string Flotsam = "barricade", Tollgate = "tollgate";

    /// <summary>Drawn before all units, even at the near edge of the road; its wreck lies beneath them all.</summary>
    const float Depth = -1, WreckDepth = 91;

    /// <summary>
    /// Its stakes reach far into the road, where they would cover the faces of those who fight at it: they lie behind everybody.
    /// </summary>
    const float StakesDepth = 90.5f;

    /// <summary>It stands back so far that its attackers can be seen.</summary>
    const float SetBack = 18;

    const float FadeSeconds = 0.3f;
    const int BlastThatFells = 2;

    static readonly Template upperFire = CarDamageEffects.Flames((0, 0, 0.9f), (-13, -9, 0.55f));
    static readonly Template wreckFire = CarDamageEffects.Flames((0, 0, 1.15f), (30, -7, 0.7f), (-30, -14, 0.5f));

    SetBattleResourcesAsset resources = SetBattleResourcesAsset.First;
    string kind = Flotsam;
    SceneObject? fire;
    Sequence? shudder;

    public SpriteRenderer Standing { get; private set; } = null!;
    public SpriteRenderer Stakes { get; private set; } = null!;

    protected override void OnCreate()
    {
        Object.Position = new Vector3(SetBack, 0, Depth);
        Standing = new SceneObject("standing", Object).Add<SpriteRenderer>();
        Stakes = new SceneObject("stakes", Standing.Object) { Position = new Vector3(0, 0, StakesDepth - Depth) }.Add<SpriteRenderer>();
    }

    public void Show(SetBattleResourcesAsset resources, string kind, HealthPoints health)
    {
        this.resources = resources;
        this.kind = kind;
        if (!BattleEffects.IsShown)
            return;
        ShowStanding("whole");
        health.Changed += () =>
        {
            if (fire == null && health.CurrentInFraction <= 0.5f)
                Batter();
        };
    }

    void ShowStanding(string state)
    {
        Standing.Sprite = Picture(state);
        Stakes.Sprite = Standing.Sprite is { } body && Assets.TryGetSprite(body.Name + "-stakes", out var stakes) ? stakes : null;
    }

    Sprite? Picture(string state) => resources.Find($"{kind}-{state}");

    /// <summary>Splinters and a bang cover the change of the picture.</summary>
    void Batter()
    {
        ShowStanding("damaged");
        fire = Ignite(upperFire, Standing.Object, new Vector3(27, 67, -0.01f));
        var top = Object.WorldPosition + new Vector3(0, 85, 0);
        BlastChain.Show(top with { Z = Depth - 1 }, 0.7f);
        BarricadeBreakParticle.Splinter(Object.Parent.Parent, new Vector2(top.X, top.Y), 8);
    }

    static SceneObject Ignite(Template flames, SceneObject parent, Vector3 at)
    {
        var made = flames.Make(parent, at);
        FxBlackSmoke.Thick.Make(made, new Vector3(0, 16, -0.005f));
        return made;
    }

    /// <summary>It gives a little under a blow.</summary>
    public void Shudder()
    {
        if (!BattleEffects.IsShown)
            return;
        shudder ??= new Sequence()
            .Append(Object.TweenAngle(-1.4f, 0.05f))
            .Append(Object.TweenAngle(0, 0.25f).Eased(Ease.OutBack))
            .Keep().TiedTo(Object);
        shudder.Restart();
    }

    /// <summary>It reels, and reels the other way, and is gone when the smoke of the third blast clears.</summary>
    /// <param name="number">from 0</param>
    public void ShowBlast(int number)
    {
        var standing = Standing.Object;
        if (number < BlastThatFells)
        {
            standing.TweenAngle(number == 0 ? -6 : 4, FadeSeconds).Eased(Ease.OutBack);
            standing.TweenScale(new Vector2(1, standing.Scale.Y - 0.07f), FadeSeconds).Eased(Ease.OutBounce);
        }
        if (number != BlastThatFells)
            return;
        var wreck = new SceneObject("wreck", Object) { Position = new Vector3(0, 0, WreckDepth - Depth) };
        wreck.Add(new SpriteRenderer { Sprite = Picture("broken") });
        Ignite(wreckFire, wreck, new Vector3(-8, 30, -0.01f));
        fire?.Destroy();
        standing.TweenScale(new Vector2(1.1f, 0.4f), FadeSeconds).Eased(Ease.InQuad);
        Standing.TweenAlpha(0, FadeSeconds);
        Stakes.TweenAlpha(0, FadeSeconds);
    }
}
