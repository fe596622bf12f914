namespace Skelmoor;

public sealed partial class FxRain
{
    const float ShakeSeconds = 0.5f;

    /// <summary>The drawing order of puddles: just above the road, and below everything on it.</summary>
    const int PuddlesOrder = -101;

    /// <summary>
    /// The light on the puddles during a flash. A strong flash needs only the weak colour, because its overlay brightens them, too.
    /// </summary>
    public static readonly Color PuddleColorStrong = Color.White.WithAlpha(70 / 255f), PuddleColorWeak = Color.White.WithAlpha(58 / 255f);

    static readonly Color idlePuddleColor = Color.White.WithAlpha(0);
    static readonly Color preStrikeColor = Color.FromHex("36344b"), strikeColor = Color.FromHex("acaedb");

    /// <summary>
    /// The phases of a lightning flash, in seconds. It brightens and fades only once, because flickering hurts the eyes.
    /// </summary>
    const float BrightenSeconds = 0.06f, HoldSeconds = 0.04f, DarkenSeconds = 0.5f;

    ScreenColorOverlay overlay = null!;
    SpriteRenderer puddles = null!;
    Sequence? lightningTween;

    // The light before a flash, to which it returns.
    Color defaultCameraColor;
    float defaultIntensity;

    /// <summary>The reflections in the puddles; null without puddles.</summary>
    public FxReflections? Reflections { get; private set; }

    /// <summary>Adds drops, puddles and flashes.</summary>
    /// <param name="puddleMask">null for no puddles</param>
    internal void BuildVisuals(Camera camera, Sprite? puddleMask)
    {
        overlay = ScreenColorOverlay.GetOrAdd(camera);
        puddles = new SceneObject("puddles", Object) { Position = new Vector3(0, 0, 1) }
            .Add(new SpriteRenderer { Sprite = puddleMask, Order = PuddlesOrder, Mix = idlePuddleColor });

        if (puddleMask != null)
            Reflections = new SceneObject("reflections", Object).Add(new FxReflections { PuddleMask = puddleMask, Order = PuddlesOrder });

        AddDrops(camera);
        AddSplashes();
        Lightning += Flash;
    }

    // The drops follow the camera, so that none falls out of view.
    static void AddDrops(Camera camera) =>
        new SceneObject("drops", camera.Object) { Position = new Vector3(30, 110, WeatherManager.ForegroundDepth) }.Add(new Particles
        {
            Sprite = Assets.GetSprite("weather/raindrop"),
            EmitterSize = new Vector2(1100, 400),
            Rate = 900,
            Lifetime = new FloatRange(0.3f, 0.45f),
            Size = new FloatRange(0.6f, 1.2f),
            Speed = new FloatRange(480, 640),
            Heading = 258,
            FadeStart = 0.8f,
        }).Play();

    void AddSplashes() => new SceneObject("splashes", Object) { Position = new Vector3(0, -8, 0) }.Add(new Particles
    {
        Sprite = Assets.GetSprite("weather/splash"),
        Order = PuddlesOrder + 1,
        EmitterSize = new Vector2(1100, 116),
        Rate = 130,
        Lifetime = new FloatRange(0.25f, 0.4f),
        Size = new FloatRange(0.6f, 1.1f),
        SizeOverLifetime = (0.3f, 1),
        FadeStart = 0.3f,
    }).Play();

    void Flash(LightningTypes kind)
    {
        // An interrupted flash must not leave the light changed.
        lightningTween?.Kill(complete: true);
        defaultCameraColor = overlay.OverlayColor;
        defaultIntensity = overlay.Intensity;
        var flash = new Sequence().LinkedTo(Object);
        lightningTween = flash;
        SoundManager.TryPlayOn<SoundsRain>(it => it.PlayThunder());

        // The third kind is a strong flash followed by a weak one.
        if (kind != LightningTypes.Weak)
            PerformStrongLightning(flash);
        if (kind != LightningTypes.Strong)
            PerformWeakLightning(flash);
    }

    void PerformWeakLightning(Sequence flash)
    {
        AppendLightChange(flash, Color.White, defaultIntensity, PuddleColorStrong, BrightenSeconds).AppendInterval(HoldSeconds);
        AppendLightChange(flash, defaultCameraColor, defaultIntensity, idlePuddleColor, DarkenSeconds);
    }

    void PerformStrongLightning(Sequence flash)
    {
        // It gets dark for a moment before the flash: an overlay below medium grey darkens, and an intensity above 1 exaggerates.
        AppendLightChange(flash, preStrikeColor, intensity: 1.18f, idlePuddleColor, seconds: 0.12f).AppendInterval(0.04f);
        AppendLightChange(flash, strikeColor, intensity: 3, PuddleColorWeak, BrightenSeconds).AppendInterval(HoldSeconds);
        flash.Append(overlay.TweenColor(defaultCameraColor, 0.7f))
            .Join(overlay.TweenIntensity(defaultIntensity, 0.1f))
            .Join(TweenPuddles(idlePuddleColor, 0.1f));
        GameController.Instance.BattleEffects.Shaker?.ShakeOnGroundHit(ShakeSeconds, multiplier: 1);
    }

    Sequence AppendLightChange(Sequence flash, Color light, float intensity, Color puddleColor, float seconds) => flash
        .Append(overlay.TweenColor(light, seconds))
        .Join(overlay.TweenIntensity(intensity, seconds))
        .Join(TweenPuddles(puddleColor, seconds));

    Tween TweenPuddles(Color to, float seconds) => Tweener.To(() => puddles.Mix, value => puddles.Mix = value, to, seconds);
}
