namespace Skelmoor;

/// <summary>Shows the minigun's fire: muzzle flash, tracers, cartridges, and the smoke afterwards.</summary>
public sealed class FxMinigun : Component
{
    const float GlareSize = 96, GlareSeconds = 0.14f, SmokeSeconds = 0.5f;

    /// <summary>The sound of each shot has two rounds, so two are shown.</summary>
    const float SecondRoundAfter = 0.075f;
    const float TracerSpeed = 2400, TracerLength = 70;
    const float CartridgeSeconds = 0.85f, CartridgeLiesSeconds = 2.5f;

    /// <summary>Tracers are drawn in front of all units, cartridges between the units and the bus.</summary>
    const float TracerDepth = -1, CartridgeDepth = 56;

    static readonly Color glareColor = Color.FromHex("ffb347");
    static readonly Spread stray = new(-9, 9), cartridgeAside = new(-26, 34), cartridgeHop = new(12, 30), cartridgeGround = new(12, 28);

    SpriteRenderer glare = null!;
    Particles sparks = null!, smoke = null!;
    Tween? glareFade;

    public required Animator Gunner { get; init; }

    /// <returns>null if the battle isn't drawn</returns>
    public static FxMinigun? Make(Animator gunner) => BattleEffects.IsShown
        ? new SceneObject("minigun", GameController.Instance.BattleEffects.EffectsParent).Add(new FxMinigun { Gunner = gunner })
        : null;

    protected override void OnCreate()
    {
        var glow = Assets.GetSprite("ui/glow");
        glare = Object.Add(new SpriteRenderer { Sprite = glow, Size = new Vector2(GlareSize), Tint = Color.Clear, IsLight = true });
        sparks = new SceneObject("sparks", Object).Add(new Particles
        {
            Sprite = glow,
            Life = new Spread(0.12f, 0.3f),
            Speed = new Spread(90, 220),
            Heading = new Spread(-45, 30),
            Size = new Spread(0.06f, 0.11f),
            FadesFrom = 0.5f,
            StartColor = Color.FromHex("fff6cf"),
            IsLight = true,
        });
        smoke = new SceneObject("smoke", Object).Add(new Particles
        {
            Sprite = Assets.GetSprite("stage/puff"),
            Rate = 16,
            Life = new Spread(0.6f, 1.1f),
            VelocityX = new Spread(4, 26),
            VelocityY = new Spread(16, 34),
            Size = new Spread(0.25f, 0.45f),
            SizeOverLife = (0.4f, 1.4f),
            FadesFrom = 0.2f,
            StartColor = Color.FromHex("fff0dc90"),
            StayBehind = true,
        });
    }

    /// <param name="hit">on the road, or over it</param>
    public void ShowShot(Vector3 hit)
    {
        var end = new Vector2(hit.X, hit.Y + ApplySpriteOffsetY.Get(hit.Z));
        ShowRound(end);
        new Sequence().InsertCallback(SecondRoundAfter, () => ShowRound(end + new Vector2(stray.Any(), stray.Any())))
            .On(TweenClock.Fixed).TiedTo(Object);
    }

    /// <summary>Makes the gun smoke for a moment after its last shot.</summary>
    public void CoolDown()
    {
        smoke.Play();
        new Sequence().InsertCallback(SmokeSeconds, smoke.Stop).On(TweenClock.Fixed).TiedTo(Object);
    }

    void ShowRound(Vector2 end)
    {
        var muzzle = Gunner.JointOf("flash")!.Value;
        Object.Position = new Vector3(muzzle, TracerDepth);
        glareFade?.Kill();
        glare.Tint = glareColor.WithAlpha(0.7f);
        glareFade = glare.TweenAlpha(0, GlareSeconds).On(TweenClock.Fixed);
        sparks.Emit(3);
        smoke.Emit(1);
        ShowTracer(muzzle, end);
        Eject(Gunner.JointOf("minigun")!.Value);
    }

    void ShowTracer(Vector2 from, Vector2 to)
    {
        var way = to - from;
        float length = Math.Min(TracerLength, way.Length());
        // The pivot is the tracer's head, and its tail starts at the muzzle.
        var tracer = Put("stage/tracer", new Vector3(from + Vector2.Normalize(way) * length, TracerDepth)).Object;
        tracer.Angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        tracer.Scale = new Vector2(length / TracerLength, 1);
        tracer.TweenPosition(new Vector3(to, TracerDepth), way.Length() / TracerSpeed).Eased(Ease.Linear).On(TweenClock.Fixed)
            .OnComplete(tracer.Destroy);
    }

    /// <summary>Ejects a cartridge, which falls past the side of the bus and bounces once.</summary>
    void Eject(Vector2 from)
    {
        const float rises = 0.25f * CartridgeSeconds, falls = 0.55f * CartridgeSeconds, bounces = 0.1f * CartridgeSeconds;
        var picture = Put("stage/cartridge", new Vector3(from, CartridgeDepth));
        var cartridge = picture.Object;
        float ground = cartridgeGround.Any();
        new Sequence()
            .Append(cartridge.TweenY(from.Y + cartridgeHop.Any(), rises).Eased(Ease.OutQuad))
            .Append(cartridge.TweenY(ground, falls).Eased(Ease.InQuad))
            .Append(cartridge.TweenY(ground + 6, bounces).Eased(Ease.OutQuad))
            .Append(cartridge.TweenY(ground, bounces).Eased(Ease.InQuad))
            .Insert(0, cartridge.TweenX(from.X + cartridgeAside.Any(), CartridgeSeconds).Eased(Ease.OutSine))
            .Insert(0, cartridge.TweenAngle(900 + 4 * stray.Any(), CartridgeSeconds).Eased(Ease.Linear))
            .On(TweenClock.Fixed).TiedTo(cartridge);
        cartridge.Add(new FxDecal { DurationVisible = CartridgeSeconds + CartridgeLiesSeconds, DurationHiding = 1 });
    }

    SpriteRenderer Put(string picture, Vector3 at) =>
        new SceneObject(picture, Object.Parent) { Position = at }.Add(new SpriteRenderer { Sprite = Assets.GetSprite(picture) });
}
