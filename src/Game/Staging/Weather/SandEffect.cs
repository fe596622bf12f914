namespace Skelmoor;

/// <summary>
/// A sandstorm from the right. It speeds up units that walk with the wind; those that walk against it slow down by themselves. Brown veils
/// hide the scenery, and the light pulses.
/// </summary>
public sealed class SandEffect : IDisposable
{
    /// <summary>The drawing order of the dust in the distance: that of the sky, which it replaces.</summary>
    public const int BackgroundSortOrder = -105;

    const float ColorSeconds = 15, GustSeconds = 5, CalmSeconds = 1;

    public static readonly Color EffectColor = Color.FromHex("594424");

    /// <summary>The colours between which the light changes. At full opacity, friends and enemies would look the same.</summary>
    public static readonly Color OverlayColor1 = Color.FromHex("82551880"), OverlayColor2 = Color.FromHex("5f603c80");

    /// <summary>The depths of the veils: behind the road, in its middle and in front of it.</summary>
    public static readonly float[] DesertLevels = [100, 50, WeatherManager.ForegroundDepth];

    /// <summary>The seconds before each gust, and the light's intensity in it.</summary>
    static readonly (float Calm, float Intensity)[] gusts = [(1.5f, 1.1f), (0.3f, 1.2f), (0.5f, 1.1f), (0.1f, 1.1f), (0.1f, 1.2f)];
    static readonly FloatRange smokeDrift = new(-60, -40);
    public static readonly Color Dust = Color.FromHex("d9b273");

    readonly SceneObject container;
    readonly UnitRegister units = GameController.Instance.UnitRegister;

    public bool IsEnabled { get; }

    /// <summary>Whether there is a sandstorm in the current battle.</summary>
    public static bool Active => WeatherManager.Current is { SandEffect.IsEnabled: true };

    public SandEffect(SceneObject container, bool isEnabled)
    {
        this.container = container;
        IsEnabled = isEnabled;
        if (isEnabled)
            units.AnimationChanged += OnAnimationChanged;
    }

    public void Dispose()
    {
        units.AnimationChanged -= OnAnimationChanged;
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsSandstorm);
    }

    /// <summary>Makes smoke drift to the left during a sandstorm.</summary>
    public static void MoveSmoke(Particles smoke)
    {
        if (Active)
            smoke.VelocityX = smokeDrift;
    }

    /// <summary>Speeds up a unit that starts walking with the wind, and makes it stumble on briefly when it stops.</summary>
    static void OnAnimationChanged(ICommonBehaviour behaviour, int clip)
    {
        if (behaviour is not CommonUnitBehaviour { Creature: { } creature } unit)
            return;

        bool isWithWind = unit.MoveDirectionX < 0;
        if (unit.IsDead || !isWithWind)
            return;

        if (clip == ClipData.HashMove || clip == ClipData.HashMove2)
        {
            creature.Speed.SpeedUpByStorm(creature.PushInfo);
            return;
        }

        bool isIdle = clip == ClipData.HashIdle || clip == ClipData.HashIdle2 || clip == ClipData.HashIdle3;
        if (!isIdle || creature.Speed.SpdMultByStorm <= 1)
            return;

        creature.Speed.ResetStormMult();
        unit.PullByStorm();
    }

    internal void BuildVisuals(Camera camera)
    {
        if (!IsEnabled)
            return;

        AddLayer("Background", depth: 500, new SandLayer(Dust, Color.Lerp(Dust, EffectColor, 0.8f)) { Order = BackgroundSortOrder });

        foreach (var (index, depth) in DesertLevels.Index())
        {
            // Only the farthest veil can be dense, because there are fighters behind the others.
            var veil = Dust.WithAlpha(index == 0 ? 0.45f : 0.1f);
            AddLayer($"{index}", depth, new SandLayer(veil, veil.WithAlpha(0)));
        }

        new SceneObject("sand", container).Add(new SandParticles { Dust = Dust });
        PulseLight(ScreenColorOverlay.GetOrAdd(camera));
        SoundManager.PlayAmbient<SoundsSandstorm>(it => it.PlayStorm());
    }

    void AddLayer(string name, float depth, SandLayer layer)
    {
        // even the farthest layer begins at the far edge of the road
        float y = ApplySpriteOffsetY.Get(Math.Min(depth, DesertLevels[0]));
        new SceneObject(name, container) { Position = new Vector3(0, y, depth) }.Add(layer);
    }

    void PulseLight(ScreenColorOverlay overlay)
    {
        overlay.OverlayColor = OverlayColor1;
        overlay.Intensity = 1;
        new Sequence().Append(overlay.TweenColor(OverlayColor2, ColorSeconds)).Append(overlay.TweenColor(OverlayColor1, ColorSeconds))
            .WithLoops().LinkedTo(container);

        var pulse = new Sequence();
        foreach (var (calm, intensity) in gusts)
            pulse.AppendInterval(calm).Append(overlay.TweenIntensity(intensity, GustSeconds))
                .Append(overlay.TweenIntensity(1, GustSeconds));

        pulse.AppendInterval(CalmSeconds).WithLoops().LinkedTo(container);
    }

    /// <summary>A wall of dust on the road with a vertical gradient.</summary>
    sealed class SandLayer(Color groundColor, Color upperColor) : Renderer
    {
        const float Height = 290;

        /// <summary>The height of the lowest part, which fades into the road.</summary>
        const float FadeHeight = 30;

        protected override void Draw(SpriteBatch batch)
        {
            float ground = Object.World.Translation.Y;
            DrawBand(batch, (ground - FadeHeight, groundColor.WithAlpha(0)), (ground, groundColor));
            DrawBand(batch, (ground, groundColor), (ground + Height, upperColor));
        }

        static void DrawBand(SpriteBatch batch, (float Y, Color Color) bottom, (float Y, Color Color) top)
        {
            const float halfWidth = WeatherManager.HalfWidth;
            uint bottomColor = bottom.Color.Premultiplied;
            uint topColor = top.Color.Premultiplied;
            batch.Fill(
                (new(-halfWidth, bottom.Y), bottomColor), (new(halfWidth, bottom.Y), bottomColor),
                (new(halfWidth, top.Y), topColor), (new(-halfWidth, top.Y), topColor));
        }
    }
}
