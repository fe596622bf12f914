/*
 * Init builds a glow and an icon under one child object, then starts a single sequence that
 * animates them and finally destroys the component's own object.
 */
namespace Skelmoor;

/// <summary>Flashes a synergy's badge where it has just had an effect, on the road or on a card.</summary>
public sealed class FxSynergyBlink : Component
{
    /// <summary>
    /// The flash lasts 0.7 + 0.3 = 1 second: the glow is gone at 0.7, just when the icon starts to
    /// fade.
    /// </summary>
    const float PopSeconds = 0.2f, BrightSeconds = 0.35f, FadeStart = 0.7f, FadeSeconds = 0.3f;
    const float Rise = 14;

    public UnitSet UnitSet { get; private set; }

    public void Init(UnitSet unitSet)
    {
        UnitSet = unitSet;

        var badge = new SceneObject("badge", Object) { Layer = Object.Layer, Scale = new Vector2(0.3f) };
        var shine = AddSprite(badge, "ui/glow");
        shine.Size = new Vector2(44);
        shine.IsAdditive = true;

        var icon = AddSprite(badge, "icons/set_" + unitSet);
        icon.Mix = Color.White;

        // The badge grows from 0.3, and OutBack carries it briefly past full size before it
        // settles.
        _ = new Sequence()
            .Insert(0, badge.TweenScale(1, PopSeconds).WithEase(Ease.OutBack))
            .Insert(0, badge.TweenY(Rise, FadeStart + FadeSeconds))
            .Insert(0, icon.TweenMix(Colors.TransparentWhite, BrightSeconds))
            .Insert(0, shine.TweenAlpha(0, FadeStart))
            .Insert(FadeStart, icon.TweenAlpha(0, FadeSeconds))
            .LinkedTo(Object)
            .OnComplete(Object.Destroy);
    }

    /// <summary>
    /// The layer is passed down from the owner through the badge, so both sprites share it.
    /// </summary>
    static SpriteRenderer AddSprite(SceneObject badge, string sprite) => new SceneObject(sprite, badge) { Layer = badge.Layer }
        .Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite), Order = BattleEffects.BarsOrder });
}
