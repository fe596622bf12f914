namespace Skelmoor;

/// <summary>
/// Explosions without damage. For those with damage see <see cref="DamageExplosion"/> and <see cref="BoxColliderExplosion"/>.
/// </summary>
public static class BattleExplosions
{
    /// <summary>Shows a telekinetic blast: a ring that distorts the picture.</summary>
    /// <param name="position">on the road, or over it</param>
    public static void SpawnPsyDisplacementExplosion(Vector3 position, AudioSource audioSource)
    {
        if (BattleEffects.IsShown)
        {
            GameController.Instance.InitDisplacementShader();
            var visualPosition = position with { Y = position.Y + ApplySpriteOffsetY.Get(position.Z) };
            new SceneObject("psy ring", GameController.Instance.BattleEffects.EffectsParent) { Position = visualPosition }
                .Add<FxPsyDisplacementExplosion>();
        }

        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayTelecineticBlast(audioSource));
    }
}

/// <summary>The picture of a psychic attack: rings around a head, in which the air trembles.</summary>
public sealed class FxPsyDisplacementExplosion : Component
{
    const float InitialScale = 0.1f, MaxScale = 1.2f, Seconds = 0.6f;
    const float HeadHeight = 40, Size = 200, Twist = 25;

    protected override void OnStart()
    {
        var ring = new SceneObject("ring", Object) { Position = new Vector3(0, HeadHeight, 0), Scale = new Vector2(InitialScale) };
        var sprite = ring.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/psy-ring"), Size = new Vector2(Size), Order = 1 });
        var lens = new SceneObject("lens", ring) { Layer = SceneLayers.Displacement }
            .Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/psy-lens"), Size = new Vector2(Size) });
        new Sequence()
            .Append(sprite.TweenAlpha(0, Seconds).WithEase(Ease.InOutQuad))
            .Join(lens.TweenAlpha(0, Seconds).WithEase(Ease.InQuad))
            .Join(ring.TweenScale(MaxScale, Seconds).WithEase(Ease.OutExpo))
            .Join(ring.TweenAngle(Twist, Seconds))
            .LinkedTo(Object).OnComplete(Object.Destroy);
    }
}
