/*
 * Builds the look of the rain and plays its lightning flashes. Dress creates the overlay, puddles,
 * drops and splashes, then subscribes Flash to Lightning. For each strike, Flash stores the
 * resting light and starts a new sequence, to which the strong and weak parts append their steps.
 * Every step changes overlay colour, overlay intensity and puddle colour together, and the last
 * step of either part returns all three to rest.
 */
namespace Skelmoor;

public sealed partial class FxRain
{
    const float ShakeSeconds = 0.5f;

    /// <summary>The drawing order of puddles: just above the road, and below everything on it.</summary>
    const int PuddlesOrder = -101;

    /// <summary>
    /// The names don't match the kinds of flash: the weak flash uses PuddleColorStrong, and the
    /// strong one uses PuddleColorWeak while its overlay reaches intensity 3.
    /// </summary>
    public static readonly Color PuddleColorStrong = Color.White.WithAlpha(70 / 255f), PuddleColorWeak = Color.White.WithAlpha(58 / 255f);

    static readonly Color restingPuddle = Color.White.WithAlpha(0);
    static readonly Color darkBeforeStrike = Color.FromHex("36344b"), strikeLight = Color.FromHex("acaedb");

    /// <summary>
    /// The phases of a lightning flash, in seconds. It brightens and fades only once, because flickering hurts the eyes.
    /// </summary>
    const float GetsBright = 0.06f, StaysBright = 0.04f, GetsDark = 0.5f;

    ScreenColorOverlay overlay = null!;
    SpriteRenderer puddles = null!;
    /// <summary>
    /// Null until the first flash. Turn appends to whichever sequence is stored here, so Flash must
    /// assign a new one before it calls the methods that use it.
    /// </summary>
    Sequence lightningTween = null!;
    Color defaultCameraColor;
    float defaultIntensity;

    /// <summary>The reflections in the puddles; null without puddles.</summary>
    public FxReflections? Reflections { get; private set; }

    /// <summary>Adds drops, puddles and flashes.</summary>
    /// <param name="puddleMask">null for no puddles</param>
    internal void Dress(Camera camera, Sprite? puddleMask)
    {
        overlay = ScreenColorOverlay.Of(camera);
        // Created even without a mask, so that the flash tweens have a target. Its alpha is 0
        // except during flashes.
        puddles = new SceneObject("puddles", Object) { Position = new Vector3(0, 0, 1) }
            .Add(new SpriteRenderer { Sprite = puddleMask, Order = PuddlesOrder, Mix = restingPuddle });
        if (puddleMask != null)
            Reflections = new SceneObject("reflections", Object).Add(new FxReflections { PuddleMask = puddleMask, Order = PuddlesOrder });
        AddDrops(camera);
        AddSplashes();
        // Subscribed last, because Flash uses the overlay and the puddles.
        Lightning += Flash;
    }

    // The drops follow the camera, so that none falls out of view.
    static void AddDrops(Camera camera) =>
        new SceneObject("drops", camera.Object) { Position = new Vector3(30, 110, WeatherManager.ForegroundDepth) }.Add(new Particles
        {
            Sprite = Assets.GetSprite("weather/raindrop"),
            Shape = new Vector2(1100, 400),
            Rate = 900,
            Life = new Spread(0.3f, 0.45f),
            Size = new Spread(0.6f, 1.2f),
            Speed = new Spread(480, 640),
            Heading = 258,
            FadesFrom = 0.8f,
        }).Play();

    void AddSplashes() => new SceneObject("splashes", Object) { Position = new Vector3(0, -8, 0) }.Add(new Particles
    {
        Sprite = Assets.GetSprite("weather/splash"),
        Order = PuddlesOrder + 1,
        Shape = new Vector2(1100, 116),
        Rate = 130,
        Life = new Spread(0.25f, 0.4f),
        Size = new Spread(0.6f, 1.1f),
        SizeOverLife = (0.3f, 1),
        FadesFrom = 0.3f,
    }).Play();

    void Flash(LightningTypes kind)
    {
        // An interrupted flash must not leave the light changed.
        lightningTween?.Kill(complete: true);
        // Read only after the old sequence has been completed; in mid-flash these would be passing
        // values, and the light would then return to them.
        defaultCameraColor = overlay.OverlayColor;
        defaultIntensity = overlay.Intensity;
        lightningTween = new Sequence().TiedTo(Object);
        SoundManager.TryPlayOn<SoundsRain>(static it => it.PlayThunder());
        // A kind that is neither Weak nor Strong passes both checks. Its weak part starts after
        // the strong one, at 0.12 + 0.04 + 0.06 + 0.04 + 0.7 = 0.96 seconds.
        if (kind != LightningTypes.Weak)
            PerformStrongLightning();
        if (kind != LightningTypes.Strong)
            PerformWeakLightning();
    }

    void PerformWeakLightning()
    {
        Turn(Color.White, defaultIntensity, PuddleColorStrong, GetsBright).AppendInterval(StaysBright);
        Turn(defaultCameraColor, defaultIntensity, restingPuddle, GetsDark);
    }

    void PerformStrongLightning()
    {
        Turn(darkBeforeStrike, 1.18f, restingPuddle, 0.12f).AppendInterval(0.04f);
        Turn(strikeLight, 3, PuddleColorWeak, GetsBright).AppendInterval(StaysBright);
        // The joined tweens run beside the colour tween, so intensity and puddles are back after
        // 0.1 seconds, while the step lasts 0.7.
        lightningTween.Append(overlay.TweenColor(defaultCameraColor, 0.7f))
            .Join(overlay.TweenIntensity(defaultIntensity, 0.1f))
            .Join(TweenPuddles(restingPuddle, 0.1f));
        // Called while the sequence is still being built, so it doesn't wait for the bright step,
        // which begins 0.16 seconds into the sequence.
        GameController.Instance.BattleEffects.Shaker?.ShakeOnGroundHit(ShakeSeconds, 1);
    }

    /// <summary>
    /// Returns the whole sequence, so that an interval appended to the result holds this light
    /// before the next step.
    /// </summary>
    Sequence Turn(Color light, float intensity, Color puddle, float seconds) => lightningTween
        .Append(overlay.TweenColor(light, seconds)).Join(overlay.TweenIntensity(intensity, seconds)).Join(TweenPuddles(puddle, seconds));

    Tween TweenPuddles(Color to, float seconds) => Motion.To(() => puddles.Mix, value => puddles.Mix = value, to, seconds);
}
