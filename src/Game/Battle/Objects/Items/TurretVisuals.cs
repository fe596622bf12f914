namespace Skelmoor;

/// <summary>
/// Shows how hot a <see cref="TurretBehaviour"/> is: its pipe smokes, cracks and glows. Attached to its figure, if the battle is drawn.
/// </summary>
sealed class TurretVisuals : Component
{
    const float OverheatFadeInTime = 0.1f;

    /// <summary>The last part of the cooldown, in which the glow fades.</summary>
    const float FadeOutShare = 0.25f;

    const float SmokeFadeInSeconds = 2, SmokeFadeOutSeconds = 0.3f;
    const float SparkDepth = -0.02f, CrackDepth = -0.03f;

    static readonly Vector2 hotSpot = new(11, 31);
    static readonly Vector3 smokeOffset = new(13, 28, 0.01f), debugTextOffset = new(0, 50, -0.02f);

    SpriteRenderer overheatSprite = null!;
    FxBlackSmoke overheatSmoke = null!;
    float particlesDefaultAlpha;
    Sequence? overheatTween;
    FxDamageText? debugDmgText;

    static BattleEffects Effects => GameController.Instance.BattleEffects;

    protected override void OnCreate()
    {
        overheatSprite = new SceneObject("glow", Object) { Position = new Vector3(0, 0, -0.01f) }
            .Add(new SpriteRenderer { Sprite = Assets.GetSprite("item_turret/glow"), Tint = Color.White.WithAlpha(0) });
        overheatSmoke = FxBlackSmoke.Template.Create(Object, smokeOffset).Require<FxBlackSmoke>();
        particlesDefaultAlpha = overheatSmoke.StartColor.A;
        overheatSmoke.Object.Active = false;
    }

    public void StartSmoke() => overheatSmoke.TweenParticlesAlpha(startValue: 0, particlesDefaultAlpha, SmokeFadeInSeconds);

    /// <param name="position">position of the turret on the road</param>
    public void ShowOverheat(Vector3 position, int directionX)
    {
        var spot = hotSpot with { X = hotSpot.X * directionX };
        Effects.Show("fxBigSpark", position, spot.X, spot.Y, SparkDepth, directionX);

        var container = new SceneObject("fxCrack", Effects.EffectsParent)
        {
            Position = Object.WorldPosition + new Vector3(spot, CrackDepth),
        };
        var crack = container.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/crack"), Order = BattleEffects.NumbersOrder });
        FxDamageText.GetHideTween(crack).OnComplete(container.Destroy);
    }

    /// <summary>Makes the pipe glow until the turret is ready again, and thins out its smoke towards the end.</summary>
    public void Glow(float rechargeTime)
    {
        float fadeOutTime = rechargeTime * FadeOutShare;
        overheatTween?.Kill();

        overheatTween = new Sequence()
            .Append(overheatSprite.TweenAlpha(1, OverheatFadeInTime))
            .AppendInterval(rechargeTime - OverheatFadeInTime - fadeOutTime)
            .AppendCallback(() => overheatSmoke.TweenParticlesAlpha(particlesDefaultAlpha, toValue: 0, fadeOutTime))
            .Append(overheatSprite.TweenAlpha(0, fadeOutTime))
            .On(TweenClock.Fixed).LinkedTo(Object);
    }

    /// <summary>Ends glow and smoke when the turret is destroyed.</summary>
    public void Stop()
    {
        overheatTween?.Kill();
        overheatSprite.Tint = Color.White.WithAlpha(0);
        overheatSmoke.TweenParticlesAlpha(overheatSmoke.StartColor.A, toValue: 0, SmokeFadeOutSeconds);
    }

    /// <summary>Shows a developer this number of shots.</summary>
    public void DebugText(int shots)
    {
        if (!Settings.Instance.LocalSave.IsDebugEffectsOn)
            return;

        if (debugDmgText.Exists())
            debugDmgText.Object.Destroy();

        debugDmgText = new SceneObject("shots", Effects.EffectsParent) { Position = Object.WorldPosition + debugTextOffset }
            .Add<FxDamageText>();
        debugDmgText.Init($"{shots}", isDebug: true);
    }
}
