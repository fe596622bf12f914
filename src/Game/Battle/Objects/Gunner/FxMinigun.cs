/*
 * Draws the visible side of a gunner's minigun; it deals no damage. Create makes an object under
 * the battle's effects parent, and OnCreate gives it a glare and two particle emitters that are
 * reused for every shot. ShowShot runs ShowRound twice; each run moves this object to the gun's
 * current muzzle, restarts the glare, emits particles, and adds a tracer and a cartridge as
 * separate objects. ShowSmoke doesn't move anything, so it belongs after a shot: its smoke rises
 * from the muzzle of the last round.
 */
namespace Skelmoor;

/// <summary>Shows the minigun's fire: muzzle flash, tracers, cartridges, and the smoke afterwards.</summary>
public sealed class FxMinigun : Component
{
    const float GlareSize = 96, GlareSeconds = 0.14f, SmokeSeconds = 0.5f;

    /// <summary>Seconds until the second round of a shot. Two are shown, because the sound of each shot has two.</summary>
    const float SecondRoundDelay = 0.075f;
    /// <summary>
    /// A tracer at its full length is drawn at scale 1, so TracerLength has to match the picture's
    /// length.
    /// </summary>
    const float TracerSpeed = 2400, TracerLength = 70;
    const float CartridgeSeconds = 0.85f, CartridgeGroundSeconds = 2.5f;

    /// <summary>Tracers are drawn in front of all units, cartridges between the units and the bus.</summary>
    const float TracerDepth = -1, CartridgeDepth = 56;

    static readonly Color glareColor = Color.FromHex("ffb347");
    static readonly FloatRange scatter = new(-9, 9);
    static readonly FloatRange cartridgeOffset = new(-26, 34), cartridgeHop = new(12, 30), cartridgeGround = new(12, 28);

    /// <summary>
    /// Filled by OnCreate, which has to run before ShowShot or ShowSmoke.
    /// </summary>
    SpriteRenderer glare = null!;
    Particles sparks = null!, smoke = null!;
    Tween? glareFade;

    public required Animator Gunner { get; init; }

    /// <returns>null if the battle isn't drawn</returns>
    public static FxMinigun? Create(Animator gunner) => BattleEffects.IsShown
        ? new SceneObject("minigun", GameController.Instance.BattleEffects.EffectsParent).Add(new FxMinigun { Gunner = gunner })
        : null;

    protected override void OnCreate()
    {
        var glow = Assets.GetSprite("ui/glow");
        glare = Object.Add(new SpriteRenderer { Sprite = glow, Size = new Vector2(GlareSize), Tint = Color.Clear, IsAdditive = true });

        sparks = new SceneObject("sparks", Object).Add(new Particles
        {
            Sprite = glow,
            Lifetime = new FloatRange(0.12f, 0.3f),
            Speed = new FloatRange(90, 220),
            Heading = new FloatRange(-45, 30),
            Size = new FloatRange(0.06f, 0.11f),
            FadeStart = 0.5f,
            StartColor = Color.FromHex("fff6cf"),
            IsAdditive = true,
        });

        // The puffs are in world space, so those already in the air stay behind when ShowRound
        // moves the object to a new muzzle.
        smoke = new SceneObject("smoke", Object).Add(new Particles
        {
            Sprite = Assets.GetSprite("stage/puff"),
            Rate = 16,
            Lifetime = new FloatRange(0.6f, 1.1f),
            VelocityX = new FloatRange(4, 26),
            VelocityY = new FloatRange(16, 34),
            Size = new FloatRange(0.25f, 0.45f),
            SizeOverLifetime = (0.4f, 1.4f),
            FadeStart = 0.2f,
            StartColor = Color.FromHex("fff0dc90"),
            IsWorldSpace = true,
        });
    }

    /// <param name="hit">on the road, or over it</param>
    public void ShowShot(Vector3 hit)
    {
        // Turns the road position into a point on the picture: depth on the road becomes extra
        // height.
        var end = new Vector2(hit.X, hit.Y + ApplySpriteOffsetY.Get(hit.Z));
        ShowRound(end);
        // The second round looks up the gun's joints when it is shown, not now, so it follows the
        // animation. Its end is up to 9 units away from the first on each axis.
        new Sequence().InsertCallback(SecondRoundDelay, () => ShowRound(end + new Vector2(scatter.GetRandom(), scatter.GetRandom())))
            .On(TweenClock.Fixed).LinkedTo(Object);
    }

    /// <summary>Makes the gun smoke for a moment after its last shot.</summary>
    public void ShowSmoke()
    {
        smoke.Play();
        new Sequence().InsertCallback(SmokeSeconds, smoke.Stop).On(TweenClock.Fixed).LinkedTo(Object);
    }

    /// <summary>
    /// The gunner's picture must have the joints "flash" and "minigun", or reading their positions
    /// throws.
    /// </summary>
    void ShowRound(Vector2 end)
    {
        var muzzle = Gunner.FindJointPosition("flash")!.Value;
        Object.Position = new Vector3(muzzle, TracerDepth);
        // The second round comes after 0.075 s, while the first fade of 0.14 s is still running.
        // Without the kill, both fades would set the glare's alpha.
        glareFade?.Kill();
        glare.Tint = glareColor.WithAlpha(0.7f);
        glareFade = glare.TweenAlpha(0, GlareSeconds).On(TweenClock.Fixed);

        sparks.Emit(3);
        smoke.Emit(1);
        ShowTracer(muzzle, end);
        EjectCartridge(Gunner.FindJointPosition("minigun")!.Value);
    }

    void ShowTracer(Vector2 from, Vector2 to)
    {
        var path = to - from;
        // Keeps the head from starting beyond the hit: for a path of 35 the tracer is 35 long, at
        // scale 0.5.
        float length = Math.Min(TracerLength, path.Length());
        // The pivot is the tracer's head, and its tail starts at the muzzle.
        var tracer = AddSprite("stage/tracer", new Vector3(from + Vector2.Normalize(path) * length, TracerDepth)).Object;
        tracer.Angle = float.RadiansToDegrees(MathF.Atan2(path.Y, path.X));
        tracer.Scale = new Vector2(length / TracerLength, 1);
        // The time counts the whole way from the muzzle: a path of 600 takes 0.25 s.
        tracer.TweenPosition(new Vector3(to, TracerDepth), path.Length() / TracerSpeed).WithEase(Ease.Linear).On(TweenClock.Fixed)
            .OnComplete(tracer.Destroy);
    }

    /// <summary>Ejects a cartridge, which falls past the side of the bus and bounces once.</summary>
    void EjectCartridge(Vector2 from)
    {
        // One rise, one fall and two bounce parts make 0.25 + 0.55 + 0.1 + 0.1 = 1, so the
        // sideways motion and the spin end exactly when the cartridge comes to rest. Keep that sum
        // when changing a share.
        const float riseSeconds = 0.25f * CartridgeSeconds, fallSeconds = 0.55f * CartridgeSeconds, bounceSeconds = 0.1f * CartridgeSeconds;
        var cartridge = AddSprite("stage/cartridge", new Vector3(from, CartridgeDepth)).Object;
        float ground = cartridgeGround.GetRandom();
        new Sequence()
            .Append(cartridge.TweenY(from.Y + cartridgeHop.GetRandom(), riseSeconds).WithEase(Ease.OutQuad))
            .Append(cartridge.TweenY(ground, fallSeconds).WithEase(Ease.InQuad))
            .Append(cartridge.TweenY(ground + 6, bounceSeconds).WithEase(Ease.OutQuad))
            .Append(cartridge.TweenY(ground, bounceSeconds).WithEase(Ease.InQuad))
            .Insert(0, cartridge.TweenX(from.X + cartridgeOffset.GetRandom(), CartridgeSeconds).WithEase(Ease.OutSine))
            .Insert(0, cartridge.TweenAngle(900 + 4 * scatter.GetRandom(), CartridgeSeconds).WithEase(Ease.Linear))
            .On(TweenClock.Fixed).LinkedTo(cartridge);

        // Counted from the ejection, so the flight is included: 0.85 + 2.5 = 3.35 s before the
        // hiding starts.
        cartridge.Add(new FxDecal { DurationVisible = CartridgeSeconds + CartridgeGroundSeconds, DurationHiding = 1 });
    }

    /// <summary>
    /// The sprite becomes a sibling of this object, not a child, because the next round's move to
    /// the muzzle would drag flying tracers and cartridges along.
    /// </summary>
    SpriteRenderer AddSprite(string picture, Vector3 position) =>
        new SceneObject(picture, Object.Parent) { Position = position }.Add(new SpriteRenderer { Sprite = Assets.GetSprite(picture) });
}
